/*
 * Checks how the edit of a document gets on with other people's edits, slow writes and refusals.
 * The edits run against a fake store that the tests also fill and read directly, as another device
 * would change it. Time is faked, so a delayed write lasts until a test moves the clock on.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { confirmAction } from '../ui/alert';
import { DocumentEdit } from './document-edit';
import { documents, refusal, resetFirestore } from './testing/fake-firestore';

vi.mock('firebase/firestore', () => import('./testing/fake-firestore'));
vi.mock('./firebase', () => ({ firestoreDb: {} }));
vi.mock('../toast/toast', () => ({ showErrorToast: vi.fn(), showToast: vi.fn() }));
vi.mock('../ui/alert', () => ({ confirmAction: vi.fn() }));
vi.mock('../ui/loading', () => ({ whileUncovered: (ask: () => unknown) => ask() }));

interface Plan {
  id?: string;
  name?: string;
  days?: string[];
  length?: number;
  tags?: string[];
  isOpen?: boolean;
}

/**
 * Frozen because the tests share it: writing into it would throw in a module.
 */
const PLAN: Plan = Object.freeze({ id: 'legs', name: 'Legs', isOpen: true });

function opened(record: Plan) {
  const edit = new DocumentEdit(record, { collection: 'plans', sets: ['tags'] });
  edit.listen();
  return edit;
}

const store = (plan: Plan) => documents.set('plans/legs', structuredClone(plan) as Record<string, unknown>);
const stored = (id = 'legs') => documents.get(`plans/${id}`);

/** Writes take this long, and end so. */
const answerIn = (ms: number, error?: Error) => {
  // The time runs from this call on, and the one promise answers whichever writes wait for it.
  refusal.answer = new Promise((resolve, reject) => setTimeout(() => (error ? reject(error) : resolve()), ms));
};

beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  resetFirestore();
  store(PLAN);
});
afterEach(() => vi.useRealTimers());

it('two people who edit different fields see and keep both', async () => {
  const [first, second] = [opened(PLAN), opened(PLAN)];
  second.change({ isOpen: false });
  first.change({ name: 'Leg Day' });
  await first.save();
  expect(second.record).toMatchObject({ name: 'Leg Day', isOpen: false });
  expect(stored()).toEqual({ ...PLAN, name: 'Leg Day' });
});

it.each([
  { isWanted: true, days: ['plank'] },
  { isWanted: false, days: ['squat', 'lunge'] },
])('asks once about a list that was changed meanwhile ($isWanted), and saves everything else', async (row) => {
  store({ ...PLAN, days: ['squat'] });
  // Nobody listens here, so only the transaction of the save can find out about `lunge`.
  const edit = new DocumentEdit<Plan>({ ...PLAN, days: ['squat'] }, { collection: 'plans' });
  edit.changeTogether({ days: ['plank'], length: 1 });
  // This device hasn't heard of it yet.
  store({ ...PLAN, days: ['squat', 'lunge'] });

  vi.mocked(confirmAction).mockResolvedValue(row.isWanted);
  edit.change({ name: 'New' });
  // Both saves are asked for before either writes, so the first carries everything and the second
  // finds nothing left.
  expect(await Promise.all([edit.save(), edit.save()])).toEqual(['written', undefined]);
  expect(await edit.save()).toBeUndefined();
  expect(confirmAction).toHaveBeenCalledOnce();
  expect(stored()).toMatchObject({ days: row.days, name: 'New' });
  // `length` was changed together with `days`, so it is dropped with it, though nobody else has
  // touched it.
  expect(stored()?.length).toEqual(row.isWanted ? 1 : undefined);
});

it('two people who begin the same document both find their entries in it', async () => {
  // With nothing but an id both count as new. The second hears of the document by listening, so
  // its save adds to the set and doesn't create the document again.
  const [first, second] = [opened({ id: 'arms' }), opened({ id: 'arms' })];
  first.change({ tags: ['short'] });
  await first.save();
  second.change({ tags: [...(second.record.tags ?? []), 'hard'] });
  await second.save();
  expect(stored('arms')).toEqual({ id: 'arms', tags: ['short', 'hard'] });
});

it('a new record becomes one document, with what was changed during its first write', async () => {
  const edit = opened({ tags: ['short'] });
  for (const fields of [{ name: 'Arms' }, { name: 'Arm Day' }, { length: 3 }]) {
    edit.change(fields);
    void edit.save();
    // After the first pass no time runs, so the second change comes while the first save still
    // waits for its turn.
    if (fields.name !== 'Arms') await vi.advanceTimersByTimeAsync(0);
  }
  const made = { id: 'new-1', name: 'Arm Day', tags: ['short'], length: 3 };
  expect([edit.record, documents.size]).toEqual([made, 2]);
  expect(stored('new-1')).toEqual(made);
});

it('stores nothing that no save has asked for, also while a save waits for its turn', async () => {
  const edit = opened(PLAN);
  answerIn(100);
  edit.change({ name: 'Leg Day' });
  void edit.save();
  edit.change({ length: 3 });
  void edit.save();
  edit.change({ isOpen: false });
  await vi.advanceTimersByTimeAsync(500);
  expect(stored()).toEqual({ ...PLAN, name: 'Leg Day', length: 3 });
});

it('a late refusal makes the change unsaved again', async () => {
  const edit = opened(PLAN);
  answerIn(15_000, new Error('refused'));
  edit.change({ isOpen: false });
  // Not awaited: only the test moves the faked clock on, so awaiting here would never end.
  void edit.save();
  await vi.advanceTimersByTimeAsync(15_000);
  expect([edit.record.isOpen, edit.stored?.isOpen]).toEqual([false, true]);
  // Lets the next write through. That save has no new change and carries the refused one.
  refusal.answer = undefined;
  await edit.save();
  expect(stored()).toMatchObject({ isOpen: false });
});
