// The router's own way of choosing a page, so that the order of our routes is tried against it.
// @ts-expect-error The UI kit ships no types for its inner modules.
import * as matching from '@ionic/core/dist/collection/components/router/utils/matching.js';
// @ts-expect-error
import { flattenRouterTree } from '@ionic/core/dist/collection/components/router/utils/parser.js';
// @ts-expect-error
import { generatePath, parsePath } from '@ionic/core/dist/collection/components/router/utils/path.js';
import type { RouteInputs, RouteRecord } from '../route-record';
import { routeTable } from '../route-table';

export const signedOut: RouteInputs = {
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
export const member: RouteInputs = { ...signedOut, isAuthenticated: true };
export const staff: RouteInputs = { ...member, kavoraAdmin: true };

interface OpenedRoute {
  id: string;
  params?: Record<string, unknown>;
}

/** Opens an address as the router does: where it ends, the components from the outermost frame to the page. */
export function open(address: string, inputs: RouteInputs, isNativePlatform = false) {
  const toNode = ({ path, component, props, children = [] }: RouteRecord): unknown => ({
    segments: parsePath(path).segments,
    id: component,
    params: props,
    children: children.map(toNode),
  });
  const { routes, redirects } = routeTable(inputs, isNativePlatform);
  let { segments, queryString } = parsePath(address);
  const redirect = matching.findRouteRedirect(
    segments,
    redirects.map(({ from, to }) => ({ from: parsePath(from).segments, to: parsePath(to) })),
  );
  if (redirect) ({ segments, queryString } = redirect.to);

  const chain: OpenedRoute[] = matching.findChainForSegments(segments, flattenRouterTree(routes.map(toNode)));
  return {
    path: generatePath(segments) + (queryString ? `?${queryString}` : ''),
    components: chain.map(({ id }) => id).join(' '),
    props: Object.assign({}, ...chain.map(({ params }) => params)),
  };
}

/** The pages of a table with their whole paths. */
export function pagesOf(routes: RouteRecord[], parents = ''): { address: string; component: string }[] {
  return routes.flatMap(({ path = '', component, children }) => {
    const address: string = generatePath([...parsePath(parents).segments, ...parsePath(path).segments]);
    return children ? pagesOf(children, address) : [{ address, component }];
  });
}
