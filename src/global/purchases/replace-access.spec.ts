/*
 * Checks which warnings whatItReplaces gives for the access a member has and the access about to
 * come. Each row holds just the fields that matter, and the test fills in the rest from the
 * default user document.
 */
import { expect, it, vi } from 'vitest';
import { DEFAULT_USER_DOC, type StoredUserDoc } from '../user-doc/user-doc';
import type { SubscriptionStatus } from './account-status';
import { type NewAccess, whatItReplaces } from './replace-access';

// Returning the key lets the rows name the expected sentences without their wording or parameters.
vi.mock('../translations/translate', () => ({ translate: (key: string) => key }));
// These modules can be empty because mayReplaceAccess alone uses them, and it is not called here.
vi.mock('../ui/alert', () => ({}));
vi.mock('../ui/while-staying', () => ({}));
vi.mock('../../stores/member', () => ({}));

/**
 * Not paying is the default, so an active status by itself does not lead to ATTENTION_PAYING.
 */
const access = (source: string, subscription_status: SubscriptionStatus = 'active', is_paying_customer = false) => ({
  currentAccountStatus: { source, subscription_status, is_paying_customer },
});
const lifetime = access('before-paid-only', 'forever');
const paid = access('stripe', 'active', true);
const ofAcme = { ...access('organization'), account: { orgId: 'acme' } };
/**
 * The source is an organisation but there is no orgId, so another code brings the general warning
 * and not ATTENTION_DESC.
 */
const byCode = { ...access('organization'), entitlements: { allowPremium: { code: 'MOVE' } } };

// The employer's warnings need a code or another orgId; a mere purchase falls through to
// ATTENTION_ACCESS. In the last row the source is the same and access still runs, so nothing
// counts as replaced.
it.each<[string, StoredUserDoc, NewAccess, string[]]>([
  ['nothing', {}, { code: 'MOVE' }, []],
  ['what has ended', access('stripe', 'expired'), { source: 'apple' }, []],
  ['a lifetime, by a code', lifetime, { code: 'MOVE' }, ['ATTENTION_ACCESS']],
  ['a lifetime, by a promo', lifetime, { source: 'stripe' }, ['ATTENTION_ACCESS']],
  ['an employer’s access, by a purchase', ofAcme, { source: 'apple' }, ['ATTENTION_ACCESS']],
  ['an employer’s access, by another employer', ofAcme, { orgId: 'mills' }, ['INVITE_LEAVES_ORG']],
  ['an employer’s access, by the same', ofAcme, { orgId: 'acme' }, []],
  ['an employer’s access, by a code', ofAcme, { code: 'MOVE' }, ['ATTENTION_DESC']],
  ['a code, by the same', byCode, { code: ' move' }, []],
  ['a code, by another', byCode, { code: 'RUN' }, ['ATTENTION_ACCESS']],
  ['a subscription, by an insurer', paid, { source: 'zorvan' }, ['ATTENTION_PAYING']],
  ['a cancelled subscription, by a promo', access('stripe', 'expiring', true), { source: 'stripe' }, []],
])('replacing %s', (_what, { account, currentAccountStatus, entitlements = {} }, by, texts) => {
  // The defaults are spread first, so that the row's fields win.
  const member = {
    account: { ...DEFAULT_USER_DOC.account, ...account },
    currentAccountStatus: { ...DEFAULT_USER_DOC.currentAccountStatus, ...currentAccountStatus },
    entitlements,
  };
  expect(whatItReplaces(member, by)).toEqual(texts);
});
