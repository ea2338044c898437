import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { showAlert } from '../../../../global/ui/alert';
import { presentLoading } from '../../../../global/ui/loading';
import { writeEach } from './write-each';

vi.mock('../../../../global/toast/toast', () => ({ showToast: vi.fn() }));
vi.mock('../../../../global/translations/translate', () => ({
  translate: (key: string, values: object) => [key, ...Object.values(values ?? {})].join(' '),
}));
vi.mock('../../../../global/ui/alert', () => ({ showAlert: vi.fn() }));
vi.mock('../../../../global/ui/loading', () => ({
  whileLoading: (work: () => unknown) => work(),
  presentLoading: vi.fn(),
}));

const after = (milliseconds: number) => new Promise<void>((resolve) => setTimeout(resolve, milliseconds));

/** The cloud answers one batch after another, and refuses each that holds one of these. */
const cloud = vi.hoisted(() => ({ refuses: [] as string[], answerMs: 20_000, answered: Promise.resolve() }));
vi.mock('../../../../global/organizations/org-documents', () => ({ database: vi.fn() }));
vi.mock('firebase/firestore', () => ({
  writeBatch: () => {
    const names: string[] = [];
    return {
      add: (name: string) => names.push(name),
      commit: () => {
        cloud.answered = cloud.answered.then(() => after(cloud.answerMs));
        return cloud.answered.then(() => {
          if (names.some((name) => cloud.refuses.includes(name))) throw new Error('refused');
        });
      },
    };
  },
}));

const add = (batch: unknown, name: string) => (batch as { add: (name: string) => void }).add(name);

beforeEach(() => {
  vi.clearAllMocks();
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockImplementation(() => {});
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it('covers a long list until the last answer, says how far it is, and names who was refused', async () => {
  const people = Array.from({ length: 120 }, (_, place) => `Person ${place + 1}`);
  cloud.refuses = ['Person 119', 'Person 120'];
  const ended = vi.fn();
  const writing = writeEach(people, add, String).finally(ended);
  await vi.advanceTimersByTimeAsync(70_000);
  expect(ended).not.toHaveBeenCalled();
  expect(presentLoading).toHaveBeenLastCalledWith({ message: 'COUNT_OF_TOTAL 90 120' });
  await vi.advanceTimersByTimeAsync(900_000);
  expect(await writing).toEqual(cloud.refuses);
  expect(vi.mocked(showAlert).mock.calls).toEqual([['THERE_WAS_AN_ERROR', 'NOT_SAVED_FOR Person 119, Person 120']]);
});

it('leaves the rest to the device without a network, and names who is refused later', async () => {
  vi.stubGlobal('navigator', { onLine: false });
  Object.assign(cloud, { refuses: ['Ann', 'Bo'], answerMs: 60_000 });
  const writing = writeEach(['Ann', 'Bo', 'Cy'], add, String);
  await vi.advanceTimersByTimeAsync(4000);
  expect(await writing).toEqual([]);
  expect(showAlert).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(600_000);
  expect(vi.mocked(showAlert).mock.calls).toEqual([['THERE_WAS_AN_ERROR', 'NOT_SAVED_FOR Ann, Bo']]);
  // A cover that comes up now would stay.
  expect(presentLoading).not.toHaveBeenCalled();
});
