import type { Page } from 'playwright';
import { openPage } from '../e2e/support/browser';
import { ports } from '../local-cloud/addresses';
import { measure, median, repeat } from './support/figures';
import { markWhenShown, timeShown } from './support/first-frame';

const WELCOME = 'body:not(:has(> kv-loading)) kv-welcome-page.hydrated:not(.ion-page-invisible)';

interface Device {
  /** Mbit/s, down and up. */
  speed?: number;
  /** Milliseconds that each request takes longer. */
  latency?: number;
  /** How many times slower than this machine. */
  slowness?: number;
  isDatabaseSilent?: boolean;
}

const FAST_NETWORK: Device = { speed: 9, latency: 60, slowness: 2 };
const SLOW_NETWORK: Device = { speed: 1.6, latency: 150, slowness: 4 };

/** The median milliseconds from opening the application to its welcome page, each time on a device that is new to it. */
async function timeToWelcome(device: Device): Promise<number> {
  const visit = async () => {
    const page = await openPage({ path: 'about:blank' });
    await page.addInitScript(markWhenShown, WELCOME);
    await become(page, device);
    await page.goto('/', { waitUntil: 'commit' });
    const shown = await timeShown(page);
    await page.context().close();
    return shown;
  };
  return median(await repeat(5, visit));
}

async function become(page: Page, { speed = 0, latency = 0, slowness = 1, isDatabaseSilent }: Device) {
  const session = await page.context().newCDPSession(page);
  // These pause until somebody continues them, which nobody does. All others go their way undisturbed.
  if (isDatabaseSilent) await session.send('Fetch.enable', { patterns: [{ urlPattern: `*:${ports.firestore}/*` }] });
  const throughput = speed ? (speed * 1e6) / 8 : -1;
  await session.send('Network.emulateNetworkConditions', {
    offline: false,
    latency,
    downloadThroughput: throughput,
    uploadThroughput: throughput,
  });
  await session.send('Emulation.setCPUThrottlingRate', { rate: slowness });
}

measure('A newcomer reads the welcome page', async () => [
  { name: 'on this machine after', value: await timeToWelcome({}), unit: 'ms', limit: 1500 },
  { name: 'on 4G after', value: await timeToWelcome(FAST_NETWORK), unit: 'ms', limit: 4000 },
  { name: 'on slow 4G after', value: await timeToWelcome(SLOW_NETWORK), unit: 'ms', limit: 4200, goal: 4000 },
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
