import { showErrorToast, showToast } from '../toast/toast';
import { translate } from '../translations/translate';
import { isOffline } from './is-offline';

/**
 * "written": the cloud has it. "pending": the device sends it when it is online again. "failed": the cloud or a full
 * storage refused it. Nothing: there was nothing to write.
 */
export type WriteOutcome = 'written' | 'pending' | 'failed' | undefined;

export interface WriteOptions {
  /** Takes the place of the error toast. It also runs for a refusal that comes after "pending". */
  onRefused?: () => unknown;
  /** Takes the place of the sentence that the change will be sent once there is a connection. */
  onPending?: () => unknown;
  /** The cloud has it, be it long after "pending". */
  onWritten?: () => unknown;
  /** How long a network that is there may be silent. More than usual where the member sees how far a long list is. */
  patienceMs?: number;
}

/** For a write that the member didn't ask for: its refusal is only logged. */
export const QUIETLY: WriteOptions = { onRefused: () => {}, onPending: () => {} };

/** Without a network no answer will come; the device still has a moment to refuse what it can't hold. */
const PATIENCE_OFFLINE_MS = 4000;

/** A connection may be slow, or claimed by a browser that has none. */
const PATIENCE_ONLINE_MS = 10_000;

const SENTENCE_MS = 5000;

/** The writes without an answer. Each begins its patience anew when another one gets its answer. */
const unanswered = new Set<() => void>();

/**
 * Says how a write to the cloud ended, and never rejects. As long as the cloud answers, be it other writes, it is waited
 * for. When no answer comes, the write is left to the device, which sends it later, and the screen goes on. The member is
 * told of that, and of a refusal, however late: a form only has to stay open on "failed", and whoever says that something
 * is done says so on "written" alone. A write that could not begin, for want of a member, has failed too.
 */
export function settleWrite(
  write: Promise<unknown> | undefined,
  {
    onRefused = () => showErrorToast(),
    onPending = tellPending,
    onWritten,
    patienceMs = PATIENCE_ONLINE_MS,
  }: WriteOptions = {},
): Promise<NonNullable<WriteOutcome>> {
  return new Promise((resolve) => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const beginPatience = () => {
      clearTimeout(timer);
      timer = setTimeout(giveUp, isOffline() ? PATIENCE_OFFLINE_MS : patienceMs);
    };
    const giveUp = () => {
      unanswered.delete(beginPatience);
      resolve('pending');
      onPending();
    };
    const end = (outcome: 'written' | 'failed') => {
      clearTimeout(timer);
      unanswered.delete(beginPatience);
      renewPatience();
      resolve(outcome);
    };
    unanswered.add(beginPatience);
    beginPatience();
    (write ?? Promise.reject(new Error('nobody is signed in'))).then(
      () => {
        end('written');
        onWritten?.();
      },
      (error) => {
        console.error('not saved', error);
        end('failed');
        onRefused();
      },
    );
  });
}

/** For one of the many requests behind a write: its answer shows that the cloud is there, and the write is waited for. */
export async function heard<Answer>(request: Promise<Answer>): Promise<Answer> {
  try {
    return await request;
  } finally {
    renewPatience();
  }
}

function renewPatience() {
  for (const beginAnew of unanswered) beginAnew();
}

// Nobody waits on for a network that has just gone.
globalThis.addEventListener?.('offline', renewPatience);

let sentence: ReturnType<typeof setTimeout> | undefined;

/** Many writes become pending together, and one sentence speaks for them all. */
function tellPending() {
  if (sentence) return;
  sentence = setTimeout(() => (sentence = undefined), SENTENCE_MS);
  void showToast({ message: translate('CHANGES_PENDING'), color: 'dark', duration: SENTENCE_MS });
}
