import { DocumentEdit } from '../cloud/document-edit';
import type { Failed } from '../cloud/listen-to';
import { showErrorToast } from '../toast/toast';
import { type Challenge, type ChallengeState, isTitled, type StoredChallenge } from './challenge';
import { createChallenge, editableFields, mayMove } from './challenge-documents';

/** "pending" when the device holds the write for later. Of this and of "failed" the administrator has been told. */
export type EditOutcome = 'saved' | 'pending' | 'untitled' | 'failed';

/** Whether the run can go on. */
export const isSafe = (outcome: EditOutcome): boolean => outcome === 'saved' || outcome === 'pending';

interface Follower {
  changed: (challenge: Challenge) => void;
  failed?: Failed;
}

/**
 * One run of the wizard or the editor on one challenge; hand it to every page and section of the run. It is a
 * `DocumentEdit` that begins with the first titled save, saves while somebody types, and leaves figures and state alone.
 *
 *     connectedCallback()    { this.stop = this.edit.follow((challenge) => (this.challenge = challenge)); }
 *     disconnectedCallback() { this.stop(); void this.edit.save(); }
 *     onChange(fields)       { this.edit.change(fields); this.edit.saveSoon(1000); }
 */
export class ChallengeEdit {
  private readonly edit: DocumentEdit<Challenge>;
  private shown: Challenge;
  /** As the run has found or made it. */
  private ownState: ChallengeState;
  private timer?: ReturnType<typeof setTimeout>;
  private followers = new Set<Follower>();
  private stopListening?: () => void;

  constructor(challenge: Challenge) {
    this.edit = new DocumentEdit(challenge, {
      collection: 'challenges',
      sets: ['intercomTags'],
      create: (made, options) => createChallenge(made as StoredChallenge, options),
      changed: () => this.show(),
    });
    this.shown = challenge;
    this.ownState = challenge.state;
  }

  /** The stored challenge with the unsaved changes, a new record after each. Never write into it. */
  get challenge(): Challenge {
    return this.edit.record;
  }

  /** Whether a colleague has ended the challenge since it was opened here. */
  get isOvertaken(): boolean {
    const { state } = this.challenge;
    return state !== this.ownState && (state === 'ended' || state === 'deleted');
  }

  /** Tells of every new record, also of what others store, until the returned function is called. */
  follow(changed: Follower['changed'], failed?: Failed): () => void {
    const follower = { changed, failed };
    this.followers.add(follower);
    this.listenWhileFollowed();
    return () => {
      this.followers.delete(follower);
      this.listenWhileFollowed();
    };
  }

  /**
   * Takes over what differs from the record that the fields were made from, without saving, and answers whether anything
   * does. Id, state, owner and figures are never taken.
   */
  change(fields: Partial<Challenge>, madeFrom = this.challenge): boolean {
    const given = Object.entries(editableFields(fields)).filter(([, value]) => value !== undefined);
    return this.edit.change(Object.fromEntries(given), madeFrom);
  }

  /** Saves once the changes have paused for that long. A refusal is only logged. */
  saveSoon(pauseMs: number): void {
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.write(() => {}), pauseMs);
  }

  /** Saves now, in place of a save that waits. With nothing new it writes nothing. */
  save(): Promise<EditOutcome> {
    return this.write(showErrorToast);
  }

  /** Saves, and publishes a draft with it. What has been ended meanwhile stays so. */
  async publish(): Promise<EditOutcome> {
    const { id } = this.challenge;
    if (!isTitled(this.challenge)) return 'untitled';
    if (id && !(await mayMove(id, this.ownState, 'published'))) return 'failed';
    const outcome = await this.write(showErrorToast, 'published');
    if (isSafe(outcome)) this.ownState = 'published';
    return outcome;
  }

  private async write(tell: () => unknown, state?: ChallengeState): Promise<EditOutcome> {
    clearTimeout(this.timer);
    const { edit } = this;
    const isNamed = () => isTitled(edit.record);
    if (!edit.stored && !isNamed()) return 'untitled';
    const outcome = await edit.save({
      // By the state that the run has seen: what a colleague ends in this very moment isn't brought back.
      step: () => (state && state !== this.ownState ? { state } : {}),
      // A stored challenge keeps its name until it gets another, and everything else is saved.
      isReady: ({ path }) => path[0] !== 'title' || isNamed(),
      onRefused: tell,
    });
    if (outcome === 'failed') return 'failed';
    if (!isNamed()) return 'untitled';
    return outcome === 'pending' ? 'pending' : 'saved';
  }

  private show() {
    if (this.challenge === this.shown) return;
    this.shown = this.challenge;
    for (const { changed } of [...this.followers]) changed(this.challenge);
  }

  private listenWhileFollowed() {
    if (!this.followers.size) {
      this.stopListening?.();
      this.stopListening = undefined;
      return;
    }
    const tellFailed = (error: unknown) => {
      for (const { failed } of this.followers) failed?.(error);
    };
    this.stopListening ??= this.edit.listen(
      (stored) => stored || tellFailed(new Error('Challenge not found')),
      tellFailed,
    );
  }
}
