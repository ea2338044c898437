/** What is known when a partner's page opens. Texts are empty where there is none. */
export interface Arrival {
  /** From the address, as the partner sent them. */
  code: string;
  state: string;
  error: string;
  /** The state of a sign-in that this tab began and has not heard of since. */
  sentState: string;
  /** Somebody is signed in. */
  isSignedIn: boolean;
  /** The member came by this partner the last time, and is signed out now. */
  isReturning: boolean;
}

/** Whoever goes back from the partner and comes anew is asked again, but a partner that keeps our states to itself not for ever. */
const MOST_UNHEARD = 3;

/** Of the sign-ins that this tab began in a row. */
const countUnheard = (sentState: string) => Number.parseInt(sentState, 10) || 0;

/** The state of a new sign-in, which counts those before it that were never heard of again. */
export const stateAfter = (sentState: string) => `${countUnheard(sentState) + 1}-${crypto.randomUUID()}`;

export function stepAfterArrival({ code, state, error, sentState, isSignedIn, isReturning }: Arrival) {
  if (code && state) return state === sentState ? 'exchange' : 'refuse';
  // Partners begin sign-ins too: those carry no state. Anybody's link could, so it never replaces who is signed in. The
  // partner then says to us who is there.
  if (code && isSignedIn) return countUnheard(sentState) < MOST_UNHEARD ? 'start' : 'wait';
  if (code) return 'exchange';
  // Whoever cancelled at the partner, or just came back, would be sent there for ever.
  return isReturning && !error && !sentState ? 'start' : 'wait';
}
