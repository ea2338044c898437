import type { Caller } from '../caller';
import type { Cloud } from '../cloud';
import type { CloudRequest, CloudResponse } from '../server/http';

/** A function that the application calls by name, with the signed-in member's token. */
export type CallableFunction = (data: Record<string, unknown>, caller: Caller, cloud: Cloud) => Promise<unknown>;

/** A function with an address of its own, open to everybody. */
export type HttpFunction = (request: CloudRequest, cloud: Cloud) => Promise<CloudResponse>;

/** Codes of refusals with the web status of each, as the client library expects them. */
export const REFUSALS = {
  'invalid-argument': 400,
  unauthenticated: 401,
  'permission-denied': 403,
  'not-found': 404,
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
