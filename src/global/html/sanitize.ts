import createPurifier, { type DOMPurify } from 'dompurify';

/** A second slash would lead to another host, and browsers read a backslash as one. */
const SAFE_LINK = /^(?:https?:|mailto:|tel:|#|\/(?![/\\]))/i;

/** The purifier holds the value of every attribute against `SAFE_LINK`, unless it is told that it is no address. */
const PLAIN_ATTRIBUTES = ['width', 'height', 'colspan', 'rowspan', 'start', 'dir', 'lang'];

let purifier: DOMPurify | undefined;

/** A purifier of our own, so that nobody else's hooks run in it. */
function getPurifier() {
  if (purifier) return purifier;
  purifier = createPurifier(window);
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
    FORBID_TAGS: ['form', 'input', 'button', 'select', 'textarea', 'style'],
    ALLOWED_URI_REGEXP: SAFE_LINK,
    ADD_URI_SAFE_ATTR: PLAIN_ATTRIBUTES,
  });
}
