import { isCurriculumOnly } from '../../../global/organizations/org-access';
import { FULL_SCREEN_ROUTES } from './full-screen-routes';
import {
  CATALOGUE_ROUTES,
  LIBRARY_AND_PROMO_ROUTES,
  PLAN_WORKOUT_ROUTES,
  RECOMMENDATION_ROUTES,
  SETTINGS_ROUTES,
  SIGNED_IN_ROUTES,
  TAB_FRAME,
  WORKOUT_LIBRARY_ROUTES,
} from './menu-routes';
import { curriculumOnlyPortalRoutes, PORTAL_ADDRESSES, portalRoutes } from './portal-routes';
import { authRedirects, legacyRedirects } from './redirects';
import { type RedirectRecord, type RouteInputs, type RouteRecord, route } from './route-record';
import { STAFF_ROUTES } from './staff-routes';

/** Whoever opens a bookmark of these signs in first: nobody is told that a page doesn't exist which is there for them. */
const ADDRESSES_BEHIND_SIGN_IN = [
  ...[...SIGNED_IN_ROUTES, ...STAFF_ROUTES].map(({ path }) => path!),
  ...PORTAL_ADDRESSES,
];

/** Every page that can be opened now. The first of two equally specific routes wins, and so does the first redirect. */
export function routeTable(
  inputs: RouteInputs,
  isNativePlatform: boolean,
): { routes: RouteRecord[]; redirects: RedirectRecord[] } {
  const { authLoaded, isAuthenticated } = inputs;
  const isSignedOut = authLoaded && !isAuthenticated;
  const seesCurriculumOnly = isCurriculumOnly(
    {
      orgAdmin: inputs.orgAdmin ?? [],
      orgOwner: inputs.orgOwner ?? [],
      curriculumOnly: inputs.curriculumOnly ?? [],
    },
    inputs.orgPermission,
  );
  const redirects = authRedirects(inputs, isNativePlatform);

  return {
    routes: [
      ...(seesCurriculumOnly ? curriculumOnlyPortalRoutes : portalRoutes)(isAuthenticated),
      { component: 'kv-gym', children: menuRoutes(inputs) },
      ...(isSignedOut ? ADDRESSES_BEHIND_SIGN_IN.map((path) => route(path, 'kv-login-page')) : []),
      ...(isSignedOut ? LIBRARY_AND_PROMO_ROUTES : []),
      ...FULL_SCREEN_ROUTES,
      // Whom it isn't meant for is redirected.
      route('/legacy', 'kv-legacy-page'),
      ...(inputs.areRightsKnown ? [] : STAFF_ROUTES.map(({ path }) => awaitSignIn(path!))),
      // Without it the router would take "/help/anything" for "/help". The wait is part of the route, so that it ends
      // in the very moment in which the router looks at the address again.
      route('*', 'kv-not-found-page', { awaitsSignIn: !authLoaded }),
    ],
    redirects: [...redirects, ...legacyRedirects(redirects)],
  };
}

const awaitSignIn = (path: string) => route(path, 'kv-not-found-page', { awaitsSignIn: true });

const menuRoutes = ({ isAuthenticated, kavoraAdmin }: RouteInputs): RouteRecord[] => [
  ...CATALOGUE_ROUTES,
  ...SETTINGS_ROUTES,
  ...RECOMMENDATION_ROUTES,
  ...(isAuthenticated ? LIBRARY_AND_PROMO_ROUTES : []),
  ...WORKOUT_LIBRARY_ROUTES,
  TAB_FRAME,
  ...PLAN_WORKOUT_ROUTES,
  ...(kavoraAdmin ? STAFF_ROUTES : []),
  route('/subscribe', 'kv-subscribe-page'),
  ...(isAuthenticated ? SIGNED_IN_ROUTES : []),
];
