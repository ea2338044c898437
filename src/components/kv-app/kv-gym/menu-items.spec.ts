/*
 * Checks the gym menu's groups and the marking of its current item without rendering anything.
 * Each menu case lays a few changed inputs over one baseline member, builds the groups and
 * compares their labels or paths as plain strings. The real access rules run underneath, so a
 * change to those can fail a case here too. The last table covers the marking by itself, from path
 * to marked keys.
 */
import { describe, expect, it } from 'vitest';
import { isActive, type MenuInputs, menuItems } from './menu-items';

/**
 * The baseline is signed in, known to have no subscription and in no organisation, so a case names
 * just the inputs it is about. It may buy, which is why PRICING shows in the plain menu.
 */
const member: MenuInputs = {
  isWide: false,
  isPhoneApp: false,
  activePlanSlug: null,
  subscription: { status: 'none', isAuthenticated: true, source: null, showExpiringSoon: false },
  auth: {
    orgId: null,
    orgPermission: null,
    orgAdmin: null,
    orgOwner: null,
    curriculumOnly: null,
    kavoraAdmin: false,
    shouldShowVerifyEmail: false,
  },
  userOrgId: null,
  assignmentsAllowed: true,
  dueAssignments: 0,
};
/**
 * `as const` keeps 'active' and 'stripe' as literal types, which the subscription's fields ask
 * for.
 */
const withAccess = { ...member.subscription, status: 'active', source: 'stripe' } as const;

/** Without texts, labels are their keys. */
const labels = (menu: Partial<MenuInputs>) =>
  menuItems({ ...member, ...menu })
    .map((group) => group.map(({ label }) => label).join(' '))
    .filter(Boolean);

describe('the menu', () => {
  it('leaves to the tab bar what that shows', () => {
    // Just two groups are left: the portal's group is empty for this member, joins to an empty
    // string and is filtered out.
    expect(labels({})).toEqual(['HOME_MENU PRICING EXERCISE_LIBRARY MY_ACCOUNT', 'HELP_CENTER SETTINGS']);
    // A wide menu has no tab bar beside it, so HOME_MENU gives way to the separate pages that the
    // tabs would offer.
    expect(labels({ isWide: true })[0]).toBe(
      'WORKOUTS PRICING MY_PLAN CUSTOM_WORKOUTS MY_KAVORA EXERCISE_LIBRARY MY_ACCOUNT',
    );
  });

  it('offers trainers and assignments to those who have access', () => {
    // PRICING is gone because access is there, and REMINDERS comes from `isPhoneApp`, not from the
    // subscription.
    expect(labels({ subscription: withAccess, isPhoneApp: true })[0]).toBe(
      'HOME_MENU ASSIGNMENTS ASK_A_TRAINER REMINDERS EXERCISE_LIBRARY MY_ACCOUNT',
    );
    expect(labels({ subscription: withAccess, assignmentsAllowed: false })[0]).not.toContain('Assignments');
    expect(labels({ subscription: { ...withAccess, source: 'kavora-youth' } })[0]).not.toMatch(/Assign|TRAINER/);
  });

  it('offers nothing for sale before it is known what the member has', () => {
    // A null status means the record has not been read yet. Signed in, the member may have paid,
    // so nothing is offered; signed out, as in the second check, the offer stands.
    const subscription = { ...member.subscription, status: null };
    expect(labels({ subscription })[0]).not.toContain('PRICING');
    expect(labels({ subscription: { ...subscription, isAuthenticated: false } })[0]).toContain('PRICING');
  });

  it('hides the prices from partners’ members without an organisation', () => {
    const auth = { ...member.auth, signInProvider: 'oidc.virgin-pulse' };
    expect(labels({ auth })[0]).not.toContain('PRICING');
    // With an organisation on the account the same sign-in provider no longer hides the prices.
    expect(labels({ auth, userOrgId: 'acme' })[0]).toContain('PRICING');
  });

  it.each([
    ['an administrator', { orgId: 'acme', orgAdmin: ['acme'] }, '/organization/acme/dashboard'],
    ['one who may see the curriculum', { orgId: 'acme', orgPermission: 'curriculum' }, '/organization/acme/curriculum'],
    ['staff without an organisation', { kavoraAdmin: true }, '/organization'],
    ['a member', { orgId: 'acme' }, undefined],
  ])('leads %s to the portal', (_who, claims, path) => {
    // The portal's group is third and is there even when empty, so for a plain member `portal[0]`
    // is undefined rather than `portal` itself.
    const [, , portal] = menuItems({ ...member, auth: { ...member.auth, ...claims } });
    expect(portal[0]?.path).toBe(path);
  });

  // Several keys may match one path. '/custom' marks home and custom but not workouts,
  // 'plank-pose' must not count as a plan, and '/settings/reminders' contains two keys. A null
  // path marks nothing.
  it.each([
    ['/', 'home workouts'],
    ['/custom', 'home custom'],
    ['/goals', 'home plan'],
    ['/plans/leaner-beginner', 'home plan'],
    ['/exercise-library/plank-pose', ''],
    ['/collections/yoga/sun', 'workouts'],
    ['/my-kavora/steps', 'home my-kavora'],
    ['/settings/reminders', 'reminders settings'],
    [null, ''],
  ])('marks for %s: %s', (path, active) => {
    const keys = ['home', 'workouts', 'plan', 'custom', 'my-kavora', 'reminders', 'settings'];
    // The marked keys come out in the order of `keys`, so the expected strings must follow that
    // order.
    expect(keys.filter((key) => isActive(key, path)).join(' ')).toBe(active);
  });
});
