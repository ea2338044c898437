import axe from 'axe-core';
import type { Page } from 'playwright';

const WCAG_A_AND_AA: axe.RunOptions = {
  runOnly: ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa'],
  // The page forbids zooming on purpose, as the phone apps do.
  rules: { 'meta-viewport': { enabled: false } },
  resultTypes: ['violations'],
};

/** What keeps somebody from using the page as it stands, a line for each element. Empty when all is well. */
export async function accessibilityFaults(page: Page): Promise<string[]> {
  await page.waitForFunction(isAtRest);
  if (await page.evaluate(() => !('axe' in window))) await page.evaluate(axe.source);
  return page.evaluate(async (options) => {
    const { violations } = await (window as unknown as { axe: typeof axe }).axe.run(options);
    return violations.flatMap(({ id, nodes }) =>
      nodes.map(({ target, failureSummary = '' }) => `${id} at ${target}: ${failureSummary.replace(/\s+/g, ' ')}`),
    );
  }, WCAG_A_AND_AA);
}

/** Runs in the page. A component that still loads has no name yet, and what fades in has too little contrast. */
function isAtRest(): boolean {
  const isLoading = [...document.querySelectorAll(':not(.hydrated)')].some((element) => 'componentOnReady' in element);
  const moving = document
    .getAnimations()
    .filter(({ playState, effect }) => playState === 'running' && effect?.getComputedTiming().endTime !== Infinity);
  for (const animation of moving) animation.finish();
  return !isLoading && moving.length === 0;
}
