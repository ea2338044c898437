import type { Page } from 'playwright';

/** Runs in the page before anything else: marks the end of the first frame that shows the selector's element. */
export function markWhenShown(selector: string) {
  performance.setResourceTimingBufferSize(5000);
  // A new observer reports just before the frame is painted, when all that is drawn in it has been drawn.
  const lookAtNextFrame = () => requestAnimationFrame(() => new ResizeObserver(look).observe(document.documentElement));
  const look = (_: unknown, observer: ResizeObserver) => {
    observer.disconnect();
    // A page that has loaded is still transparent until the frames around it have been let in.
    const isShown = document
      .querySelector(selector)
      ?.checkVisibility({ visibilityProperty: true, opacityProperty: true });
    if (isShown) setTimeout(() => performance.mark('shown'));
    else lookAtNextFrame();
  };
  lookAtNextFrame();
}

/** Waits for that frame and gives the milliseconds since the page was asked for. */
export async function timeShown(page: Page): Promise<number> {
  const shown = await page.waitForFunction(() => performance.getEntriesByName('shown')[0]?.startTime);
  return shown.jsonValue();
}
