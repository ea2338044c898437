import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { documents, refusal, resetFirestore } from '../../../../global/cloud/testing/fake-firestore';
import type { WorkoutDoc } from '../../../../global/content-administration/workout-doc';
import { showErrorToast } from '../../../../global/toast/toast';
import { confirmAction } from '../../../../global/ui/alert';
import { closeModal } from '../../../../global/ui/modals';
import { ContentEditor } from './content-editor';

vi.mock('firebase/firestore', () => import('../../../../global/cloud/testing/fake-firestore'));
vi.mock('../../../../global/cloud/firebase', () => ({ firestoreDb: {} }));
vi.mock('../../../../global/toast/toast', () => ({ showErrorToast: vi.fn(), showToast: vi.fn() }));
vi.mock('../../../../global/ui/alert', () => ({ confirmAction: vi.fn() }));
vi.mock('../../../../global/ui/ask-before-discarding', () => ({}));
vi.mock('../../../../global/ui/loading', () => ({ whileLoading: (work: () => unknown) => work() }));
vi.mock('../../../../global/ui/modals', () => ({ closeModal: vi.fn() }));
vi.mock('../../../../global/routing/go-to', () => ({ goTo: vi.fn() }));
vi.mock('./open-editor', () => ({ followSlug: vi.fn(), onAddressBack: vi.fn() }));
vi.mock('@stencil/core', () => ({ forceUpdate: () => {}, h: () => {} }));

const ROW: WorkoutDoc = Object.freeze({ id: 'legs', name: 'Legs', description: 'Old', isAlpha: true });

function opened(source: Parameters<ContentEditor<WorkoutDoc>['open']>[0]) {
  const inModal = { closest: () => ({}), addEventListener: () => {} } as unknown as HTMLElement;
  const editor = new ContentEditor<WorkoutDoc>({ el: inModal }, 'workouts', { find: async () => undefined });
  editor.open(source);
  return editor;
}

const storeRow = (row: WorkoutDoc) => documents.set('workouts/legs', structuredClone(row) as Record<string, unknown>);
const stored = (id = 'legs') => documents.get(`workouts/${id}`);

/** Writes take this long, and end so. */
const answerIn = (ms: number, error?: Error) => {
  refusal.answer = new Promise((resolve, reject) => setTimeout(() => (error ? reject(error) : resolve()), ms));
};

beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  resetFirestore();
  storeRow(ROW);
});
afterEach(() => vi.useRealTimers());

it('two people who edit different fields see and keep both, and what was not saved is dropped', async () => {
  const [first, second] = [opened({ record: ROW }), opened({ record: ROW })];
  second.set({ isAlpha: false });
  first.commit({ name: 'Leg Day' });
  await first.save();
  expect(second.doc).toMatchObject({ name: 'Leg Day', isAlpha: false });
  await second.close();
  expect(stored()).toEqual({ ...ROW, name: 'Leg Day' });
});

it.each([
  { isWanted: true, exercises: ['plank'] },
  { isWanted: false, exercises: ['squat', 'lunge'] },
])('asks once about a list that was changed meanwhile ($isWanted), and saves everything else', async (row) => {
  storeRow({ ...ROW, exercises: ['squat'] });
  const editor = opened({ record: { ...ROW, exercises: ['squat'] } });
  editor.setTogether({ exercises: ['plank'], equipmentTypes: ['mat'] });
  // The page hasn't heard of it yet.
  storeRow({ ...ROW, exercises: ['squat', 'lunge'] });

  vi.mocked(confirmAction).mockResolvedValue(row.isWanted);
  editor.set({ description: 'New' });
  expect(await Promise.all([editor.save(), editor.save()])).toEqual([true, true]);
  expect(await editor.save()).toBe(true);
  expect(confirmAction).toHaveBeenCalledOnce();
  expect(stored()).toMatchObject({ exercises: row.exercises, description: 'New' });
  expect(stored()?.equipmentTypes).toEqual(row.isWanted ? ['mat'] : undefined);
});

it('two people who begin the same document both find their customers in it', async () => {
  const [first, second] = [1, 2].map(() => opened({ record: { id: 'arms' }, isNew: true }));
  first.commit({ customKeys: ['norvale'] });
  await first.save();
  second.commit({ customKeys: [...(second.doc?.customKeys ?? []), 'kavora'] });
  await second.save();
  expect(stored('arms')).toEqual({ id: 'arms', customKeys: ['norvale', 'kavora'] });
});

it('a new record becomes one document, with what was typed during its first write', async () => {
  const editor = opened({ record: { customKeys: ['kavora'] } });
  editor.commit({ name: 'Arms' });
  editor.commit({ name: 'Arm Day' });
  await vi.advanceTimersByTimeAsync(0);
  editor.commit({ description: 'New' });
  await vi.advanceTimersByTimeAsync(0);
  const made = { id: 'new-1', name: 'Arm Day', customKeys: ['kavora'], description: 'New' };
  expect([editor.doc, documents.size]).toMatchObject([made, 2]);
  expect(stored('new-1')).toEqual(made);
});

it('a change that no save has asked for is dropped, also while a save waits for its turn', async () => {
  const editor = opened({ record: ROW });
  answerIn(100);
  editor.commit({ name: 'Leg Day' });
  editor.commit({ description: 'New' });
  editor.set({ isAlpha: false });
  await editor.close();
  await vi.advanceTimersByTimeAsync(500);
  expect(stored()).toEqual({ ...ROW, name: 'Leg Day', description: 'New' });
});

it.for([ROW, { name: 'New' }])('stays open after a refusal, and stores the changes of %j next time', async (record) => {
  const editor = opened({ record });
  refusal.error = new Error('refused');
  editor.set({ description: 'Typed' });
  await editor.saveAndClose();
  expect(showErrorToast).toHaveBeenCalledOnce();
  expect(closeModal).not.toHaveBeenCalled();

  refusal.error = undefined;
  editor.set({ isAlpha: true });
  await editor.saveAndClose();
  expect(stored(editor.id)).toMatchObject({ ...record, description: 'Typed', isAlpha: true });
  expect(closeModal).toHaveBeenCalledOnce();
});

it('a late refusal makes the change unsaved again', async () => {
  const editor = opened({ record: ROW });
  answerIn(15_000, new Error('refused'));
  editor.commit({ isAlpha: false });
  await vi.advanceTimersByTimeAsync(15_000);
  expect([editor.doc?.isAlpha, editor.stored?.isAlpha]).toEqual([false, true]);
  refusal.answer = undefined;
  await editor.save();
  expect(stored()).toMatchObject({ isAlpha: false });
});

it('an address that names no document begins an empty one', async () => {
  const editor = opened({ slug: 'gone' });
  await vi.advanceTimersByTimeAsync(0);
  expect([editor.doc, documents.size]).toEqual([{}, 1]);
  editor.commit({ name: 'Arms' });
  await editor.save();
  expect(stored('new-1')).toEqual({ id: 'new-1', name: 'Arms' });
});

it('closes only when the document is gone, and never brings it back', async () => {
  const editor = opened({ record: ROW });
  refusal.error = new Error('refused');
  await editor.deleteAndClose();
  expect(closeModal).not.toHaveBeenCalled();

  refusal.error = undefined;
  await editor.deleteAndClose();
  editor.commit({ name: 'Left the field while closing' });
  await editor.save();
  expect([documents.size, vi.mocked(closeModal).mock.calls.length]).toEqual([0, 1]);
});
