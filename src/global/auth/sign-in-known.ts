import { isInIframe } from '../cloud/is-in-iframe';

/** Whether anybody can still turn out to be signed in. A framed page never learns it: there everybody is a visitor. */
export const isSignInKnown = ({ authLoaded }: { authLoaded: boolean }): boolean => authLoaded || isInIframe();
