/*
 * Runs writeForAll against a small in-memory cloud that takes a batch whole or refuses it whole.
 * The mocked batches and the tests share one record of who has left, who was written and how many
 * commits were asked for. Since heard hands the request through, a refusal reaches the halving
 * directly.
 */
import type { Firestore } from 'firebase/firestore';
import { beforeEach, expect, it, vi } from 'vitest';
import { writeForAll } from './write-for-all';

/** A batch is refused as a whole when it holds somebody who has left. */
const cloud = vi.hoisted(() => ({ left: [] as number[], written: [] as number[], asked: 0 }));
vi.mock('firebase/firestore', () => ({
  writeBatch: () => {
    const batch: number[] = [];
    return {
      add: (person: number) => batch.push(person),
      commit: async () => {
        // Counted before the check, so refused commits are included.
        cloud.asked++;
        if (batch.length > 500 || batch.some((person) => cloud.left.includes(person))) throw new Error('refused');
        cloud.written.push(...batch);
      },
    };
  },
}));
vi.mock('./settle-write', () => ({ heard: (request: Promise<unknown>) => request }));

const write = (batch: unknown, person: number) => (batch as { add: (person: number) => void }).add(person);

// The list of those who have left stays as it was, so each test must set its own.
beforeEach(() => void Object.assign(cloud, { written: [], asked: 0 }));

it('writes for everybody but those whose own write is refused, and names them', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  // With onWritten a batch holds at most 50, so 600 are halved to 300, 150, 75 and then 38 or 37
  // before the first commit. Further halving isolates the three, which leaves 597.
  const people = Array.from({ length: 600 }, (_, place) => place);
  cloud.left = [0, 321, 599];
  let count = 0;
  const refused = await writeForAll({} as Firestore, people, write, { onWritten: (some) => (count += some) });
  expect(refused).toEqual(cloud.left);
  expect(count).toBe(597);
  // The halves run side by side, so the order of writing isn't fixed and is sorted away.
  expect(cloud.written.sort((a, b) => a - b)).toEqual(people.filter((person) => !cloud.left.includes(person)));
});

it('leaves those alone whom a colleague has just seen to, without a refusal for each', async () => {
  cloud.left = [0, 1, 2, 3, 4, 5, 6];
  const stillOpen = async (people: number[]) => people.filter((person) => person > 6);
  // The batch of nine is refused once, and the two still open go through in a second commit.
  // Halving alone would take 15 commits, seven of them refusals of a single person.
  expect(await writeForAll({} as Firestore, [...cloud.left, 7, 8], write, { stillOpen })).toEqual([]);
  expect(cloud).toMatchObject({ written: [7, 8], asked: 2 });
});
