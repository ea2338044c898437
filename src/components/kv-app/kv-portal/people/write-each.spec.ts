import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { settleWrite } from '../../../../global/cloud/settle-write';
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
const people = Array.from({ length: 50 }, (_, place) => `Person ${place + 1}`);

/** The cloud answers one write after another, and refuses the last two. */
const writeSlowly = (name: string, options: object) => {
  const place = people.indexOf(name) + 1;
  const write = after(place * 1000).then(() => (place > 48 ? Promise.reject(new Error('refused')) : undefined));
  return settleWrite(write, options);
};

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
  const ended = vi.fn();
  const writing = writeEach(people, writeSlowly, String).finally(ended);
  await vi.advanceTimersByTimeAsync(12_000);
  expect(ended).not.toHaveBeenCalled();
  expect(presentLoading).toHaveBeenLastCalledWith({ message: 'COUNT_OF_TOTAL 12 50' });
  await vi.advanceTimersByTimeAsync(38_000);
  expect(await writing).toEqual(['Person 49', 'Person 50']);
  expect(vi.mocked(showAlert).mock.calls).toEqual([['THERE_WAS_AN_ERROR', 'NOT_SAVED_FOR Person 49, Person 50']]);
});

it('leaves the rest to the device without a network, and names who is refused later', async () => {
  vi.stubGlobal('navigator', { onLine: false });
  const refusedLater = (name: string, options: object) =>
    settleWrite(
      after(60_000).then(() => Promise.reject(new Error(name))),
      options,
    );
  const writing = writeEach(['Ann', 'Bo'], refusedLater, String);
  await vi.advanceTimersByTimeAsync(4000);
  expect(await writing).toEqual([]);
  expect(showAlert).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(58_000);
  expect(vi.mocked(showAlert).mock.calls).toEqual([['THERE_WAS_AN_ERROR', 'NOT_SAVED_FOR Ann, Bo']]);
});
