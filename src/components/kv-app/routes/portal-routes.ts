/*
 * Builds the routes of an organisation's portal in two forms, a full one and one that shows the
 * curriculum in place of most pages. Both hand their children to portalFrame, which nests them
 * below "/organization/:orgId", or returns an empty list for somebody who isn't signed in. The
 * paths of the children are therefore relative: "/dashboard" opens at "/organization/42/dashboard"
 * for the organisation 42.
 */
import { type RouteRecord, route } from './route-record';

/**
 * Both forms of the portal spread this list, so a page added here also opens for those limited to
 * the curriculum, without the notice. Four addresses share one component, and activeSegment tells
 * it which part to show.
 */
const memberManagementRoutes = [
  route('/manage-members', 'kv-organization-members-page'),
  route('/manage-members/eligibility-file', 'portal-member-management-page', { activeSegment: 'ELIGIBILITY_FILE' }),
  route('/manage-members/invites', 'portal-member-management-page', { activeSegment: 'INVITES' }),
  route('/manage-members/all', 'portal-member-management-page', { activeSegment: 'MEMBERS' }),
  route('/manage-members/admins', 'portal-member-management-page', { activeSegment: 'ADMINS' }),
  route('/missing-permission', 'missing-permission-page'),
];

/** Every address of the portal, for those who aren't signed in. */
export const PORTAL_ADDRESSES = [
  '/organization',
  '/organization/:orgId',
  '/organization/:orgId/:page',
  '/organization/:orgId/:page/:detail',
];

/** The organisation portal, for signed-in members. */
export const portalRoutes = (isAuthenticated: boolean): RouteRecord[] =>
  portalFrame(isAuthenticated, [
    route('/', 'kv-organization-details-page'),
    ...memberManagementRoutes,
    route('/dashboard', 'portal-dashboard-page'),
    route('/members-report', 'kv-members-report-page'),
    route('/members-report/:uid', 'kv-member-report-page'),
    route('/groups', 'kv-groups-page'),
    route('/groups/:groupId', 'kv-group-report-page'),
    route('/assignments', 'kv-assignments-page'),
    route('/challenges', 'kv-view-org-challenges-page'),
    route('/integrations', 'portal-integrations-page'),
    route('/integrations/awardco', 'portal-integration-awardco-page'),
    route('/integrations/achievers', 'achievers-integration-page'),
    route('/integrations/motivosity', 'motivosity-integration-page'),
    route('/curriculum', 'curriculum-page'),
    route('/challenges/:challengeId', 'kv-challenge-page', { orgView: true }),
    route('/challenge-builder', 'kv-edit-challenge-page'),
    ...['details', 'dates', 'members', 'goals', 'settings', 'preview', 'intercom-tags', 'workouts'].map((step) =>
      route(`/challenge-builder/${step}`, `kv-edit-challenge-${step}-page`),
    ),
  ]);

/** The portal of those who may only see the curriculum: it stands in for most pages, with a notice that says so. */
export const curriculumOnlyPortalRoutes = (isAuthenticated: boolean): RouteRecord[] => {
  // By its name each is another page, which gives the notice anew: from one to the next, nothing would seem to happen.
  const curriculumWithNotice = (path: string) =>
    route(path, 'curriculum-page', { showCurriculumOnlyModal: true, routeName: path });
  // "/curriculum" keeps a plain record, so the page opens there without the notice.
  // "/integrations/:platform" covers with one pattern the three integration pages that the full
  // portal lists singly.
  return portalFrame(isAuthenticated, [
    curriculumWithNotice('/'),
    ...memberManagementRoutes,
    curriculumWithNotice('/usage'),
    curriculumWithNotice('/dashboard'),
    curriculumWithNotice('/assignments'),
    curriculumWithNotice('/integrations'),
    curriculumWithNotice('/integrations/:platform'),
    curriculumWithNotice('/members-report'),
    curriculumWithNotice('/members-report/:uid'),
    curriculumWithNotice('/groups'),
    curriculumWithNotice('/groups/:groupId'),
    curriculumWithNotice('/challenges'),
    route('/curriculum', 'curriculum-page'),
    curriculumWithNotice('/challenges/:challengeId'),
  ]);
};

/**
 * The bare "/organization" shows the portal without an orgId and without children. As a const,
 * this function exists only once the module has loaded, so neither form of the portal may be built
 * before that.
 */
const portalFrame = (isAuthenticated: boolean, children: RouteRecord[]): RouteRecord[] =>
  isAuthenticated
    ? [{ path: '/organization/:orgId', component: 'kv-portal', children }, route('/organization', 'kv-portal')]
    : [];
