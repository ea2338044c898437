import { type Caller, identifyCaller } from '../caller';
import type { Cloud } from '../cloud';
import { type CloudRequest, type CloudResponse, json } from '../server/http';

/** Answers at an address of its own and below it, to everybody: with data, or with a page that stands in for a service. */
export type CloudFunction = (request: CloudRequest, cloud: Cloud) => Promise<CloudResponse>;

type Call<Who> = (data: Record<string, unknown>, caller: Who, cloud: Cloud) => Promise<unknown>;

/** Codes of refusals with the web status of each, as the client library expects them. */
export const REFUSALS = {
  'invalid-argument': 400,
  'failed-precondition': 400,
  unauthenticated: 401,
  'permission-denied': 403,
  'not-found': 404,
  'already-exists': 409,
} as const;

/** A refusal that the caller gets to read. */
export class Refusal extends Error {
  constructor(
    readonly code: keyof typeof REFUSALS,
    message: string,
  ) {
    super(message);
  }
}

/** A function that the application calls by name, signed in or not: a visitor comes as null. */
export const openCallable =
  (call: Call<Caller | null>): CloudFunction =>
  async (request, cloud) => {
    const caller = await identifyCaller(cloud.auth, request.headers.authorization?.replace(/^Bearer /i, ''));
    const body = JSON.parse((await request.readBody()).toString('utf8'));
    return json({ result: (await call(body?.data ?? {}, caller, cloud)) ?? null });
  };

/** A function that the application calls by name, for members only. */
export const callable = (call: Call<Caller>): CloudFunction =>
  openCallable(async (data, caller, cloud) => {
    if (!caller) throw new Refusal('unauthenticated', 'Sign in first.');
    return call(data, caller, cloud);
  });
