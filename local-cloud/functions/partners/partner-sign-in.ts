/*
 * Plays both sides of a partner's sign-in. The page handler shows a form and, when it is posted,
 * stores the typed address in partnerCodes and redirects back with the new document's id as the
 * code. The exchange callables read that document again, compare it with their own partner and the
 * request, redeem it and answer a custom token. The stored document is all that the two halves
 * share, so the form has to be posted before an exchange can succeed.
 */
import { createHash } from 'node:crypto';
import { deployment } from '../../../src/global/deployment/deployment';
import { type Grant, grantAccess } from '../../access/grant-access';
import { ensureAccount, type Redeemable, redeemOnce } from '../../access/redeem';
import { pageUrl, ports } from '../../addresses';
import { readById } from '../../read-by-id';
import type { CloudResponse } from '../../server/http';
import { type CloudFunction, openCallable, Refusal } from '../cloud-function';
import { PERSONIFY_ACCESS, VIRGIN_PULSE_ACCESS } from './provider-access';

const CLEVER_ACCESS: Grant = { source: 'clever', display_source: 'Clever' };

/** The partners, by the path to which each sends its members back. */
const PARTNERS = new Map([
  ['/auth/personify', PERSONIFY_ACCESS],
  ['/auth/vp', VIRGIN_PULSE_ACCESS],
  ['/clever', CLEVER_ACCESS],
]);

const ORIGINS = [pageUrl, `http://${deployment.emulators.persistentCacheHost}:${ports.page}`];

/** A sign-in at a partner that waits to be exchanged: partnerCodes/{code}. */
interface PartnerCode extends Redeemable {
  source: string;
  redirectUri: string;
  email: string;
}

/** Stands in for the partners' sign-in pages, and takes anybody's word for who they are. */
export const partnerSignIn: CloudFunction = async ({ method, query, readBody }, { firestore }) => {
  const redirectUri = query.get('redirect_uri') ?? '';
  // The address must equal an origin plus a partner's path exactly, so an added slash or query
  // finds nothing; the empty list then leaves the partner undefined.
  const [, partner] = [...PARTNERS].find(([path]) => ORIGINS.some((origin) => origin + path === redirectUri)) ?? [];
  if (!partner) throw new Refusal('invalid-argument', 'No partner sends its members to this address.');
  if (method !== 'POST') return signInPage(partner.display_source);

  const form = new URLSearchParams((await readBody()).toString('utf8'));
  const email = form.get('email')?.trim().toLowerCase();
  const back = new URL(redirectUri);
  if (form.has('continue') && email) {
    const signIn: PartnerCode = { source: partner.source, redirectUri, email };
    back.searchParams.set('code', (await firestore.collection('partnerCodes').add(signIn)).id);
  } else {
    back.searchParams.set('error', 'access_denied');
  }
  // The state goes back unchanged after success and refusal alike, so the client can match the
  // answer to its request.
  const state = query.get('state');
  if (state) back.searchParams.set('state', state);
  // After a 303 the browser fetches the address with GET and doesn't post the form again.
  return { status: 303, headers: { Location: back.href } };
};

const signInPage = (name: string): CloudResponse => ({
  headers: { 'Content-Type': 'text/html; charset=utf-8' },
  body: `<!doctype html>
<html lang="en">
<meta name="viewport" content="width=device-width, initial-scale=1">
<meta name="color-scheme" content="light dark">
<title>${name}</title>
<style>
  form { display: grid; gap: 1rem; max-width: 22rem; margin: 15vh auto; font: 1rem system-ui }
  label { display: grid; gap: 0.25rem }
  input, button { padding: 0.75rem; font: inherit }
</style>
<form method="post">
  <h1>${name}</h1>
  <p>The local cloud stands in for the partner. Any address will do.</p>
  <label>E-mail <input name="email" type="email" value="pat@partner.example" required></label>
  <button name="continue">Continue</button>
  <button name="cancel" formnovalidate>Cancel</button>
</form>`,
});

/** Takes one of this partner's codes, once, and answers a token for its member's account. */
const codeExchange = (partner: Grant) =>
  openCallable(async ({ code, redirectUri }, _caller, cloud) => {
    const signIn = await readById<PartnerCode>(cloud.firestore, 'partnerCodes', code);
    const refusal = new Refusal('permission-denied', 'The partner does not accept this code.');
    // For an unknown code the source is undefined and differs from the partner's, so the sign-in
    // is certain to exist below.
    if (signIn?.source !== partner.source || signIn.redirectUri !== redirectUri) throw refusal;
    // The same address at the same partner leads to the same account each time. For Clever the uid
    // is "clever:" and 24 hex digits, 31 characters in all.
    const uid = `${partner.source}:${createHash('sha256').update(signIn.email).digest('hex').slice(0, 24)}`;
    // Redeemed before the account and the access are made, so a code that can't be redeemed
    // changes neither.
    if (!(await redeemOnce(cloud.firestore, 'partnerCodes', code, uid))) throw refusal;
    await ensureAccount(cloud.auth, uid);
    await grantAccess(cloud, uid, { ...partner, email: signIn.email }, { source: partner.source });
    return cloud.auth.createCustomToken(uid);
  });

export const personifyAuth = codeExchange(PERSONIFY_ACCESS);
export const virginPulseAuth = codeExchange(VIRGIN_PULSE_ACCESS);
export const cleverAuth = codeExchange(CLEVER_ACCESS);
