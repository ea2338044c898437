import { embeddedPageCss } from '../../../global/share/embed';

/** As wide as a share card, so that it stays sharp there. */
const SNAPSHOT_WIDTH = 1080;

/** Paints an element as it stands on the page, on a transparent ground. */
export async function takeSnapshot(element: HTMLElement): Promise<HTMLCanvasElement> {
  const [{ default: html2canvas }, css] = await Promise.all([import('html2canvas'), embeddedPageCss()]);
  const isBeside = (other: Element) =>
    document.body.contains(other) && !other.contains(element) && !element.contains(other);
  // The painter lays out a copy of the document. That copy has no service worker: offline it could load no styles.
  return html2canvas(element, {
    backgroundColor: null,
    logging: false,
    scale: SNAPSHOT_WIDTH / element.offsetWidth,
    ignoreElements: (other) => isBeside(other) || other.matches('head > *'),
    async onclone(copy) {
      copy.head.append(Object.assign(copy.createElement('style'), { textContent: css }));
      await Promise.allSettled(Array.from(copy.fonts, (font) => font.load()));
    },
  });
}
