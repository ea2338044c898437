import type { RouteRecord } from '../src/components/kv-app/routes/route-record';
import { routeTable } from '../src/components/kv-app/routes/route-table';
import { type Chunks, entriesByTag, LOADER, staticImportsOf } from './chunks';

const VISITOR = {
  authLoaded: true,
  isAuthenticated: false,
  areRightsKnown: true,
  isBeforePaidOnly: false,
  kavoraAdmin: false,
  orgPermission: null,
  orgAdmin: null,
  orgOwner: null,
  curriculumOnly: null,
  oAuthInitiated: null,
};

/** Scripts, and the addresses whose page needs them beside what every start loads; "*" stands for any part. */
type FirstPage = [scripts: string[], addresses: string[]];

/** What a visitor may open first, so that its code can travel with the start's and not after the content. */
export function firstPages(chunks: Chunks): FirstPage[] {
  const { routes, redirects } = routeTable(VISITOR, false);
  const entryOf = entriesByTag(chunks);
  const start = withImports(chunks, [LOADER, entryOf.get('kv-app')!]);

  const scriptsOf = (tag: string) => [...withImports(chunks, [entryOf.get(tag)!])].filter((name) => !start.has(name));
  const isRedirected = (address: string) => redirects.some(({ from }) => from === address);
  const pages = pagesOf(routes).filter(({ address, tag }) => !isRedirected(address) && tag !== 'kv-not-found-page');
  const tags = new Set(pages.map(({ tag }) => tag).filter((tag) => entryOf.has(tag)));
  return [...tags].map((tag) => {
    const own = pages.filter((page) => page.tag === tag).map(({ address }) => address);
    const redirected = redirects.filter(({ to }) => own.includes(to)).map(({ from }) => from);
    return [scriptsOf(tag), [...own, ...redirected]];
  });
}

function withImports(chunks: Chunks, scripts: string[]): Set<string> {
  const all = new Set(scripts);
  for (const name of all) for (const next of staticImportsOf(chunks.get(name) ?? '')) all.add(next);
  return all;
}

const pagesOf = (routes: RouteRecord[]): { address: string; tag: string }[] =>
  routes.flatMap(({ path = '', component, children }) =>
    children ? pagesOf(children) : [{ address: path.replace(/:\w+/g, '*'), tag: component }],
  );

/**
 * For the page's head, before anything that a script would wait for. On a device that knows the application, its files
 * are there already, and the member may be signed in and see another page.
 */
export const preloadScript = (pages: FirstPage[], neededByAll: string[] = []): string => `<script>
  try {
    if (!localStorage.getItem('CapacitorStorage.kv:state')) {
      const path = location.pathname.replace(/(.)\\/+$/, '$1');
      const pages = ${JSON.stringify(pages)};
      const fits = (address) => new RegExp('^' + address.replaceAll('*', '[^/]+') + '$').test(path);
      const [scripts = []] =
        pages.find(([, addresses]) => addresses.includes(path)) ??
        pages.find(([, addresses]) => addresses.some(fits)) ?? [];
      for (const name of scripts.length ? [...scripts, ...${JSON.stringify(neededByAll)}] : []) {
        const link = document.createElement('link');
        Object.assign(link, { rel: 'modulepreload', href: '/build/' + name, fetchPriority: 'low' });
        document.head.append(link);
      }
    }
  } catch {}
</script>`;
