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
  now: number;
}

/** A partner that keeps our states to itself sends its member back at once, and would do so for ever. */
const MOST_BOUNCES = 3;

/** Whoever went back from the partner and came anew takes longer, and is asked again. */
const BOUNCE_MS = 5000;

/** In a row, up to now. */
function countBounces(sentState: string, now: number): number {
  const [count, sentAt] = sentState.split('-').map(Number);
  return now - sentAt < BOUNCE_MS ? count : 0;
}

/** The state of a new sign-in. It says when that began, and how many before it bounced back. */
export const stateAfter = (sentState: string, now: number) =>
  `${countBounces(sentState, now) + 1}-${now}-${crypto.randomUUID()}`;

export function stepAfterArrival({ code, state, error, sentState, isSignedIn, isReturning, now }: Arrival) {
  if (code && state) return state === sentState ? 'exchange' : 'refuse';
  // Partners begin sign-ins too: those carry no state. Anybody's link could, so it never replaces who is signed in. The
  // partner then says to us who is there.
  if (code && isSignedIn) return countBounces(sentState, now) < MOST_BOUNCES ? 'start' : 'wait';
  if (code) return 'exchange';
  // Whoever cancelled at the partner, or just came back, would be sent there for ever.
  return isReturning && !error && !sentState ? 'start' : 'wait';
}
