import type { Unsubscribe } from 'firebase/firestore';
import { getCurrentUid } from './current-uid';
import { type Failed, logFailure, UnknownOffline } from './listen-to';

/**
 * Runs a listener that feeds a store at most once, and remembers whose it is. Returns the switch: true starts the
 * listener unless it runs, false stops it. One that told `failed` of its end doesn't run. Starting it for another member
 * ends the former one's and calls `forget`, since what it delivered would stand until the new one answers.
 */
export function createMemberListener() {
  let owner: string | undefined;
  let stop: Unsubscribe | undefined;
  let isDead = false;

  const failed: Failed = (error) => {
    logFailure(error);
    isDead ||= !(error instanceof UnknownOffline);
  };

  return (
    on: boolean,
    start?: (failed: Failed) => Unsubscribe | undefined,
    forget?: () => void,
  ): Unsubscribe | undefined => {
    const uid = getCurrentUid();
    const isAnotherMember = owner !== undefined && owner !== uid;
    if (!on || isAnotherMember || isDead) {
      stop?.();
      stop = undefined;
    }
    if (on && !stop) {
      if (isAnotherMember) forget?.();
      owner = uid;
      isDead = false;
      stop = start?.(failed);
    }
    return stop;
  };
}
