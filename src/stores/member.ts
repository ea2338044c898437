import { isSignInKnown } from '../global/auth/sign-in-known';
import { getCurrentUid } from '../global/cloud/current-uid';
import type { RootState } from '../reducers/root-state';
import type { UserState } from '../reducers/user';
import { appStore } from './app-store';
import { followState } from './follow-state';

/**
 * The member as the cloud has told this run of the application; nothing until then. `state.user` alone holds what the
 * device remembers, or defaults such as no organisation and no injuries: good enough to draw, never to decide or to save.
 */
export const memberOf = (state: Pick<RootState, 'user'> | undefined): UserState | undefined =>
  state?.user.userLoaded ? state.user : undefined;

/**
 * Calls back once with the member's record: now, or when it comes, and never with somebody else's. What the member does
 * meanwhile is written at once and completed here. Returns the function that ends the wait.
 */
export function whenMemberKnown(use: (member: UserState) => unknown): () => void {
  let uid: string | undefined;
  let isSettled = false;
  let isOver = false;
  let stop = () => {};
  const look = () => {
    const state = appStore.getState();
    // A page may stand before the sign-in is known: it belongs to whom that brings, unless it brings nobody.
    if (!isSettled) uid = getCurrentUid();
    isSettled ||= !!uid || (!!state && isSignInKnown(state.auth));
    const isSame = getCurrentUid() === uid;
    const member = memberOf(state);
    if (isSame && !member) return;
    isOver = true;
    stop();
    if (isSame && member) use(member);
  };
  look();
  if (!isOver) stop = followState((state) => memberOf(state) ?? isSignInKnown(state.auth), look);
  return () => stop();
}

/** The member's record for a step that can't go without it. Nothing when it hasn't come in that time. */
export function memberWithin(patienceMs: number): Promise<UserState | undefined> {
  return new Promise((resolve) => {
    const timer = setTimeout(() => {
      stop();
      resolve(undefined);
    }, patienceMs);
    const stop = whenMemberKnown((member) => {
      clearTimeout(timer);
      resolve(member);
    });
  });
}
