import type { Unsubscribe } from 'firebase/firestore';
import { getCurrentUid } from '../user-doc/user-doc-writes';

/**
 * Runs a live listener at most once, and remembers whose it is. Returns the switch: true starts the listener unless it
 * runs, false stops it. Starting it for another member ends the former one's and calls `forget`, since what it
 * delivered would stand until the new one answers.
 */
export function createMemberListener() {
  let owner: string | undefined;
  let stop: Unsubscribe | undefined;

  return (on: boolean, start?: () => Unsubscribe | undefined, forget?: () => void): Unsubscribe | undefined => {
    const uid = getCurrentUid();
    const isAnotherMember = owner !== undefined && owner !== uid;
    if (!on || isAnotherMember) {
      stop?.();
      stop = undefined;
    }
    if (on && !stop) {
      if (isAnotherMember) forget?.();
      owner = uid;
      stop = start?.();
    }
    return stop;
  };
}
