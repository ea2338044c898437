import { isDeepStrictEqual } from 'node:util';
import { it } from 'vitest';
import { SAMPLE_ORGANIZATION } from '../local-cloud/members/sample-members';
import type { MemberState } from '../local-cloud/members/seed-member';
import { SAMPLE_SCHOOL } from '../local-cloud/samples/organizations/sample-organizations';
import type { RouteInputs } from '../src/components/kv-app/routes/route-record';
import { routeTable } from '../src/components/kv-app/routes/route-table';
import { member, open, pagesOf, signedOut, staff } from '../src/components/kv-app/routes/testing/open-address';
import { accessibilityFaults } from './support/accessibility';
import { openPage } from './support/browser';
import { activeSubscription, createMember } from './support/members';

/** Pages that show little under a made-up id: an address with sample content, and a text that says it has arrived. */
const SAMPLES: Record<string, string> = {
  '/choose-challenge/sample-banner': 'Everybody Moves',
  '/challenges/sample-public-minutes': 'Everybody Moves',
  '/discover/nutrition': 'Nutrition',
  '/my-kavora': 'Activity calendar',
  '/assessments/cardio-check': 'Jumping Jack',
  '/my-kavora/stats': 'Weekly stats',
  '/my-kavora/steps': 'Total steps',
  '/promo/fresh-start': 'A fresh start',
  '/goals/leaner': 'Intermediate',
  '/plans/leaner-beginner': 'Keep your body moving',
  '/settings/integrations/strava/success': 'Strava',
  '/collections/strength': 'Push',
  '/collections/strength/push-up-ladder': 'Ladder',
  '/collections/mornings/runners-stretch/player/5': 'Runner',
  '/collections/mindfulness-and-meditations/body-scan': 'Body Scan',
  '/collections/mindfulness-and-meditations/body-scan/meditation-player': 'Body Scan',
  '/collections/nutrition-and-wellness/drinking-enough-water': 'Drinking Enough Water',
  '/studio-workouts/studio-strength': 'Strong Start',
  '/studio-workouts/studio/latin-dance-class': 'Latin Dance',
};

const ORGANIZATION = `/organization/${SAMPLE_ORGANIZATION}`;

/** The same for the portal, which an administrator of these organisations opens. */
const PORTAL_SAMPLES: Record<string, string> = {
  [ORGANIZATION]: 'Olivia Owens',
  [`${ORGANIZATION}/dashboard`]: 'Most active members',
  [`${ORGANIZATION}/members-report`]: 'Jörg Abbot',
  [`${ORGANIZATION}/members-report/robin`]: 'All-time stats',
  [`${ORGANIZATION}/groups`]: 'Engineering',
  [`${ORGANIZATION}/groups/sample-engineering`]: 'Jörg Abbot',
  [`${ORGANIZATION}/manage-members`]: 'enrollment',
  [`${ORGANIZATION}/manage-members/all`]: 'Ada Castillo',
  [`${ORGANIZATION}/manage-members/invites`]: 'Marked as spam',
  [`${ORGANIZATION}/manage-members/eligibility-file`]: 'Casey Moor',
  [`${ORGANIZATION}/integrations`]: 'Integration catalog',
  [`${ORGANIZATION}/integrations/achievers`]: 'Connect to Achievers',
  [`/organization/${SAMPLE_SCHOOL}/assignments`]: 'Create New Class',
};

/** And for the staff's pages. */
const STAFF_SAMPLES: Record<string, string> = {
  '/learning-library-admin': 'Breakfast in Five Minutes',
  '/learning-library-admin/snacks-that-last': 'Copy to Languages',
  '/ai-audio-admin': 'sample-take-a-break.mp3',
  '/workout-admin/runners-stretch': 'Sumo Stretch',
  '/exercise-admin/plank-pose': 'high plank',
  '/studio-workout-admin/latin-dance-class': 'Studio Workout Properties',
  '/meditation-admin/body-scan': 'Other Meditation Fields',
  '/ui-translation-admin/running.jogging': 'Edit Translations',
};

const everyAddress = pagesOf(routeTable({ ...staff, isBeforePaidOnly: true }, false).routes)
  .map(({ address }) => address.replace('/organization/:orgId', ORGANIZATION).replace(/:\w+|\*/g, 'unknown'))
  // Without a code it leads on at once to its result, which has an address of its own.
  .filter((address) => address !== '/auth/fitbit')
  // Without a key this page leads home.
  .map((address) => (address.endsWith('/solera') ? `${address}?lookupKey=unknown` : address));

/** Ways to get access, which send on whoever has it. The visitor opens them. */
const WAYS_IN = /kv-(eligibility-file-signup-page|partner-page|solera-login-page|user-token-auth-page|saml-login)/;
/** The portal's routes are every member's, but it sends on whoever administers nothing. */
const isInPortal = (address: string) => open(address, member).components.startsWith('kv-portal');
const subscriberStaysAt = (address: string) => !isInPortal(address) && !WAYS_IN.test(open(address, member).components);

/** With more rights, only what they change: the member has been everywhere else. */
const addressesBeyondMember = (inputs: RouteInputs) =>
  everyAddress.filter((address) => !isDeepStrictEqual(open(address, inputs), open(address, member)));

interface Walker {
  who: string;
  inputs: RouteInputs;
  /** Nothing for a visitor. */
  state?: MemberState;
  /** The content that this one may see; a visitor is asked to sign in there. */
  samples?: Record<string, string>;
  addresses: string[];
}

const claims = { orgAdmin: [SAMPLE_ORGANIZATION, SAMPLE_SCHOOL] };
const administrator = { ...member, ...claims };

const WALKERS: Walker[] = [
  {
    who: 'an administrator',
    inputs: administrator,
    state: { claims },
    samples: PORTAL_SAMPLES,
    // The portal's bare address leads on to a dashboard.
    addresses: [...new Set([...Object.keys(PORTAL_SAMPLES), ...everyAddress.filter(isInPortal)])].filter(
      (address) => address !== '/organization',
    ),
  },
  {
    who: 'a member',
    inputs: member,
    state: { userDoc: { currentAccountStatus: activeSubscription() } },
    samples: SAMPLES,
    addresses: [...Object.keys(SAMPLES), ...everyAddress.filter(subscriberStaysAt)],
  },
  {
    who: 'staff',
    inputs: staff,
    state: { claims: { kavoraAdmin: true } },
    samples: STAFF_SAMPLES,
    addresses: [...Object.keys(STAFF_SAMPLES), ...addressesBeyondMember(staff)],
  },
  { who: 'a visitor', inputs: signedOut, addresses: everyAddress },
];

const TAB_PAGES: Record<string, string> = { 'workouts-tab': 'kv-home-page', 'custom-tab': 'kv-custom-page' };

/** Each page is checked once, by the first in the table who opens it; each sample too. */
const checkedPages = new Set<string>();
const walks = WALKERS.map(({ addresses, ...walker }) => ({
  ...walker,
  stops: addresses.map((address) => {
    const chain = open(address, walker.inputs).components.split(' ');
    const tag = TAB_PAGES[chain.at(-1)!] ?? chain.at(-1)!;
    const arrival = walker.samples?.[address];
    const isChecked = Boolean(arrival) || !checkedPages.has(tag);
    checkedPages.add(tag);
    return { address, tag, isChecked, arrival };
  }),
}));

/** Runs in the page: names the innermost page that stands. */
function shownPage(): string {
  const pages = [...document.querySelectorAll('#kv-nav .ion-page')];
  const shown = pages.filter(
    (page) =>
      customElements.get(page.localName) && page.checkVisibility({ opacityProperty: true, visibilityProperty: true }),
  );
  return shown.at(-1)?.localName ?? 'nothing';
}

it.concurrent.for(walks)(
  'every route opens an accessible page for $who',
  { timeout: 480_000 },
  async ({ state, stops }, { expect }) => {
    // The only page load: from here on the router moves.
    const page = await openPage({
      member: state && (await createMember(state)),
      path: '/account',
    });
    await page.locator(state ? 'kv-account-page' : 'kv-login-page').waitFor();

    for (const { address, tag, isChecked, arrival } of stops) {
      await page.evaluate((path) => document.querySelector('ion-router')!.push(path, 'root'), address);
      await expect.poll(() => page.evaluate(shownPage), { message: address }).toBe(tag);
      if (arrival) await page.locator(tag).getByText(arrival).filter({ visible: true }).first().waitFor();
      if (!isChecked) continue;
      // What a page shows for a moment while it loads would be seen in one run and not in the next.
      await expect.poll(() => accessibilityFaults(page), { message: address }).toEqual([]);
    }
  },
);
