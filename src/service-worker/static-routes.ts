import type { PrecacheController } from 'workbox-precaching';
import { deployment, isEmulatorPage, serviceAddresses } from '../global/deployment/deployment';

interface Condition {
  /** As in a `URLPattern`; a part that is missing may be anything. */
  urlPattern: { protocol?: string; hostname?: string; port?: string; pathname?: string; search?: string };
  requestMode?: RequestMode;
}

/** A request that the browser answers by itself. Where the cache lacks the file, it asks the network. */
export interface StaticRoute {
  condition: Condition;
  source: 'network' | { cacheName: string };
}

/**
 * What the first screen of a member needs. It would wait for the worker, which takes longer to start than all of this
 * takes to read.
 */
export function staticRoutes(precache: PrecacheController): StaticRoute[] {
  const { hostname, port } = location;
  return [
    {
      condition: { urlPattern: { hostname, port, pathname: '/', search: '' }, requestMode: 'navigate' },
      source: { cacheName: startPageCache(precache) },
    },
    {
      condition: { urlPattern: { hostname, port, pathname: '/build/p-*' } },
      source: { cacheName: precache.strategy.cacheName },
    },
    ...databaseAddresses().map((address): StaticRoute => {
      const { hostname, port } = new URL(address);
      return { condition: { urlPattern: { hostname, port } }, source: 'network' };
    }),
  ];
}

/** Nothing that they answer is kept here. */
function databaseAddresses(): string[] {
  const { realtimeDatabase, cloudFunctions } = serviceAddresses;
  const { firestorePort, authPort } = deployment.emulators;
  const google = ['firestore', 'identitytoolkit', 'securetoken'].map((name) => `https://${name}.googleapis.com`);
  const emulated = [firestorePort, authPort].map((port) => `http://localhost:${port}`);
  return [realtimeDatabase, cloudFunctions, ...(isEmulatorPage() ? emulated : google)];
}

const START_PAGE = 'start-page';

/** The browser looks for a file by the address that was asked for, and each version of the worker has its own page. */
const startPageCache = (precache: PrecacheController) =>
  `${START_PAGE}${new URL(precache.getCacheKeyForURL('/index.html')!).search}`;

export async function keepStartPage(precache: PrecacheController): Promise<void> {
  const page = await precache.matchPrecache('/index.html');
  if (!page) throw new Error('the page is missing');
  const cache = await caches.open(startPageCache(precache));
  await cache.put('/', page);
}

/** Called when no page of an earlier version is open any more. */
export async function removeFormerStartPages(precache: PrecacheController): Promise<void> {
  const former = (await caches.keys()).filter(
    (name) => name.startsWith(START_PAGE) && name !== startPageCache(precache),
  );
  await Promise.all(former.map((name) => caches.delete(name)));
}
