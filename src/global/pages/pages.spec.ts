/*
 * Runs FormDraft and PageReads without a page component. The form cases hold back the answers of
 * their saves and look at what still counts as a change. The read cases sign members in through a
 * small Redux store that appStore is given, and decide themselves when an answer, a failure or a
 * lost network comes. Firestore is replaced by a fake that can be set offline.
 */
import { collection, type Firestore } from 'firebase/firestore';
import { createStore } from 'redux';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { appStore } from '../../stores/app-store';
import { readFromCloud } from '../cloud/read';
import type { WriteOutcome } from '../cloud/settle-write';
import { resetFirestore, setOffline } from '../cloud/testing/fake-firestore';
import { FormDraft } from './form-draft';
import { PageReads } from './page-reads';

vi.mock('firebase/firestore', () => import('../cloud/testing/fake-firestore'));

describe('a form that the store fills', () => {
  it('belongs to the member once it is filled', () => {
    const draw = vi.fn();
    const form = new FormDraft<{ firstName: string; goals: string[] }>(draw);
    // Dropped, because there are no fields yet to merge it into.
    form.change({ firstName: 'typed too early' });
    expect(form.fields).toBeUndefined();

    form.fillOnce({ firstName: 'Ada', goals: ['walk'] });
    form.change({ firstName: 'Ada L.' });
    // The form is filled already, so the stored "run" does not reach it.
    form.fillOnce({ firstName: 'Ada', goals: ['walk', 'run'] });
    expect(form.fields).toEqual({ firstName: 'Ada L.', goals: ['walk'] });
    expect(form.changes()).toEqual({ firstName: 'Ada L.' });
    // One draw for the first fill and one for the accepted change; the two ignored calls return
    // before they draw.
    expect(draw).toHaveBeenCalledTimes(2);
  });

  it('still has to save what was typed during a save, and what was refused, however many saves ran', async () => {
    const form = new FormDraft<{ name: string; goals: string[] }>(vi.fn());
    form.fillOnce({ name: '', goals: ['walk'] });
    const answers: ((outcome: 'written' | 'failed') => void)[] = [];
    // Each save stays open until the test calls its entry in `answers`, so saves can overlap.
    const write = vi.fn((_changes: object, _before: object) => new Promise<WriteOutcome>((end) => answers.push(end)));
    const save = (goals: string[]) => {
      form.change({ goals });
      return form.save(write);
    };
    // The second save starts before the first is answered. It is compared with ['walk', 'run'],
    // which the first already counts as stored.
    const saves = [save(['walk', 'run']), save(['walk', 'run', 'swim'])];
    form.change({ name: 'Ada' });
    expect(form.changes()).toEqual({ name: 'Ada' });
    // Both refusals put the goals back to ['walk'], the value from before the first save, and not
    // to the ['walk', 'run'] that the second one started from. So the goals are a change again.
    for (const refuse of answers) refuse('failed');
    await Promise.all(saves);

    const last = form.save(write);
    // Index 2 is the third call of `write`, which `save` makes before it first waits.
    answers[2]('written');
    await last;
    expect(write.mock.lastCall).toEqual([
      { name: 'Ada', goals: ['walk', 'run', 'swim'] },
      { name: '', goals: ['walk'] },
    ]);
    expect(form.changes()).toEqual({});
  });
});

describe('the reads of a page', () => {
  const signIn = (uid: string | null) => store.dispatch({ type: 'member', uid });
  const store = createStore(
    (state: { auth: { user: { uid: string | null } } } | undefined, action: { type: string }) => {
      if (action.type !== 'member') return state ?? { auth: { user: { uid: null } } };
      // A new state object each time, even for the same uid: the second "ada" below shows that
      // only a changed uid begins the reads anew.
      return { auth: { user: { uid: (action as unknown as { uid: string | null }).uid } } };
    },
  );

  beforeEach(() => {
    // The store is shared by the cases, so each begins signed out.
    signIn(null);
    appStore.setStore(store as never);
  });

  it('begin when the member is known, anew for another one, and end with the page', () => {
    const stopped = vi.fn();
    const begun = vi.fn();
    const reads = new PageReads();
    reads.forMember((uid) => {
      begun(uid);
      reads.live('logs', () => stopped, vi.fn());
    });
    expect(begun).not.toHaveBeenCalled();

    signIn('ada');
    signIn('ada');
    signIn('ben');
    expect(begun.mock.calls).toEqual([['ada'], ['ben']]);
    // Ada's listener ends when Ben takes over; Ben's still runs until the page ends.
    expect(stopped).toHaveBeenCalledTimes(1);

    reads.end();
    // After the end nobody watches the member any more, so this sign-in begins nothing.
    signIn('ada');
    expect(stopped).toHaveBeenCalledTimes(2);
    expect(begun).toHaveBeenCalledTimes(2);
  });

  it('keep the newest answer only, and nothing after the page has left', async () => {
    const answers: string[] = [];
    const keep = (answer: string) => void answers.push(answer);
    const reads = new PageReads();
    let answerSlowly = (_: string) => {};
    // `once` asks before it first waits, so `answerSlowly` is the real resolver by the next line.
    const slow = reads.once('workout', () => new Promise<string>((resolve) => (answerSlowly = resolve)), keep);
    await reads.once('workout', async () => 'new', keep);
    // The second read has taken the name "workout" by now, so this answer is no longer current and
    // is dropped.
    answerSlowly('old');
    await slow;

    let report = (_: string) => {};
    reads.live<string>(
      'favorites',
      (callback) => {
        report = callback;
        return undefined;
      },
      keep,
    );
    report('live');
    reads.end();
    report('too late');
    expect(answers).toEqual(['new', 'live']);
  });

  it('know which of them failed, and try only those again', async () => {
    // A failure other than UnknownOffline is written to the console, which would clutter the test
    // output.
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const reads = new PageReads();
    const answered = vi.fn();
    const ask = vi.fn().mockRejectedValueOnce('asked in vain').mockResolvedValue('logs');
    await reads.once('logs', ask, answered);
    const listen = vi.fn();
    reads.live('favorites', listen, vi.fn());
    // "favorites" has neither answered nor failed, and a read that is still waiting does not count
    // as failed.
    expect([reads.hasFailed(), reads.hasFailed('logs'), reads.hasFailed('favorites')]).toEqual([true, true, false]);

    reads.retry();
    // Beginning anew clears the failure at once, before the second answer is there.
    expect(reads.hasFailed()).toBe(false);
    await vi.waitFor(() => expect(answered).toHaveBeenCalledExactlyOnceWith('logs'));
    expect(listen).toHaveBeenCalledOnce();

    // A listener that was only offline recovers by itself.
    const [report, fail] = listen.mock.calls[0];
    // A plain string is no UnknownOffline, so no wait for the network begins; the next report
    // alone clears the failure.
    fail('offline');
    expect(reads.hasFailed()).toBe(true);
    report([]);
    expect(reads.hasFailed()).toBe(false);
  });

  it('ask again by themselves when the cloud answers, unless the page has left', async () => {
    resetFirestore();
    setOffline(true);
    const answered = vi.fn();
    const ask = vi.fn(() => readFromCloud(collection({} as Firestore, 'logs')));
    const [reads, left] = [new PageReads(), new PageReads()];
    await Promise.all([reads.once('logs', ask, answered), left.once('logs', ask, vi.fn())]);
    expect(reads.hasFailed()).toBe(true);

    // Ending the page also ends its wait for the network.
    left.end();
    setOffline(false);
    await vi.waitFor(() => expect(answered).toHaveBeenCalledExactlyOnceWith([]));
    expect(reads.hasFailed()).toBe(false);
    // Each page asked once while offline, and only the one that stayed asked again: 2 + 1.
    expect(ask).toHaveBeenCalledTimes(3);
  });
});
