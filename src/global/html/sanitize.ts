import createPurifier, { type DOMPurify } from 'dompurify';

/** A second slash would lead to another host, and browsers read a backslash as one. */
const SAFE_LINK = /^(?:https?:|mailto:|tel:|#|\/(?![/\\]))/i;

/** The purifier holds the value of every attribute against `SAFE_LINK`, unless it is told that it is no address. */
const PLAIN_ATTRIBUTES = ['width', 'height', 'colspan', 'rowspan', 'start', 'dir', 'lang', 'data-list'];

/** What colours and aligns text. Nothing that moves or sizes a box: it could lay an invisible link over the page. */
const TEXT_STYLES = ['color', 'background-color', 'text-align', 'font-weight', 'font-style', 'text-decoration'];

/** The editor's formats. The application's own classes lay out whole pages, and would do so for a link. */
const EDITOR_CLASS = /^ql-(?:(?:align|direction|font|indent|size)-[\w-]+|placeholder)$/;

/** Where the editor draws a list's mark. It is taken out of the flow, so it may hold nothing. */
const isListMark = (element: Element, name: string) => name === 'ql-ui' && element.matches('span:empty');

/** People write web addresses without "https://", and the editor takes them as they are. */
function completeLink(node: Element) {
  const address = node.tagName === 'A' ? (node.getAttribute('href')?.trim() ?? '') : '';
  if (/^www\./i.test(address)) node.setAttribute('href', `https://${address}`);
}

function keepTextFormats(element: Element) {
  const { style, classList } = element as HTMLElement;
  const styles = TEXT_STYLES.filter((name) => style?.getPropertyValue(name)).map(
    (name) => `${name}: ${style.getPropertyValue(name)};`,
  );
  const classes = [...classList].filter((name) => EDITOR_CLASS.test(name) || isListMark(element, name));
  for (const [attribute, kept] of Object.entries({ style: styles, class: classes })) {
    if (kept.length) element.setAttribute(attribute, kept.join(' '));
    else element.removeAttribute(attribute);
  }
}

let purifier: DOMPurify | undefined;

/** A purifier of our own, so that nobody else's hooks run in it. */
function getPurifier() {
  if (purifier) return purifier;
  purifier = createPurifier(window);
  purifier.addHook('beforeSanitizeAttributes', completeLink);
  purifier.addHook('afterSanitizeAttributes', keepTextFormats);
  purifier.addHook('afterSanitizeAttributes', (element) => {
    if (element.tagName !== 'A' || !/^https?:/i.test(element.getAttribute('href') ?? '')) return;
    element.setAttribute('target', '_blank');
    element.setAttribute('rel', 'noopener noreferrer');
  });
  return purifier;
}

/**
 * Markup that didn't come with the build (articles, descriptions, remote configuration), reduced to what formats text
 * and shows pictures. Links lead to web pages, addresses and places in the application; scripts, forms and frames go.
 */
export function sanitizeHtml(markup: string | null | undefined): string {
  if (!markup) return '';
  return getPurifier().sanitize(markup, {
    USE_PROFILES: { html: true },
    FORBID_TAGS: ['form', 'input', 'button', 'select', 'textarea', 'style', 'dialog'],
    ALLOWED_URI_REGEXP: SAFE_LINK,
    ADD_URI_SAFE_ATTR: PLAIN_ATTRIBUTES,
  });
}
