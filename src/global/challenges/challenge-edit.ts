import { ChangeQueue } from '../cloud/change-queue';
import { newDocId } from '../cloud/firestore-documents';
import type { Failed } from '../cloud/listen-to';
import type { WriteOutcome } from '../cloud/settle-write';
import { showErrorToast } from '../toast/toast';
import { deepEqual } from '../utils/records';
import { type Challenge, type ChallengeState, isTitled } from './challenge';
import { createChallenge, editableFields, moveChallenge, updateChallenge } from './challenge-documents';
import { defaultDates } from './planned-days';
import { listenChallenge } from './read-challenge';

/** "pending" when the device holds the write for later. Of this and of "failed" the administrator has been told. */
export type EditOutcome = 'saved' | 'pending' | 'untitled' | 'failed';

/** Whether the run can go on. */
export const isSafe = (outcome: EditOutcome): boolean => outcome === 'saved' || outcome === 'pending';

interface Follower {
  changed: (challenge: Challenge) => void;
  failed?: Failed;
}

/**
 * One run of the wizard or the editor on one challenge; hand it to every page and section of the run. The first titled
 * save makes the document and later ones write the changed fields alone, so figures, state and what others changed
 * meanwhile stay. What was refused is kept, and goes with the next save.
 *
 *     connectedCallback()    { this.stop = this.edit.follow((challenge) => (this.challenge = challenge)); }
 *     disconnectedCallback() { this.stop(); void this.edit.save(); }
 *     onChange(fields)       { this.edit.change(fields); this.edit.saveSoon(1000); }
 */
export class ChallengeEdit {
  /** The stored challenge with the unsaved changes. Every change makes it a new record. */
  challenge: Challenge;

  /** The same, out of the reach of fields that write into the record they were given. */
  private known: Challenge;
  private queue = new ChangeQueue<Challenge>();
  /** Every attempt to make the document aims at the same one. */
  private reservedId?: string;
  /** As the run has found or made it. */
  private ownState: ChallengeState;
  private timer?: ReturnType<typeof setTimeout>;
  private followers = new Set<Follower>();
  private stopListening?: () => void;

  constructor(challenge: Challenge) {
    this.known = structuredClone(challenge);
    this.challenge = structuredClone(challenge);
    this.ownState = challenge.state;
  }

  /** Whether a colleague has ended the challenge since it was opened here. */
  get isOvertaken(): boolean {
    return this.known.state !== this.ownState && !['draft', 'published'].includes(this.known.state);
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
   * Takes over the fields that differ, without saving, and answers whether there were any. A whole record will do, as
   * long as it was made from the current one. Id, state, owner and figures are never taken.
   */
  change(fields: Partial<Challenge>): boolean {
    const differing = Object.entries(editableFields(fields)).filter(
      ([field, value]) => value !== undefined && !deepEqual(value, this.known[field as keyof Challenge]),
    );
    if (!differing.length) return false;
    const changes = structuredClone(Object.fromEntries(differing));
    this.queue.add(changes);
    this.show({ ...this.known, ...changes });
    return true;
  }

  /** Saves once the changes have paused for that long. A refusal is only logged. */
  saveSoon(pauseMs = 0): void {
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.saveInTurn({}, () => {}), pauseMs);
  }

  /** Saves now, in place of a save that waits. With nothing new it writes nothing. */
  save(): Promise<EditOutcome> {
    return this.saveInTurn({}, showErrorToast);
  }

  /** Saves, and publishes a draft with it. What has been ended meanwhile stays so. Without an end, nobody would be invited. */
  publish(): Promise<EditOutcome> {
    this.change(defaultDates(this.known) ?? {});
    return this.saveInTurn({ state: 'published' }, showErrorToast);
  }

  private saveInTurn(step: Partial<Challenge>, tell: () => unknown): Promise<EditOutcome> {
    clearTimeout(this.timer);
    return this.queue.inTurn(() => this.write(step, tell));
  }

  private async write(step: Partial<Challenge>, tell: () => unknown): Promise<EditOutcome> {
    const { id: storedId, state, title } = this.known;
    const isNamed = isTitled(this.known);
    if (!isNamed && (!storedId || step.state)) return 'untitled';
    const { changes, putBack } = this.queue.take();
    if (!isNamed) {
      // A stored challenge keeps its name until it gets another, and everything else is saved.
      delete changes.title;
      this.queue.add({ title });
    }
    if (storedId && !Object.keys({ ...changes, ...step }).length) return isNamed ? 'saved' : 'untitled';

    // Offline the refusal may come long after the save has answered.
    const onRefused = () => {
      putBack();
      this.show({ ...this.known, ...this.queue.unsaved, id: storedId, ...(step.state && { state }) });
      tell();
    };

    this.reservedId ??= storedId ?? newDocId('challenges');
    const id = this.reservedId;
    let outcome: WriteOutcome | 'overtaken';
    if (storedId && step.state) {
      const move = { from: this.ownState, to: step.state, fields: () => changes };
      outcome = await moveChallenge(storedId, move, { onRefused });
      if (outcome === 'overtaken') putBack();
    } else if (storedId) outcome = await updateChallenge({ ...changes, id: storedId }, { onRefused });
    else if (id) outcome = await createChallenge({ ...this.known, ...step, id }, { onRefused });
    if (!id || !outcome || outcome === 'failed' || outcome === 'overtaken') return 'failed';
    if (step.state) this.ownState = step.state;

    this.show({ ...this.known, ...step, id });
    if (!isNamed) return 'untitled';
    return outcome === 'written' ? 'saved' : 'pending';
  }

  private show(challenge: Challenge) {
    if (deepEqual(challenge, this.known)) return;
    this.known = challenge;
    this.challenge = structuredClone(challenge);
    this.listenWhileFollowed();
    for (const { changed } of [...this.followers]) changed(this.challenge);
  }

  private listenWhileFollowed() {
    const { id } = this.known;
    if (!id || !this.followers.size) {
      this.stopListening?.();
      this.stopListening = undefined;
      return;
    }
    this.stopListening ??= listenChallenge(id, (stored, error) => {
      if (stored) this.show({ ...stored, ...this.queue.unsaved });
      else for (const { failed } of this.followers) failed?.(error);
    });
  }
}
