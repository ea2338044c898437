/** As wide as a share card, so that it stays sharp there. */
const SNAPSHOT_WIDTH = 1080;

/** Paints an element as it stands on the page, on a transparent ground. */
export async function takeSnapshot(element: HTMLElement): Promise<HTMLCanvasElement> {
  const { default: html2canvas } = await import('html2canvas');
  return html2canvas(element, {
    backgroundColor: null,
    logging: false,
    scale: SNAPSHOT_WIDTH / element.offsetWidth,
    // The painter copies the whole document first, and would wait for every picture in it.
    ignoreElements: (other) => document.body.contains(other) && !other.contains(element) && !element.contains(other),
  });
}
