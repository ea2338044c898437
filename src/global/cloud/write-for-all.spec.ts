import type { Firestore } from 'firebase/firestore';
import { expect, it, vi } from 'vitest';
import { writeForAll } from './write-for-all';

/** A batch is refused as a whole when it holds somebody who has left. */
const cloud = vi.hoisted(() => ({ left: [] as number[], written: [] as number[] }));
vi.mock('firebase/firestore', () => ({
  writeBatch: () => {
    const batch: number[] = [];
    return {
      add: (person: number) => batch.push(person),
      commit: async () => {
        if (batch.length > 500 || batch.some((person) => cloud.left.includes(person))) throw new Error('refused');
        cloud.written.push(...batch);
      },
    };
  },
}));
vi.mock('./settle-write', () => ({ heard: (request: Promise<unknown>) => request }));

it('writes for everybody but those whose own write is refused, and names them', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const people = Array.from({ length: 600 }, (_, place) => place);
  cloud.left = [0, 321, 599];
  const write = (batch: unknown, person: number) => (batch as { add: (person: number) => void }).add(person);
  let count = 0;
  const refused = await writeForAll({} as Firestore, people, write, (some) => (count += some));
  expect(refused).toEqual(cloud.left);
  expect(count).toBe(597);
  expect(cloud.written.sort((a, b) => a - b)).toEqual(people.filter((person) => !cloud.left.includes(person)));
});
