import { ExpirationPlugin } from 'workbox-expiration';
import { initialize as initializeOfflineAnalytics } from 'workbox-google-analytics';
import { cleanupOutdatedCaches, PrecacheController, type PrecacheEntry, PrecacheRoute } from 'workbox-precaching';
import { NavigationRoute, registerRoute } from 'workbox-routing';
import { CacheFirst, NetworkFirst, StaleWhileRevalidate } from 'workbox-strategies';
import { assetsBaseUrl, serviceAddresses } from '../global/deployment/deployment';
import { refusePages } from './refuse-pages';
import { keepStartPage, removeFormerStartPages, type StaticRoute, staticRoutes } from './static-routes';

/** What the standard library has of service workers, in a program that is compiled for pages. */
declare const self: {
  /** The build's files; written here after the build. */
  __WB_MANIFEST: PrecacheEntry[];
  skipWaiting(): Promise<void>;
  clients: { matchAll(options: { includeUncontrolled: boolean }): Promise<{ frameType: string }[]> };
  addEventListener(type: 'message', listener: (event: MessageEvent) => void): void;
  addEventListener(type: 'install' | 'activate', listener: (event: LifeCycleEvent) => void): void;
};

type LifeCycleEvent = Parameters<PrecacheController['install']>[0] & {
  /** Tells the browser what it may answer by itself; not every browser asks. */
  addRoutes?(routes: StaticRoute[]): Promise<void>;
};

// Hits that are made offline are sent later.
initializeOfflineAnalytics();

// The page asks for this when its member wants the new version.
self.addEventListener('message', ({ data }) => {
  if (data === 'skipWaiting') self.skipWaiting();
});

/** The library fetches one file after the other. More at a time than this would hold up the page's own downloads. */
const FILES_AT_A_TIME = 4;

function precacheOf(files: PrecacheEntry[]) {
  const controller = new PrecacheController({ plugins: [refusePages] });
  controller.addToCacheList(files);
  return controller;
}

const buildFiles = self.__WB_MANIFEST;
const precache = precacheOf(buildFiles);

self.addEventListener('install', (event) => {
  const shares = Array.from({ length: FILES_AT_A_TIME }, (_, share) =>
    precacheOf(buildFiles.filter((_, at) => at % FILES_AT_A_TIME === share)).install(event),
  );
  event.waitUntil(Promise.all(shares).then(() => keepStartPage(precache)));
  // Without them every request is answered here, only later.
  event.addRoutes?.(staticRoutes(precache)).catch((error: unknown) => console.warn('no static routes', error));
});
self.addEventListener('activate', (event) => {
  event.waitUntil(removeFormerFiles(event));
  event.waitUntil(removeFormerStartPages(precache));
});

/**
 * The tab whose member took this version loads it next. Another one goes on with the former version, whose files the host
 * may have no more: they stay until the version after this one.
 */
async function removeFormerFiles(event: LifeCycleEvent) {
  const pages = await self.clients.matchAll({ includeUncontrolled: true });
  if (pages.filter(({ frameType }) => frameType !== 'nested').length <= 1) await precache.activate(event);
}
cleanupOutdatedCaches();
// The first route that matches a request answers it, so what the build keeps comes before what was met on the way.
registerRoute(new PrecacheRoute(precache));

// A former version's, and those that only a desk needs.
registerRoute(
  ({ url }) => url.pathname.startsWith('/build/p-'),
  async ({ request }) =>
    (await caches.match(request.url, { cacheName: precache.strategy.cacheName })) ?? fetch(request),
);

// The icons that the build has no use for, but stored content may.
registerRoute(
  ({ url }) => url.pathname.startsWith('/build/app/svg/'),
  new CacheFirst({ cacheName: 'icons', plugins: [refusePages] }),
);

registerRoute(
  ({ url }) => url.href.startsWith(`${assetsBaseUrl}/images/`),
  new CacheFirst({
    cacheName: 'imagefiles',
    // Asked for the way an <img> asks, the answer would be opaque: an error page would be kept like a picture, and a
    // script that reads the same picture later would be refused.
    fetchOptions: { mode: 'cors', credentials: 'omit' },
    plugins: [new ExpirationPlugin({ maxEntries: 600, purgeOnQuotaError: true })],
  }),
);

const contentApi = new URL(serviceAddresses.contentApi);

// Signed addresses expire, so old ones only serve who is offline.
registerRoute(
  ({ url }) => url.origin === contentApi.origin && url.pathname.endsWith('/get_signed_urls'),
  new NetworkFirst({ cacheName: 'workout-api' }),
);
registerRoute(({ url }) => url.origin === contentApi.origin, new StaleWhileRevalidate({ cacheName: 'workout-api' }));

// Every path of the application is the same page. Files and the host's own addresses are none of them; the patterns
// are tried on the path with its query, where a dot means nothing. A path may end in 5.5 minutes.
const OTHER_ADDRESSES = [/^\/(\.well-known|__)\//, /^[^?]*\.[a-z]\w*(\?|$)/i];
registerRoute(new NavigationRoute(precache.createHandlerBoundToURL('/index.html'), { denylist: OTHER_ADDRESSES }));
