/*
 * Prints the figures that the measurements left in their tasks' metadata once a run has ended.
 * Each measurement gets its title and one line per figure, sorted by title, and the machine's load
 * closes the table.
 */
import { availableParallelism, loadavg } from 'node:os';
import type { Reporter, TestModule } from 'vitest/node';
import type { Figure } from './figures';

/** Ends a run with every figure beside its limit. */
export default class FigureTable implements Reporter {
  onTestRunEnd(files: readonly TestModule[]) {
    const measurements = files.flatMap((file) => [...file.children.allTests()]);
    for (const measurement of measurements.toSorted((a, b) => a.name.localeCompare(b.name))) {
      // A measurement that failed before its figures were taken has none in its metadata.
      const lines = measurement.meta().figures?.map(lineOf) ?? ['  not measured'];
      console.log([measurement.name, ...lines].join('\n'));
    }
    console.log(`\nLoad in the last minute: ${loadavg()[0].toFixed(1)} on ${availableParallelism()} cores`);
  }
}

function lineOf({ name, value, unit, limit, goal }: Figure): string {
  // Values below 100 keep one decimal: 3.14 is printed as 3.1, and 512.4 as 512.
  const figure = `  ${name.padEnd(52)} ${value.toFixed(value < 100 ? 1 : 0).padStart(6)} ${unit.padEnd(5)}`;
  // Compared with undefined because 0 is a limit too.
  if (limit === undefined) return figure.trimEnd();
  const held = `${figure}  limit ${String(limit).padEnd(5)} ${value <= limit ? 'holds' : 'MISSED'}`;
  return goal === undefined ? held : `${held}, goal ${goal}`;
}
