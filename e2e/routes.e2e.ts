import { it } from 'vitest';
import type { MemberState } from '../local-cloud/members/seed-member';
import type { RouteInputs } from '../src/components/kv-app/routes/route-record';
import { routeTable } from '../src/components/kv-app/routes/route-table';
import { member, open, pagesOf, signedOut, staff } from '../src/components/kv-app/routes/testing/open-address';
import { openPage } from './support/browser';
import { createMember } from './support/members';

/** Everybody tries every address that anybody has. */
const addresses = pagesOf(routeTable({ ...staff, isBeforePaidOnly: true }, false).routes).map(({ address }) =>
  address.replace(/:\w+|\*/g, 'unknown'),
);

const TAB_PAGES: Record<string, string> = { 'workouts-tab': 'kv-home-page', 'custom-tab': 'kv-custom-page' };

/** Runs in the page: names the innermost page that stands, or that a placeholder stands for. */
function shownPage(): string {
  const pages = [...document.querySelectorAll<HTMLElement & { page?: string }>('#kv-nav .ion-page')];
  const shown = pages.filter(
    (page) => page.localName.includes('-') && !page.closest('.tab-hidden, .ion-page-invisible'),
  );
  return shown.at(-1)?.page ?? shown.at(-1)?.localName ?? 'nothing';
}

const administrator = { orgId: 'acme', orgAdmin: ['acme'] };

it.concurrent.for<[string, RouteInputs, MemberState | undefined]>([
  ['a visitor', signedOut, undefined],
  ['a member', member, {}],
  ['staff', staff, { claims: { kavoraAdmin: true } }],
  ['an administrator', { ...member, ...administrator }, { claims: administrator }],
])('every route opens its page for %s', { timeout: 240_000 }, async ([, inputs, state], { expect }) => {
  const page = await openPage({
    member: state && (await createMember(state)),
    path: '/account?ionic:animated=false',
  });
  await page.locator(state ? 'kv-account-page' : 'kv-login-page').waitFor();
  const isPortalBuilt = await page.evaluate(() => Boolean(customElements.get('kv-portal')));
  const errors: Error[] = [];
  page.on('pageerror', (error) => errors.push(error));

  for (const address of addresses) {
    const chain = open(address, inputs).components.split(' ');
    // The placeholder of a frame has no room for the pages inside.
    const isFrameBuilt = chain[0] !== 'kv-portal' || isPortalBuilt;
    const expected = chain[isFrameBuilt ? chain.length - 1 : 0];
    await page.evaluate((path) => document.querySelector('ion-router')!.push(path, 'root'), address);
    await expect
      .poll(() => page.evaluate(shownPage), { message: address, timeout: 30_000 })
      .toBe(TAB_PAGES[expected] ?? expected);
  }
  expect(errors).toEqual([]);
});
