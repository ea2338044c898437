/*
 * Checks how ContentEditor behaves when writes are refused, when an address finds no document, and
 * after a deletion. An in-memory Firestore stands behind the real editor, with a switchable
 * refusal, while dialogs, toasts and navigation are mocks. Each test opens an editor as if inside
 * a modal, edits, saves, and then compares the stored documents and the calls to the mocks.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { documents, refusal, resetFirestore } from '../../../../global/cloud/testing/fake-firestore';
import type { WorkoutDoc } from '../../../../global/content-administration/workout-doc';
import { showErrorToast } from '../../../../global/toast/toast';
import { closeModal } from '../../../../global/ui/modals';
import { ContentEditor } from './content-editor';
import { followSlug } from './open-editor';

// Vitest hoists these mocks above the imports, so the editor already gets the replacements when it
// loads.
vi.mock('firebase/firestore', () => import('../../../../global/cloud/testing/fake-firestore'));
vi.mock('../../../../global/cloud/firebase', () => ({ firestoreDb: {} }));
vi.mock('../../../../global/toast/toast', () => ({ showErrorToast: vi.fn(), showToast: vi.fn() }));
vi.mock('../../../../global/ui/alert', () => ({}));
vi.mock('../../../../global/ui/ask-before-discarding', () => ({ askBeforeDiscarding: vi.fn(), keepTyping: vi.fn() }));
vi.mock('../../../../global/ui/loading', () => ({}));
vi.mock('../../../../global/ui/modals', () => ({ closeModal: vi.fn() }));
vi.mock('../../../../global/routing/go-to', () => ({ goTo: vi.fn() }));
vi.mock('./open-editor', () => ({ followSlug: vi.fn(), onAddressBack: vi.fn() }));
vi.mock('@stencil/core', () => ({ forceUpdate: () => {}, h: () => {} }));

/**
 * Frozen, so an editor that wrote into the record it was given would throw instead of quietly
 * changing the list's row.
 */
const ROW: WorkoutDoc = Object.freeze({ id: 'legs', name: 'Legs', description: 'Old', isAlpha: true });

function opened(source: Parameters<ContentEditor<WorkoutDoc>['open']>[0]) {
  // closest answers with an object for whatever selector it gets, so the element passes for one
  // inside a modal and closing can be observed through closeModal.
  const inModal = { closest: () => ({}), addEventListener: () => {} } as unknown as HTMLElement;
  const editor = new ContentEditor<WorkoutDoc>({ el: inModal }, 'workouts', { find: async () => undefined });
  editor.open(source);
  return editor;
}

const stored = (id = 'legs') => documents.get(`workouts/${id}`);

beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  resetFirestore();
  // Stores a fresh copy, as the row is frozen and shared by the tests.
  documents.set('workouts/legs', { ...ROW });
});
afterEach(() => vi.useRealTimers());

// Runs once for a stored document and once for a record without an id, since a refused creation
// must be repeatable as well.
it.for([ROW, { name: 'New' }])('stays open after a refusal, and stores the changes of %j next time', async (record) => {
  const editor = opened({ record });
  refusal.error = new Error('refused');
  editor.set({ description: 'Typed' });
  await editor.saveAndClose();
  expect(showErrorToast).toHaveBeenCalledOnce();
  expect(closeModal).not.toHaveBeenCalled();

  refusal.error = undefined;
  // Sets another field on purpose: the description typed before the refusal is not entered again,
  // yet the final check expects it in the store.
  editor.set({ isAlpha: true });
  await editor.saveAndClose();
  expect(stored(editor.id)).toMatchObject({ ...record, description: 'Typed', isAlpha: true });
  expect(closeModal).toHaveBeenCalledOnce();
});

it('an address that names no document begins an empty one, and follows it', async () => {
  const editor = opened({ slug: 'gone' });
  // Lets the pending lookup settle without moving the fake clock forward.
  await vi.advanceTimersByTimeAsync(0);
  // The single document is the one from beforeEach, so opening an unknown address has written
  // nothing yet.
  expect([editor.doc, documents.size]).toEqual([{}, 1]);
  editor.commit({ name: 'Arms', slug: 'arms' });
  await editor.save();
  expect(stored('new-1')).toEqual({ id: 'new-1', name: 'Arms', slug: 'arms' });
  expect(followSlug).toHaveBeenLastCalledWith('workouts', 'gone', 'arms');
});

it('closes only when the document is gone, and never brings it back', async () => {
  const editor = opened({ record: ROW });
  refusal.error = new Error('refused');
  await editor.deleteAndClose();
  expect(closeModal).not.toHaveBeenCalled();

  refusal.error = undefined;
  await editor.deleteAndClose();
  // Imitates a field that reports its value when it loses focus during closing. The store must
  // still be empty after the save, and closeModal must have run just once, for the deletion that
  // succeeded.
  editor.commit({ name: 'Left the field while closing' });
  await editor.save();
  expect([documents.size, vi.mocked(closeModal).mock.calls.length]).toEqual([0, 1]);
});
