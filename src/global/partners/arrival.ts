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

export function stepAfterArrival({ code, state, error, sentState, isSignedIn, isReturning }: Arrival) {
  if (code && state) return state === sentState ? 'exchange' : 'refuse';
  // Partners begin sign-ins too: those carry no state. Anybody's link could, so it never replaces who is signed in. The
  // partner then says to us who is there: once, or one that keeps our state to itself would be asked for ever.
  if (code && isSignedIn) return sentState ? 'wait' : 'start';
  if (code) return 'exchange';
  // Whoever cancelled at the partner, or just came back, would be sent there for ever.
  return isReturning && !error && !sentState ? 'start' : 'wait';
}
