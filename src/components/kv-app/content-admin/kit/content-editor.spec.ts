import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { ContentDocBase } from '../../../../global/content-administration/content-doc';
import { showErrorToast } from '../../../../global/toast/toast';
import { confirmAction } from '../../../../global/ui/alert';
import { closeModal } from '../../../../global/ui/modals';
import { ContentEditor } from './content-editor';

const cloud = vi.hoisted(() => ({
  documents: new Map<string, object>(),
  /** Every write waits for this, and is refused when it rejects. */
  answer: (): Promise<void> => Promise.resolve(),
  ids: 0,
}));

vi.mock('../../../../global/content-administration/content-docs', () => {
  const merge = async (id: string, fields: object) => {
    await cloud.answer();
    cloud.documents.set(id, { ...cloud.documents.get(id), ...fields });
  };
  return {
    saveFirestoreDoc: (_: string, record: { id: string }) => merge(record.id, record),
    updateFirestoreDoc: (_: string, id: string, fields: object) => merge(id, fields),
    deleteFirestoreDoc: (_: string, { id }: { id: string }) => cloud.answer().then(() => cloud.documents.delete(id)),
    getContentDocBySlug: async () => undefined,
    getFirestoreDoc: async (_: string, id: string) => ({ ...cloud.documents.get(id), id }),
  };
});
vi.mock('../../../../global/cloud/firestore-documents', () => ({ newDocId: () => `new-${++cloud.ids}` }));
vi.mock('../../../../global/toast/toast', () => ({ showErrorToast: vi.fn() }));
vi.mock('../../../../global/ui/alert', () => ({ confirmAction: vi.fn() }));
vi.mock('../../../../global/ui/modals', () => ({ closeModal: vi.fn() }));
vi.mock('../../../../global/routing/go-to', () => ({ goTo: vi.fn() }));
vi.mock('./open-editor', () => ({ followSlug: vi.fn() }));
vi.mock('@stencil/core', () => ({ forceUpdate: () => {} }));

const ROW = Object.freeze({ id: 'legs', name: 'Legs', description: 'Old', isAlpha: true });
const accept = () => Promise.resolve();
const refuse = () => Promise.reject(new Error('refused'));

function opened(source: Parameters<ContentEditor<ContentDocBase>['open']>[0]) {
  const inModal = { closest: () => ({}) } as unknown as HTMLElement;
  const editor = new ContentEditor<ContentDocBase>({ el: inModal }, 'workouts');
  editor.open(source);
  return editor;
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  Object.assign(cloud, { documents: new Map([['legs', ROW]]), answer: accept, ids: 0 });
});
afterEach(() => vi.useRealTimers());

it('two people who edit different fields keep both, and what was not saved is dropped', async () => {
  const [first, second] = [opened({ record: ROW }), opened({ record: ROW })];
  first.commit({ name: 'Leg Day' });
  await first.save();
  second.commit({ ...ROW, description: 'New' });
  await second.save();
  second.set({ isAlpha: false });
  await second.close();
  expect(cloud.documents.get('legs')).toEqual({ ...ROW, name: 'Leg Day', description: 'New' });
  expect(second.stored?.isAlpha).toBe(true);
});

it('a list that a colleague has changed meanwhile is replaced only by somebody who wants that', async () => {
  const row = { ...ROW, customKeys: ['kavora', 'norvale'] };
  cloud.documents.set('legs', row);
  const [first, second] = [opened({ record: row }), opened({ record: row })];
  first.set({ customKeys: ['kavora'] });
  expect(await first.save()).toBe(true);
  first.set({ customKeys: ['kavora', 'other'] });
  expect(await first.save()).toBe(true);
  expect(confirmAction).not.toHaveBeenCalled();

  second.set({ customKeys: ['norvale'] });
  vi.mocked(confirmAction).mockResolvedValueOnce(false).mockResolvedValueOnce(true);
  expect(await second.save()).toBe(false);
  expect(cloud.documents.get('legs')).toMatchObject({ customKeys: ['kavora', 'other'] });
  expect(await second.save()).toBe(true);
  expect(cloud.documents.get('legs')).toMatchObject({ customKeys: ['norvale'] });
});

it('a new record becomes one document, with what was typed during its first write', async () => {
  const editor = opened({ record: { customKeys: ['kavora'] } });
  cloud.answer = () => new Promise((resolve) => setTimeout(resolve, 100));
  editor.commit({ name: 'Arms' });
  await vi.advanceTimersByTimeAsync(50);
  editor.commit({ name: 'Arm Day' });
  await vi.advanceTimersByTimeAsync(500);
  const made = { id: 'new-1', name: 'Arm Day', customKeys: ['kavora'] };
  expect([editor.doc, [...cloud.documents.values()]]).toEqual([made, [ROW, made]]);
});

it('a new record whose first write is refused keeps all that was typed meanwhile', async () => {
  const editor = opened({ record: {} });
  cloud.answer = () => new Promise((_, reject) => setTimeout(() => reject(new Error('refused')), 100));
  editor.commit({ name: 'Arms' });
  await vi.advanceTimersByTimeAsync(50);
  cloud.answer = accept;
  editor.commit({ description: 'New' });
  editor.commit({ isAlpha: true });
  await vi.advanceTimersByTimeAsync(500);
  expect(cloud.documents.get('new-1')).toEqual({ id: 'new-1', name: 'Arms', description: 'New', isAlpha: true });
});

it('a change that no save has asked for is dropped, also while a save waits for its turn', async () => {
  const editor = opened({ record: ROW });
  cloud.answer = () => new Promise((resolve) => setTimeout(resolve, 100));
  editor.commit({ name: 'Leg Day' });
  editor.commit({ description: 'New' });
  editor.set({ isAlpha: false });
  await editor.close();
  await vi.advanceTimersByTimeAsync(500);
  expect(cloud.documents.get('legs')).toEqual({ ...ROW, name: 'Leg Day', description: 'New' });
});

it.for([ROW, { name: 'New' }])('stays open after a refusal, and stores the changes of %j next time', async (record) => {
  const editor = opened({ record });
  cloud.answer = refuse;
  editor.set({ description: 'Typed' });
  await editor.saveAndClose();
  expect(showErrorToast).toHaveBeenCalledOnce();
  expect(closeModal).not.toHaveBeenCalled();

  cloud.answer = accept;
  await editor.saveAndClose();
  expect(cloud.documents.get(editor.doc!.id!)).toMatchObject({ ...record, description: 'Typed' });
  expect(closeModal).toHaveBeenCalledOnce();
});

it('a late refusal makes the change unsaved again', async () => {
  const editor = opened({ record: ROW });
  cloud.answer = () => new Promise((_, reject) => setTimeout(reject, 10_000));
  editor.commit({ isAlpha: false });
  await vi.advanceTimersByTimeAsync(10_000);
  expect([editor.doc?.isAlpha, editor.stored?.isAlpha]).toEqual([false, true]);
  cloud.answer = accept;
  await editor.save();
  expect(cloud.documents.get('legs')).toMatchObject({ isAlpha: false });
});

it('an address that names no document stores nothing', async () => {
  const editor = opened({ slug: 'gone' });
  await vi.advanceTimersByTimeAsync(0);
  editor.set({ name: 'Duplicate' });
  expect([editor.isMissing, await editor.save(), cloud.documents.size]).toEqual([true, false, 1]);
});

it('closes only when the document is gone, and never brings it back', async () => {
  const editor = opened({ record: ROW });
  cloud.answer = refuse;
  await editor.deleteAndClose();
  expect(closeModal).not.toHaveBeenCalled();

  cloud.answer = accept;
  await editor.deleteAndClose();
  editor.commit({ name: 'Left the field while closing' });
  await editor.save();
  expect([cloud.documents.size, vi.mocked(closeModal).mock.calls.length]).toEqual([0, 1]);
});
