import { isDeepStrictEqual } from 'node:util';
import { it } from 'vitest';
import type { MemberState } from '../local-cloud/members/seed-member';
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
  '/my-kavora': 'Activity Calendar',
  '/my-kavora/stats': 'Weekly Stats',
  '/my-kavora/steps': 'Total Steps',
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

const everyAddress = pagesOf(routeTable({ ...staff, isBeforePaidOnly: true }, false).routes)
  .map(({ address }) => address.replace(/:\w+|\*/g, 'unknown'))
  // Without a key this page leads home.
  .map((address) => (address.endsWith('/solera') ? `${address}?lookupKey=unknown` : address));

/** Ways to get access, which send on whoever has it. The visitor opens them. */
const WAYS_IN = /kv-(eligibility-file-signup-page|partner-page|solera-login-page|user-token-auth-page|saml-login)/;
const subscriberStaysAt = (address: string) => !WAYS_IN.test(open(address, member).components);

/** With more rights, only what they change: the member has been everywhere else. */
const addressesBeyondMember = (inputs: RouteInputs) =>
  everyAddress.filter((address) => !isDeepStrictEqual(open(address, inputs), open(address, member)));

interface Walker {
  who: string;
  inputs: RouteInputs;
  /** Nothing for a visitor. */
  state?: MemberState;
  addresses: string[];
}

const claims = { orgId: 'acme', orgAdmin: ['acme'] };
const administrator = { ...member, ...claims };

const WALKERS: Walker[] = [
  {
    who: 'an administrator',
    inputs: administrator,
    state: { claims },
    // The portal's routes are every member's, but only an administrator's have something to show.
    addresses: everyAddress.filter((address) => open(address, administrator).components.startsWith('kv-portal')),
  },
  {
    who: 'a member',
    inputs: member,
    state: { userDoc: { currentAccountStatus: activeSubscription() } },
    addresses: [...Object.keys(SAMPLES), ...everyAddress.filter(subscriberStaysAt)],
  },
  { who: 'staff', inputs: staff, state: { claims: { kavoraAdmin: true } }, addresses: addressesBeyondMember(staff) },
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
    const isChecked = address in SAMPLES || !checkedPages.has(tag);
    checkedPages.add(tag);
    return { address, frame: chain[0], tag, isChecked };
  }),
}));

/** Runs in the page: names the innermost page that stands, or that a placeholder stands for. */
function shownPage(): string {
  const pages = [...document.querySelectorAll<HTMLElement & { page?: string }>('#kv-nav .ion-page')];
  const shown = pages.filter(
    (page) => page.localName.includes('-') && !page.closest('.tab-hidden, .ion-page-hidden, .ion-page-invisible'),
  );
  return shown.at(-1)?.page ?? shown.at(-1)?.localName ?? 'nothing';
}

it.concurrent.for(walks)(
  'every route opens an accessible page for $who',
  { timeout: 480_000 },
  async ({ state, stops }, { expect }) => {
    // The only page load: from here on the router moves.
    const page = await openPage({
      member: state && (await createMember(state)),
      path: '/account?ionic:animated=false',
    });
    await page.locator(state ? 'kv-account-page' : 'kv-login-page').waitFor();
    const isBuilt = (tag: string) => page.evaluate((name) => Boolean(customElements.get(name)), tag);
    const isPortalBuilt = await isBuilt('kv-portal');
    const faults: string[] = [];

    for (const { address, frame, tag, isChecked } of stops) {
      await page.evaluate((path) => document.querySelector('ion-router')!.push(path, 'root'), address);
      // The placeholder of a frame has no room for the pages inside.
      const expected = frame === 'kv-portal' && !isPortalBuilt ? frame : tag;
      await expect.poll(() => page.evaluate(shownPage), { message: address, timeout: 30_000 }).toBe(expected);
      if (address in SAMPLES)
        await page.locator(tag).getByText(SAMPLES[address]).filter({ visible: true }).first().waitFor();
      if (!isChecked || !(await isBuilt(tag))) continue;
      faults.push(...(await accessibilityFaults(page)).map((fault) => `${address}: ${fault}`));
    }
    expect(faults).toEqual([]);
  },
);
