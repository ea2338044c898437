/** How a page describes itself to link previews and search engines. */
export interface PageMeta {
  href?: string;
  title?: string;
  description?: string;
  keywords?: string[];
  image?: string;
  imageAlt?: string;
}

/** The ids of the page head's elements for each field. */
const META_ELEMENT_IDS: Record<keyof PageMeta, string[]> = {
  href: ['og:url'],
  title: ['twitter:title', 'twitter:text:title', 'og:title'],
  description: ['description', 'twitter:description', 'og:description'],
  keywords: ['keywords'],
  image: ['twitter:image', 'og:image'],
  imageAlt: ['twitter:image:alt', 'og:image:alt'],
};

declare global {
  interface Window {
    /** Tells the service that renders pages for search engines that the page stands. */
    prerenderReady?: boolean;
  }
}

const metaOfPages = new WeakMap<Element, PageMeta>();
let described: Element | undefined;
/** Brings back what the document said before any page did. */
let restoreHead: (() => void) | undefined;

/**
 * Sets the title and the social preview for as long as the page is the shown one: in a dialog, or beside a player, the
 * same component describes nothing. Fields without a text keep what stood there.
 */
export function updatePageMeta(page: Element, meta: PageMeta) {
  const given = Object.entries(meta).filter(([, value]) => Array.isArray(value) || value);
  metaOfPages.set(page, { ...metaOfPages.get(page), ...Object.fromEntries(given) });
  if (page === described) describePage(page);
}

/** `heading` names a page that has set no title. */
export function describePage(page: Element, heading?: string) {
  restoreHead ??= rememberHead();
  restoreHead();
  described = page;
  const meta = metaOfPages.get(page);
  const title = meta?.title ?? heading;
  if (title) document.title = title;
  if (!meta) return;
  for (const field of Object.keys(meta) as (keyof PageMeta)[]) {
    for (const id of META_ELEMENT_IDS[field]) setMetaContent(id, String(meta[field]));
  }
  setMetaContent('og:site_name', 'Kavora');
  window.prerenderReady = true;
}

function rememberHead(): () => void {
  const { title } = document;
  const contents = Object.values(META_ELEMENT_IDS)
    .flat()
    .map((id) => [id, document.getElementById(id)?.getAttribute('content') ?? '']);
  return () => {
    document.title = title;
    for (const [id, content] of contents) setMetaContent(id, content);
  };
}

function setMetaContent(id: string, content: string) {
  document.getElementById(id)?.setAttribute('content', content);
}
