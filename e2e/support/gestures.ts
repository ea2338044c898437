import type { Locator } from 'playwright';

/** A long press that lasts until it has had its effect, however busy the machine is. */
export async function holdUntil(target: Locator, effect: () => Promise<unknown>): Promise<void> {
  await target.hover();
  await target.page().mouse.down();
  await effect();
  await target.page().mouse.up();
}
