import { showErrorToast } from '../toast/toast';

/**
 * "written": the cloud has it. "pending": the device sends it when it is online again. "failed": the cloud or a full
 * storage refused it. Nothing: there was nothing to write.
 */
export type WriteOutcome = 'written' | 'pending' | 'failed' | undefined;

export interface WriteOptions {
  /** Takes the place of the error toast. It also runs for a refusal that comes after "pending". */
  onRefused?: () => unknown;
}

/** For a write that the member didn't ask for: its refusal is only logged. */
export const QUIETLY: WriteOptions = { onRefused: () => {} };

/** Long enough for a slow connection, short enough for somebody who waits. */
const PATIENCE_MS = 4000;

/**
 * Says how a write to the cloud ended, and never rejects. Offline no answer comes, so after a while the write is left
 * to the local cache and the screen goes on. The member is told of a refusal, however late: a form only has to stay
 * open on "failed". A write that could not begin, for want of a member, has failed too.
 */
export function settleWrite(
  write: Promise<unknown> | undefined,
  { onRefused = () => showErrorToast() }: WriteOptions = {},
): Promise<NonNullable<WriteOutcome>> {
  return new Promise((resolve) => {
    const timer = setTimeout(() => resolve('pending'), PATIENCE_MS);
    (write ?? Promise.reject(new Error('nobody is signed in'))).then(
      () => {
        clearTimeout(timer);
        resolve('written');
      },
      (error) => {
        clearTimeout(timer);
        console.error('not saved', error);
        resolve('failed');
        onRefused();
      },
    );
  });
}
