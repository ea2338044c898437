import type { Page } from 'playwright';
import { ports } from '../../local-cloud/addresses';

export interface Device {
  /** Mbit/s, down and up. */
  speed?: number;
  /** Milliseconds that each request takes longer. */
  latency?: number;
  /** How many times slower than this machine. */
  slowness?: number;
  isDatabaseSilent?: boolean;
}

/** From now on the page has this device's line and processor. */
export async function become(page: Page, { speed = 0, latency = 0, slowness = 1, isDatabaseSilent }: Device) {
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
