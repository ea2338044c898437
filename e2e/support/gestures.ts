import type { Locator } from 'playwright';

/** A long press that lasts until it has had its effect, however busy the machine is. */
export async function holdUntil(target: Locator, effect: () => Promise<unknown>): Promise<void> {
  await target.hover();
  await target.page().mouse.down();
  await effect();
  await target.page().mouse.up();
}

/** Two taps on one spot, as far apart as a hasty finger's: the second lands on whatever is there by then. */
export async function tapTwice(target: Locator): Promise<void> {
  await target.hover();
  const { mouse } = target.page();
  for (const clickCount of [1, 2]) {
    await mouse.down({ clickCount });
    await mouse.up({ clickCount });
    await target.page().waitForTimeout(80);
  }
}
