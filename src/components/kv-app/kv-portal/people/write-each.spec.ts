/*
 * Checks `writeEach` against a pretend cloud that answers slowly and refuses chosen names. Fake
 * timers let minutes of waiting pass at once, and the tests look at what has happened at given
 * moments. One test covers a long list online, with progress, refusals and a colleague's help; the
 * other a device without a network, where the call ends early and refusals are told later.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { memberName } from '../../../../global/organizations/member-lists';
import { showAlert } from '../../../../global/ui/alert';
import { presentLoading } from '../../../../global/ui/loading';
import { writeEach } from './write-each';

vi.mock('../../../../global/toast/toast', () => ({ showToast: vi.fn() }));
// Key and values are joined with blanks, so an expected text such as "COUNT_OF_TOTAL 90 120" shows
// both.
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
        // Each answer is chained to the one before, so batches sent together are still answered in
        // turn. The refusal is thrown on a branch of that chain, which keeps one refused batch
        // from failing the later ones.
        cloud.answered = cloud.answered.then(() => after(cloud.answerMs));
        return cloud.answered.then(() => {
          if (names.some((name) => cloud.refuses.includes(name))) throw new Error('refused');
        });
      },
    };
  },
}));

interface Somebody {
  firstName: string;
  lastName: string;
}
const people = (...lastNames: string[]): Somebody[] => lastNames.map((lastName) => ({ firstName: 'Anna', lastName }));
const add = (batch: unknown, { lastName }: Somebody) => (batch as { add: (name: string) => void }).add(lastName);

// The delays use `setTimeout`, so the fake timers must be in place before a test writes anything.
beforeEach(() => {
  vi.clearAllMocks();
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockImplementation(() => {});
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it('covers a long list until the last answer, says how far it is, and names who is still to do', async () => {
  const everybody = people(...Array.from({ length: 120 }, (_, place) => `No ${place + 1}`));
  cloud.refuses = ['No 118', 'No 119', 'No 120'];
  // `done` is No 118; `open` holds No 119 and No 120.
  const [done, ...open] = everybody.slice(-3);
  const [ended, onWritten] = [vi.fn(), vi.fn()];
  // A colleague has done the first of the three.
  const stillOpen = async (refused: Somebody[]) => refused.filter((one) => one !== done);
  const writing = writeEach(everybody, add, { nameOf: memberName, stillOpen, onWritten }).finally(ended);
  // At 20 seconds an answer, three batches are through after 70 seconds. The count of 90 thus
  // means 30 people a batch, and the fourth is still out.
  await vi.advanceTimersByTimeAsync(70_000);
  expect(ended).not.toHaveBeenCalled();
  expect(presentLoading).toHaveBeenLastCalledWith({ message: 'COUNT_OF_TOTAL 90 120' });
  await vi.advanceTimersByTimeAsync(900_000);
  expect(await writing).toEqual(open);
  // The 118 include the one whom the colleague had done, and also those who merely shared a batch
  // with the refused.
  expect(onWritten).toHaveBeenCalledWith(everybody.slice(0, -2));
  expect(vi.mocked(showAlert).mock.calls).toEqual([['THERE_WAS_AN_ERROR', 'NOT_SAVED_FOR Anna No 119, Anna No 120']]);
});

it('leaves the rest to the device without a network, and names who is refused later', async () => {
  vi.stubGlobal('navigator', { onLine: false });
  Object.assign(cloud, { refuses: ['Ann', 'Bo'], answerMs: 60_000 });
  const writing = writeEach(people('Ann', 'Bo', 'Cy'), add, { nameOf: memberName });
  // No answer can have come after 4 seconds, as the first takes 60. The empty result therefore
  // means that nobody is known to be refused, not that everything has been written.
  await vi.advanceTimersByTimeAsync(4000);
  expect(await writing).toEqual([]);
  expect(showAlert).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(600_000);
  expect(vi.mocked(showAlert).mock.calls).toEqual([['THERE_WAS_AN_ERROR', 'NOT_SAVED_FOR Anna Ann, Anna Bo']]);
  // A cover that comes up now would stay.
  expect(presentLoading).not.toHaveBeenCalled();
});
