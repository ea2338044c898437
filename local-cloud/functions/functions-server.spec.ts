/*
 * Sends requests through the handler to three small functions, with an auth that knows a single
 * token. Each row names the address, the token and the expected result or error status.
 */
import { expect, it } from 'vitest';
import { functionsPath } from '../addresses';
import type { Cloud } from '../cloud';
import { json } from '../server/http';
import { callable, openCallable } from './cloud-function';
import { functionsHandler } from './functions-server';

const auth = {
  verifyIdToken: async (token: string) => (token === 'anas' ? { uid: 'ana' } : Promise.reject(new Error('forged'))),
};

const handle = functionsHandler(
  {
    forMembers: callable(async (_data, { uid }) => uid),
    forAll: openCallable(async (_data, caller) => caller?.uid ?? 'visitor'),
    // Takes the request as it comes, without a caller, and is reached by "checkout/pay" too.
    checkout: async () => json({ result: 'page' }),
  },
  { auth } as unknown as Cloud,
);

// "toString" exists on every plain object, yet must count as unknown. The last row sends a bare
// null as its body, which must not fail.
it.each([
  ['forMembers', 'anas', 'ana'],
  ['forMembers', 'forged', 'UNAUTHENTICATED'],
  ['forAll', 'anas', 'ana'],
  ['forAll', undefined, 'visitor'],
  ['forAll', 'forged', 'visitor'],
  ['checkout/pay', undefined, 'page'],
  ['toString', 'anas', 'NOT_FOUND'],
  ['forAll', 'anas', 'ana', 'null'],
])('%s with the token %s answers %s', async (name, token, expected, body = '{"data":null}') => {
  const answer = await handle({
    method: 'POST',
    path: `${functionsPath}/${name}`,
    query: new URLSearchParams(),
    headers: { authorization: token && `Bearer ${token}` },
    readBody: async () => Buffer.from(body),
  });
  const { result, error } = JSON.parse(answer.body as string);
  expect(result ?? error.status).toBe(expected);
});
