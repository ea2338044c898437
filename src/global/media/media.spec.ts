import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { showErrorToast } from '../toast/toast';
import { getCurrentUid } from '../user-doc/user-doc-writes';
import { markCollectionWorkoutCompleted } from '../workout-logs/collection-completions';
import { saveWorkoutLog } from '../workout-logs/workout-log-store';
import { keepMediaLog } from './media-logs';
import { PlayedTime } from './played-time';

vi.mock('../toast/toast', () => ({ showErrorToast: vi.fn() }));
vi.mock('../translations/translate', () => ({ translate: (key: string) => key }));
vi.mock('../user-doc/user-doc-writes', () => ({ getCurrentUid: vi.fn() }));
vi.mock('../workout-logs/collection-completions', () => ({ markCollectionWorkoutCompleted: vi.fn() }));
vi.mock('../workout-logs/workout-log-store', () => ({ saveWorkoutLog: vi.fn() }));

beforeEach(() => {
  vi.resetAllMocks();
  vi.useFakeTimers();
});
afterEach(() => vi.useRealTimers());

describe('played time', () => {
  it('counts while the player plays, however often that says so', () => {
    const played = new PlayedTime();
    vi.advanceTimersByTime(5000);
    for (const [isPlaying, milliseconds] of [
      [true, 1500],
      [true, 1500],
      [false, 300_000],
      [true, 2000],
    ] as const) {
      played.setPlaying(isPlaying);
      vi.advanceTimersByTime(milliseconds);
    }
    expect(played.seconds).toBe(5);
  });

  it.each([true, false])('ends once, and for good (started: %s)', (hasStarted) => {
    const played = new PlayedTime();
    played.setPlaying(hasStarted);
    expect([played.end(), played.end()]).toEqual([true, false]);
    played.setPlaying(true);
    expect(vi.getTimerCount()).toBe(0);
  });
});

describe('the log of a class or a meditation', () => {
  const log = { slug: 'body-scan', collectionSlug: 'calm', minutesCompleted: 2 };

  it.each([
    ['under a minute', 'robin', 0.5],
    ['of a visitor', undefined, 2],
  ])('is not kept %s, which is no failure', async (_, uid, minutesCompleted) => {
    vi.mocked(getCurrentUid).mockReturnValue(uid);
    await keepMediaLog({ ...log, minutesCompleted });
    expect(saveWorkoutLog).not.toHaveBeenCalled();
    expect(showErrorToast).not.toHaveBeenCalled();
  });

  it.each([
    ['accepted', []],
    ['refused', [['LOG_NOT_SAVED']]],
  ])('tells the member only of a refusal, and outlasts a failed tick (%s)', async (answer, toasts) => {
    vi.mocked(getCurrentUid).mockReturnValue('robin');
    vi.mocked(markCollectionWorkoutCompleted).mockRejectedValue(new Error('refused'));
    vi.mocked(saveWorkoutLog).mockImplementation(async (saved, _, onSaved) => {
      saved.id = 'new-log';
      if (answer === 'accepted') onSaved?.();
      return saved;
    });
    await keepMediaLog({ ...log });
    expect(markCollectionWorkoutCompleted).toHaveBeenCalledExactlyOnceWith('calm', 'body-scan', 'new-log', 2);
    expect(vi.mocked(showErrorToast).mock.calls).toEqual(toasts);
  });
});
