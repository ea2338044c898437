import type { Locator } from 'playwright';
import { sleep } from '../../src/global/utils/sleep';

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
  const tap = (clickCount: number) => Promise.all([mouse.down({ clickCount }), mouse.up({ clickCount })]);
  // A finger doesn't wait until a busy page has dealt with the first.
  await Promise.all([tap(1), sleep(80).then(() => tap(2))]);
}

/** Unlike a click, a key of Playwright's doesn't wait: sent to a handle that is still hidden, it goes to the page. */
export async function pressKey(target: Locator, key: string): Promise<void> {
  await target.waitFor();
  await target.press(key);
}
