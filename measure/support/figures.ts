import { cpus } from 'node:os';
import { expect, it } from 'vitest';
import { sleep } from '../../src/global/utils/sleep';

/** Something that was measured, of which less is better. */
export interface Figure {
  name: string;
  value: number;
  unit: 'ms' | 'kB' | 'MB' | 'times';
  /** The most that it may be. Without one the figure is only printed. */
  limit?: number;
  /** What it shall come down to. */
  goal?: number;
}

declare module 'vitest' {
  interface TaskMeta {
    figures?: Figure[];
  }
}

/** The share of their time in which this machine's processors had work, during the next second. */
async function workload(): Promise<number> {
  const timesSoFar = () => cpus().map(({ times }) => ({ ...times, all: Object.values(times).reduce((a, b) => a + b) }));
  const before = timesSoFar();
  await sleep(1000);
  const idle = timesSoFar().map((now, index) => (now.idle - before[index].idle) / (now.all - before[index].all));
  return 1 - idle.reduce((a, b) => a + b) / idle.length;
}

/** The cloud goes on counting what was written, and tells open pages of it, which would slow what is measured. */
export async function machineAtRest(): Promise<void> {
  for (let seconds = 0; seconds < 15 && (await workload()) > 0.02; seconds++);
}

/** Takes figures for the table of `npm run measure`, and fails where one is above its limit. */
export function measure(title: string, takeFigures: () => Figure[] | Promise<Figure[]>): void {
  it(title, async ({ task }) => {
    await machineAtRest();
    task.meta.figures = await takeFigures();
    for (const { name, value, limit = Infinity } of task.meta.figures) {
      expect.soft(value, name).toBeLessThanOrEqual(limit);
    }
  });
}

export const median = (values: number[]): number => values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)];

/** What so many runs gave, one after the other. */
export async function repeat<Result>(times: number, run: () => Result | Promise<Result>): Promise<Result[]> {
  const results: Result[] = [];
  while (results.length < times) results.push(await run());
  return results;
}

/** The median milliseconds of some work in Node. Processor time: the clock would count whatever else runs too. */
export async function processorTime(work: () => unknown): Promise<number> {
  const times = await repeat(11, async () => {
    const start = process.cpuUsage();
    await work();
    const { user, system } = process.cpuUsage(start);
    return (user + system) / 1000;
  });
  return median(times);
}
