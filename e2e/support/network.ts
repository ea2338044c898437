import type { Page } from 'playwright';
import { pageUrl } from '../../local-cloud/addresses';
import { deployment } from '../../src/global/deployment/deployment';

const { appPort, firestorePort, persistentCacheHost } = deployment.emulators;

/** Where the application keeps the database's cache on the device, as it does for real members. */
export const persistentCacheUrl = `http://${persistentCacheHost}:${appPort}`;

const DATABASE = `http://localhost:${firestorePort}/**`;

/** The browser notices nothing of it. Resolves to what lets the database answer again. */
export async function silenceDatabase(page: Page): Promise<() => Promise<void>> {
  await page.context().route(DATABASE, (request) => request.abort());
  return () => page.context().unroute(DATABASE);
}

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
