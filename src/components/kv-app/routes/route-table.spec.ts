/*
 * Tries the route table against the router's own matching, without a browser or a rendered page. A
 * case names an address and the inputs that describe who is looking; open builds the table from
 * them, follows a redirect if one applies, and returns the final path, the chain of components and
 * the merged props. The first group checks which page stands at an address, the second what a
 * restricted member sees in the portal, the third where a visitor is sent. Since the order of
 * routes decides between equally specific ones, moving a route in the table can make a case here
 * fail.
 */
import { describe, expect, it } from 'vitest';
import type { RouteInputs } from './route-record';
import { routeTable } from './route-table';
import { member, open, pagesOf, signedOut, staff } from './testing/open-address';

/**
 * Differs from signedOut in authLoaded alone. isAuthenticated is false in both, so this flag is
 * what keeps the table from offering login pages or sending somebody to the welcome page too
 * early.
 */
const unknown: RouteInputs = { ...signedOut, authLoaded: false };

describe('the page at an address', () => {
  // The columns are the address, the visitor, the components from the outermost frame inwards, and
  // the props of the whole chain. Props mix what the address supplies with what the route fixes:
  // for "/plans/leaner-beginner/select" the slug comes from the address and defaultBackHref from
  // the route. Some addresses stand here for several visitors, because a page such as the exercise
  // library has the kv-gym frame for a member and none for somebody signed out.
  it.each<[string, RouteInputs, string, Record<string, unknown>]>([
    ['/', member, 'kv-gym kv-tabs workouts-tab', {}],
    ['/goals', member, 'kv-gym kv-tabs plans-tab kv-plans-goal-select-page', {}],
    ['/goals/leaner', member, 'kv-gym kv-tabs plans-tab kv-plans-level-select-page', { goalSlug: 'leaner' }],
    [
      '/plans/leaner-beginner/select',
      member,
      'kv-gym kv-tabs plans-tab kv-plans-plan-select-page',
      { collectionSlug: 'leaner-beginner', defaultBackHref: '/' },
    ],
    ['/my-kavora', member, 'kv-gym kv-tabs my-kavora-tab kv-my-kavora-page', {}],
    ['/my-kavora/distance', member, 'kv-gym kv-tabs my-kavora-tab kv-step-detail-page', { viewOption: 'distance' }],
    ['/my-kavora/workouts-summary', member, 'kv-gym kv-my-workouts-summary-page', {}],
    ['/custom', member, 'kv-gym kv-tabs custom-tab', {}],
    ['/collections/custom', member, 'kv-gym kv-tabs custom-tab', {}],
    ['/custom/abc', member, 'kv-gym kv-workout-page', { collectionSlug: 'custom', workoutSlug: 'abc' }],
    ['/collections/yoga', member, 'kv-gym kv-collection-page', { collectionSlug: 'yoga' }],
    [
      '/collections/leaner-beginner/day-1',
      member,
      'kv-gym kv-workout-page',
      { collectionSlug: 'leaner-beginner', workoutSlug: 'day-1' },
    ],
    [
      '/collections/yoga/sun/player/20',
      member,
      'kv-workout-player-page',
      { collectionSlug: 'yoga', workoutSlug: 'sun', workoutLength: '20' },
    ],
    ['/exercise-library/filter', member, 'kv-gym kv-exercise-filter-page', {}],
    ['/exercise-library/filter', signedOut, 'kv-exercise-filter-page', {}],
    ['/exercise-library', signedOut, 'kv-exercise-library-page', {}],
    ['/auth/fitbit', signedOut, 'kv-fitbit-redirect-page', {}],
    ['/auth/acme', signedOut, 'kv-user-token-auth-page', { orgIdOrLandingPagePath: 'acme' }],
    ['/account/profile', unknown, 'kv-not-found-page', { pathMatch: 'account/profile', awaitsSignIn: true }],
    ['/account/profile', signedOut, 'kv-login-page', {}],
    ['/account/profile', member, 'kv-gym kv-edit-profile-page', {}],
    ['/help/anything', member, 'kv-not-found-page', { pathMatch: 'help/anything', awaitsSignIn: false }],
    ['/workout-admin', member, 'kv-not-found-page', { pathMatch: 'workout-admin', awaitsSignIn: false }],
    ['/workout-admin', { ...member, areRightsKnown: false }, 'kv-not-found-page', { awaitsSignIn: true }],
    ['/workout-admin', staff, 'kv-gym kv-workout-admin-page', {}],
    ['/workout-admin/squats', staff, 'kv-gym kv-edit-workout', { slug: 'squats' }],
    ['/ai-audio-admin/hi/translations', staff, 'kv-gym firestore-data-translation-edit', { slug: 'hi' }],
    ['/assessment-admin/exercises', staff, 'kv-gym kv-assessment-admin-page', { activeSegment: 'assessmentExercises' }],
    ['/organization/acme', member, 'kv-portal kv-organization-details-page', { orgId: 'acme' }],
    ['/organization/acme/members-report/u1', member, 'kv-portal kv-member-report-page', { orgId: 'acme', uid: 'u1' }],
    ['/organization', member, 'kv-portal', {}],
    ['/organization', signedOut, 'kv-login-page', {}],
    ['/organization/acme/groups', signedOut, 'kv-login-page', { orgId: 'acme', page: 'groups' }],
    ['/workout-admin', signedOut, 'kv-login-page', {}],
  ])('%s', (address, inputs, components, props) => {
    // The path has to equal the address, so a case also fails if a redirect takes hold. Props are
    // compared as a whole; a parameter too many is as wrong as a missing one.
    expect(open(address, inputs)).toEqual({ path: address, components, props });
  });

  // Finds routes that are hidden by an earlier one. A route without parameters should open its own
  // component when its own address is asked for; if another comes out, that one won the match.
  it('is its own for every route that has no parameters', () => {
    // Before the sign-in state is known nothing redirects, while claims already open the routes that need them.
    const inputs = { ...staff, authLoaded: false };
    // pagesOf yields only the innermost pages, whereas open names the frames as well, hence the
    // comparison by ending: "kv-gym kv-workout-admin-page" ends with "kv-workout-admin-page" and
    // passes. Addresses with ":" or "*" are left out, as they are patterns and not something one
    // can open.
    const wrong = pagesOf(routeTable(inputs, false).routes)
      .filter(({ address }) => !/[:*]/.test(address))
      .map((page) => ({ ...page, opened: open(page.address, inputs).components }))
      .filter(({ opened, component }) => !opened.endsWith(component))
      .map(({ address, opened, component }) => `${address}: ${opened}, not ${component}`);
    // The list of assessment exercises and assessments is a part of the assessment page.
    expect(wrong).toEqual([
      '/assessment-admin/exercises: kv-gym kv-assessment-admin-page, not kv-assessment-exercise-admin-page',
    ]);
  });
});

describe('the portal', () => {
  const dashboard = '/organization/acme/dashboard';
  // The claims are laid over member, whose lists are all null, and the table reads null as an
  // empty list. The table is built without knowing the address, so the choice between reports and
  // curriculum holds for the whole portal: in the second case the rights in "other" also keep the
  // dashboard of "acme" open. Being named in both lists of the same organisation leads to the
  // curriculum.
  it.each<[string, Partial<RouteInputs>, string]>([
    ['an administrator', { orgAdmin: ['acme'] }, 'kv-portal portal-dashboard-page'],
    [
      'one who administers another organisation besides',
      { orgAdmin: ['other'], curriculumOnly: ['acme'] },
      'kv-portal portal-dashboard-page',
    ],
    ['one who may see the curriculum only', { curriculumOnly: ['acme'] }, 'kv-portal curriculum-page'],
    [
      'one named in both lists of one organisation',
      { orgAdmin: ['acme'], curriculumOnly: ['acme'] },
      'kv-portal curriculum-page',
    ],
  ])('for %s', (_who, claims, components) => {
    expect(open(dashboard, { ...member, ...claims }).components).toBe(components);
  });

  it('shows the curriculum in place of each report, as a page of its own with its notice', () => {
    // Inside this test the name dashboard means the opened page and hides the address of the same
    // name above.
    const [groups, dashboard] = ['groups', 'dashboard'].map((page) =>
      open(`/organization/acme/${page}`, { ...member, curriculumOnly: ['acme'] }),
    );
    // Matches only the props that matter here, so the route may carry more of them without failing
    // the test.
    expect(groups).toMatchObject({
      components: 'kv-portal curriculum-page',
      props: { orgId: 'acme', showCurriculumOnlyModal: true },
    });
    // Both pages have the same component and the same orgId, so the difference must lie in the
    // other props. If they were equal, the notice would show on the dashboard too, or the two
    // could not be told apart.
    expect(groups.props).not.toEqual(dashboard.props);
  });
});

describe('redirects', () => {
  // A signed-in member for whom "/legacy" is a real page: "/login" leads there instead of to "/",
  // and "/legacy" itself stays open.
  const beforePaidOnly = { ...member, isBeforePaidOnly: true };
  // Somebody signed out whose earlier sign-in began with the given partner. A name that is no
  // longer known, such as "gone", has to behave as if there were none.
  const startedWith = (oAuthInitiated: string) => ({ ...signedOut, oAuthInitiated });

  // The columns are a label, the address, the visitor and the path where it ends; a path equal to
  // the address means that nothing redirects. open follows one redirect at most, so an old address
  // must name its final target at once: "/plans" goes straight to the SAML page for "tvs", not to
  // "/" first. While isBeforePaidOnly is null, "/login" and "/legacy" stay put, because either
  // target could still turn out wrong.
  it.each<[string, string, RouteInputs, string]>([
    ['signed out', '/', signedOut, '/welcome'],
    ['signed out', '/goals/leaner', signedOut, '/welcome'],
    ['signed out', '/login', signedOut, '/login'],
    ['signed out', '/premium', signedOut, '/welcome'],
    ['signed out', '/workouts', signedOut, '/welcome'],
    ['signed out', '/workout/old/link', signedOut, '/welcome'],
    ['signed out', '/collections/yoga', signedOut, '/collections/yoga'],
    ['with virgin-pulse', '/login', startedWith('virgin-pulse'), '/virgin-pulse?redirected_from_login=true'],
    ['with personify', '/', startedWith('personify'), '/auth/personify?redirected_from_login=true'],
    ['with a SAML customer', '/', startedWith('tvs'), '/saml/tvs?redirected_from_login=true'],
    ['with a SAML customer', '/plans', startedWith('tvs'), '/saml/tvs?redirected_from_login=true'],
    ['with a partner of old', '/', startedWith('gone'), '/welcome'],
    ['with a partner of old', '/login', startedWith('gone'), '/login'],
    ['signed in', '/login', member, '/'],
    ['signed in', '/legacy', member, '/'],
    ['signed in', '/workout/old/link', member, '/'],
    ['before-paid-only', '/login', beforePaidOnly, '/legacy'],
    ['before-paid-only', '/legacy', beforePaidOnly, '/legacy'],
    ['before-paid-only', '/', beforePaidOnly, '/'],
    ['access not known yet', '/login', { ...member, isBeforePaidOnly: null }, '/login'],
    ['access not known yet', '/legacy', { ...member, isBeforePaidOnly: null }, '/legacy'],
    ['not known yet', '/', unknown, '/'],
    ['not known yet', '/plans', unknown, '/'],
  ])('%s, %s', (_who, address, inputs, path) => {
    // The path includes the query, so the redirected_from_login mark is checked along with the
    // address.
    expect(open(address, inputs).path).toBe(path);
  });

  // The third argument of open says that this is the phone app. In the browser the same visitor
  // goes from both addresses to "/virgin-pulse"; here "/" leads to the welcome page and "/login"
  // stays.
  it('ignore the partner in the phone app, which has its own ways to sign in', () => {
    expect(open('/', startedWith('virgin-pulse'), true).path).toBe('/welcome');
    expect(open('/login', startedWith('virgin-pulse'), true).path).toBe('/login');
  });
});
