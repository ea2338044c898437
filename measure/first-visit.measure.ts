/*
 * Measures how long a newcomer waits for the welcome page, on this machine, on two slower networks
 * and with a database that doesn't answer. Every figure is the median of five visits, each with a
 * page of its own whose context is closed afterwards.
 */
import { openPage } from '../e2e/support/browser';
import { become, type Device } from './support/device';
import { measure, median, repeat } from './support/figures';
import { markWhenShown, timeShown } from './support/first-frame';

/**
 * Matches once the loading element is gone from the body and the welcome page is both hydrated and
 * visible.
 */
const WELCOME = 'body:not(:has(> kv-loading)) kv-welcome-page.hydrated:not(.ion-page-invisible)';

const FAST_NETWORK: Device = { speed: 9, latency: 60, slowness: 2 };
const SLOW_NETWORK: Device = { speed: 1.6, latency: 150, slowness: 4 };

/** The median milliseconds from opening the application to its welcome page, each time on a device that is new to it. */
async function timeToWelcome(device: Device): Promise<number> {
  const visit = async () => {
    const page = await openPage({ path: 'about:blank' });
    await page.addInitScript(markWhenShown, WELCOME);
    await become(page, device);
    // Returns as soon as the navigation is committed; the wait for the welcome page itself follows
    // in the next step.
    await page.goto('/', { waitUntil: 'commit' });
    const shown = await timeShown(page);
    await page.context().close();
    return shown;
  };
  return median(await repeat(5, visit));
}

// The figures are awaited one after another, so no two devices compete for the processor.
measure('A newcomer reads the welcome page', async () => [
  { name: 'on this machine after', value: await timeToWelcome({}), unit: 'ms', limit: 1500 },
  { name: 'on 4G after', value: await timeToWelcome(FAST_NETWORK), unit: 'ms', limit: 4000 },
  { name: 'on slow 4G after', value: await timeToWelcome(SLOW_NETWORK), unit: 'ms', limit: 5500, goal: 4000 },
  {
    name: 'here, with a silent database',
    value: await timeToWelcome({ isDatabaseSilent: true }),
    unit: 'ms',
    limit: 1500,
  },
  {
    name: 'on 4G, with a silent database',
    value: await timeToWelcome({ ...FAST_NETWORK, isDatabaseSilent: true }),
    unit: 'ms',
    limit: 4000,
  },
]);
