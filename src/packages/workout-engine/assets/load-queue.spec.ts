/*
 * Plays through the order in which a queue starts, aborts and drops loads. Each piece of work is a
 * promise that a test ends by hand, and the map of open loads shows what is under way, in the
 * order of its start. Tests change what is needed and then ask for a file or call renew, since the
 * queue doesn't notice the change by itself.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { LoadQueue, type NeededFiles, type Turn } from './load-queue';

let queue: LoadQueue;
let needed: NeededFiles;
/** What is on its way, and how it ends. */
let loads: Map<string, { turn: Turn; arrive: () => void }>;

beforeEach(() => {
  vi.useFakeTimers();
  loads = new Map();
  queue = new LoadQueue();
  // Reads the variable at each call, so a test may replace the whole object. It must be set before
  // the first load.
  queue.getNeeded = () => needed;
});

afterEach(() => vi.useRealTimers());

const load = (...urls: string[]) =>
  urls.map((url) =>
    queue.load(url, (turn) => {
      return new Promise((resolve, reject) => {
        loads.set(url, { turn, arrive: () => resolve(`copy of ${url}`) });
        // Rejects as an aborted fetch does. Otherwise the load would never leave the line, and a
        // clip would block it for good.
        turn.signal.addEventListener('abort', () => reject(turn.signal.reason));
      }).finally(() => loads.delete(url));
    }),
  );

const settle = () => vi.advanceTimersByTimeAsync(0);
const underWay = async () => {
  await settle();
  return [...loads.keys()].join(' ');
};
const arrive = (url: string) => loads.get(url)?.arrive();

it('sends what is needed first, and nothing beside a clip', async () => {
  needed = { now: ['name.mp3', 'squat.mp4'], later: ['lunge.mp3', 'lunge.mp4'] };
  load('lunge.mp4', 'lunge.mp3', 'squat.mp4', 'name.mp3');
  expect(await underWay()).toBe('name.mp3 squat.mp4');
  // The page's own pictures must not wait for a clip.
  expect([...loads.values()].map(({ turn }) => turn.priority)).toEqual(['high', 'low']);
  arrive('name.mp3');
  expect(await underWay()).toBe('squat.mp4');
  arrive('squat.mp4');
  expect(await underWay()).toBe('lunge.mp3 lunge.mp4');
});

it('gives the line to what has become more urgent', async () => {
  needed = { now: ['a.mp4'], later: ['b.mp4'] };
  load('a.mp4', 'b.mp4');
  await settle();
  needed = { now: ['c.mp3'], later: ['b.mp4', 'a.mp4'] };
  load('c.mp3');
  expect(await underWay()).toBe('c.mp3 b.mp4');
});

it('drops what nobody needs any more', async () => {
  needed = { now: ['a.mp4'], later: ['b.mp4'] };
  const [first, second] = load('a.mp4', 'b.mp4');
  await settle();
  needed = { now: ['c.mp4'], later: [] };
  load('c.mp4');
  expect(await underWay()).toBe('c.mp4');
  // The second is dropped while it waits. The first is aborted, goes back into the line and is
  // dropped there.
  expect([await first, await second]).toEqual([undefined, undefined]);
});

it('leaves the clip on the screen to the player, and copies it afterwards', async () => {
  needed = { now: ['a.mp4'], later: ['b.mp4'] };
  const [first] = load('a.mp4', 'b.mp4');
  await settle();
  needed.played = 'a.mp4';
  queue.renew();
  expect(await underWay()).toBe('');
  await vi.advanceTimersByTimeAsync(12_000);
  expect(await underWay()).toBe('b.mp4');
  arrive('b.mp4');
  expect(await underWay()).toBe('');
  // No load of b.mp4 is open any more, so the player gets no head start and a.mp4 may begin at
  // once.
  needed = { now: ['b.mp4'], later: ['a.mp4'], played: 'b.mp4' };
  queue.renew();
  await settle();
  arrive('a.mp4');
  expect(await first).toBe('copy of a.mp4');
});

it('goes on without a clip that gets no answer, but waits while it arrives', async () => {
  needed = { now: ['a.mp4'], later: ['b.mp4'] };
  load('a.mp4', 'b.mp4');
  await vi.advanceTimersByTimeAsync(7000);
  // Starts the 8 seconds of patience anew at second 7, so they end at 15 and not at 8.
  queue.noteArrival(loads.get('a.mp4')!.turn);
  await vi.advanceTimersByTimeAsync(7000);
  expect(await underWay()).toBe('a.mp4');
  await vi.advanceTimersByTimeAsync(1000);
  expect(await underWay()).toBe('a.mp4 b.mp4');
  // It may arrive after all, beside the player that fetches it by itself now.
  needed.played = 'a.mp4';
  // Aborts both: a.mp4 because it is played, b.mp4 because the player now has the line to itself.
  queue.renew();
  expect(await underWay()).not.toContain('a.mp4');
});
