/*
 * Exercises an edit of one challenge from the first change to publishing, against an in-memory
 * Firestore that others can write to as well. Changes gather in the edit until a save, a delayed
 * save or a publish writes them, and the cases look at both sides: what was sent as field updates,
 * and what the stored document and the edit's own record hold afterwards. Time is faked, so delays
 * pass only when a case advances them.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { documents, refusal, resetFirestore } from '../cloud/testing/fake-firestore';
import { showErrorToast } from '../toast/toast';
import type { Challenge } from './challenge';
import { ChallengeEdit } from './challenge-edit';
import { getChallengeDefaults } from './new-challenge';

/** What was written into stored documents, by the paths of its fields. */
const { writes } = vi.hoisted(() => ({ writes: [] as object[] }));

vi.mock('firebase/firestore', async () => {
  const fake = await import('../cloud/testing/fake-firestore');
  // Wraps the fake's batch so that its updates are recorded and still carried out. Field paths and
  // values alternate in the arguments: a path of title and de followed by Mai is recorded as
  // 'title.de': 'Mai'.
  const writeBatch = () => {
    const batch = fake.writeBatch();
    const update: typeof batch.update = (document, ...values) => {
      const pairs = values.flatMap((value, at) =>
        at % 2 ? [] : [[(value as { keys: string[] }).keys.join('.'), values[at + 1]]],
      );
      writes.push(Object.fromEntries(pairs));
      batch.update(document, ...values);
    };
    return { ...batch, update };
  };
  return { ...fake, writeBatch };
});
vi.mock('../cloud/firebase', () => ({ firestoreDb: {}, firebaseAuth: { currentUser: { uid: 'olivia' } } }));
vi.mock('../toast/toast');

const DRAFT: Challenge = {
  id: 'may',
  state: 'draft',
  title: { en: 'May' },
  totalMinutes: 10,
  challengeStartDate: '2030-05-01',
  challengeEndDate: '2030-05-31',
};

function editOfStoredDraft() {
  documents.set('challenges/may', { ...DRAFT });
  return new ChallengeEdit(DRAFT);
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
  resetFirestore();
  // Emptied in place, as the mock holds on to this very array.
  writes.length = 0;
});
afterEach(() => vi.useRealTimers());

it('writes nothing without a name, and then one document however quickly it is saved', async () => {
  const edit = new ChallengeEdit(getChallengeDefaults({ id: 'org' }));
  edit.change({ title: { en: ' ' } });
  // A name of blanks counts as none. The array is evaluated in order, so the size is read after
  // the attempt to publish.
  expect([await edit.publish(), documents.size, edit.challenge.state]).toEqual(['untitled', 0, 'draft']);

  edit.change({ title: { en: 'May' } });
  const first = edit.save();
  // Lets the first save get under way, so that the next change comes in the middle of it.
  await Promise.resolve();
  edit.change({ minutesGoal: 500 });
  await Promise.all([first, edit.save(), edit.save()]);
  expect([...documents.values()]).toMatchObject([{ id: edit.challenge.id, orgId: 'org', minutesGoal: 500 }]);
});

it('writes the changes of a burst together, and never the figures or the state of a stale record', async () => {
  const edit = editOfStoredDraft();
  for (const record of [
    { minutesGoal: 1 },
    { ...DRAFT, state: 'ended' as const, totalMinutes: 3, showInvite: false },
  ]) {
    edit.change(record);
    edit.saveSoon(1000);
    // The second call comes at 900 ms and starts the wait anew: it ends at 1900, 100 after the
    // loop, and one write holds both changes. Without that, minutesGoal would go alone at 1000.
    await vi.advanceTimersByTimeAsync(900);
  }
  await vi.advanceTimersByTimeAsync(100);
  expect(writes).toEqual([{ minutesGoal: 1, showInvite: false }]);
});

it('takes of a whole record what was edited in it, and leaves what has changed since it was handed out', () => {
  const edit = editOfStoredDraft();
  edit.change({ showInvite: false, title: { en: 'May', de: 'Mai' } });
  // Compared with the DRAFT it was taken from, the record changes only minutesGoal and the English
  // title, so showInvite and the German title stay.
  edit.change({ ...DRAFT, minutesGoal: 500, title: { en: 'Merry May' } }, DRAFT);
  expect(edit.challenge).toMatchObject({ showInvite: false, minutesGoal: 500, title: { en: 'Merry May', de: 'Mai' } });
});

it('publishes once with what still waited, and never a text that a colleague may be writing', async () => {
  const edit = editOfStoredDraft();
  edit.change({ title: { ...DRAFT.title, de: 'Mai' } });
  edit.saveSoon(1000);
  expect(await edit.publish()).toBe('saved');
  await edit.save();
  // Runs out the delay set before publishing: a second write would show up in the list.
  await vi.runAllTimersAsync();
  expect(writes).toEqual([{ state: 'published', 'title.de': 'Mai' }]);
});

it('publishes a challenge without an end as it is', async () => {
  const endless = { ...DRAFT, challengeEndDate: null };
  documents.set('challenges/may', endless);
  await new ChallengeEdit(endless).publish();
  expect(documents.get('challenges/may')).toEqual({ ...endless, state: 'published' });
});

it('keeps what was refused for the next save, but not the publishing', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const edit = editOfStoredDraft();
  edit.change({ minutesGoal: 500 });
  // From here the fake refuses writes until the error is taken away.
  refusal.error = new Error('refused');
  expect([await edit.publish(), edit.challenge.state]).toEqual(['failed', 'draft']);
  expect(showErrorToast).toHaveBeenCalledOnce();

  refusal.error = undefined;
  await edit.save();
  expect(documents.get('challenges/may')).toMatchObject({ state: 'draft', minutesGoal: 500 });
});

it('shows what others store under what is not saved yet', async () => {
  const edit = editOfStoredDraft();
  const stop = edit.follow(() => {});
  edit.change({ minutesGoal: 500 });
  const other = new ChallengeEdit(DRAFT);
  other.change({ minutesGoal: 1, showInvite: false });
  await other.publish();
  // Both have changed minutesGoal: the unsaved 500 covers the stored 1, while the rest comes from
  // the colleague.
  expect(edit.challenge).toMatchObject({ state: 'published', showInvite: false, minutesGoal: 500 });
  stop();
});

it('saves the rest of a stored challenge whose name was cleared, and leaves the stored name alone', async () => {
  const edit = editOfStoredDraft();
  edit.change({ title: { en: '' }, minutesGoal: 500 });
  // Answers untitled although minutesGoal is stored: the answer tells of the name.
  expect([await edit.save(), await edit.publish(), edit.challenge.title]).toEqual(['untitled', 'untitled', { en: '' }]);
  expect(documents.get('challenges/may')).toEqual({ ...DRAFT, minutesGoal: 500 });

  edit.change({ title: { en: 'June' } });
  expect(await edit.save()).toBe('saved');
  expect(documents.get('challenges/may')?.title).toEqual({ en: 'June' });
});

it.each([
  ['draft', 'deleted'],
  ['draft', 'ended'],
  ['published', 'ended'],
] as const)('leaves a challenge that was a %s as a colleague has made it: %s', async (state, now) => {
  const edit = new ChallengeEdit({ ...DRAFT, state });
  documents.set('challenges/may', { ...DRAFT, state: now });
  edit.change({ minutesGoal: 500 });
  expect(await edit.publish()).toBe('failed');
  expect(showErrorToast).toHaveBeenCalledOnce();
  // Not even minutesGoal is written once the states disagree.
  expect(documents.get('challenges/may')).toEqual({ ...DRAFT, state: now });
});

it('opens an ended challenge again for whoever has opened it as one', async () => {
  documents.set('challenges/may', { ...DRAFT, state: 'ended' });
  expect(await new ChallengeEdit({ ...DRAFT, state: 'ended' }).publish()).toBe('saved');
  expect(documents.get('challenges/may')?.state).toBe('published');
});

it('says of a write that waits that it does', async () => {
  const other = editOfStoredDraft();
  // A promise that never settles stands for a write without an answer; awaiting the publish before
  // time has moved on would hang the case.
  refusal.answer = new Promise(() => {});
  const publishing = other.publish();
  await vi.advanceTimersByTimeAsync(10_000);
  expect(await publishing).toBe('pending');
});
