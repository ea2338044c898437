import type { Page } from 'playwright';
import { pageUrl } from '../../local-cloud/addresses';
import { deployment } from '../../src/global/deployment/deployment';

const { appPort, persistentCacheHost } = deployment.emulators;

/** Where the application keeps the database's cache on the device, as it does for real members. */
export const persistentCacheUrl = `http://${persistentCacheHost}:${appPort}`;

/**
 * Takes the network from a page, and resolves to what gives it back. Only the application's own files go on arriving,
 * as they would from the service worker.
 */
export async function cutNetwork(page: Page): Promise<() => Promise<void>> {
  const context = page.context();
  await context.route(`${new URL(page.url()).origin}/**`, async (route) => {
    const url = pageUrl + new URL(route.request().url()).pathname;
    await route.fulfill({ response: await route.fetch({ url }) });
  });
  await context.setOffline(true);
  return async () => {
    await context.setOffline(false);
    await context.unrouteAll({ behavior: 'wait' });
  };
}
