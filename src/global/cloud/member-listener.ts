import type { Unsubscribe } from 'firebase/firestore';
import { getCurrentUid } from '../user-doc/user-doc-writes';

/**
 * Runs a live listener at most once, and remembers whose it is: starting it for another member ends the former one's.
 * Returns the switch: true starts the listener unless it runs, false stops it.
 */
export function createMemberListener() {
  let running: { uid?: string; stop: Unsubscribe } | undefined;

  return (on: boolean, start?: () => Unsubscribe | undefined): Unsubscribe | undefined => {
    const uid = getCurrentUid();
    if (running && (!on || running.uid !== uid)) {
      running.stop();
      running = undefined;
    }
    if (on && !running) {
      const stop = start?.();
      if (stop) running = { uid, stop };
    }
    return running?.stop;
  };
}
