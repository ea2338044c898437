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

/** Writes the page's title and social preview. Fields without a text keep what stood there. */
export function updatePageMeta(meta: PageMeta) {
  if (meta.title) document.title = meta.title;
  for (const field of Object.keys(META_ELEMENT_IDS) as (keyof PageMeta)[]) {
    const value = meta[field];
    if (Array.isArray(value) || value) {
      for (const id of META_ELEMENT_IDS[field]) setMetaContent(id, String(value));
    }
  }
  setMetaContent('og:site_name', 'Kavora');
  window.prerenderReady = true;
}

/** Returns the function that brings back the title and the preview as they are now. */
export function rememberPageMeta(): () => void {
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
