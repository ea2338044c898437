/**
 * `npm test`: all tests, from a fresh clone too. `npm test -- engine` runs the files whose path holds the word,
 * `npm test -- --project rules` one kind of them.
 */
import { spawnSync } from 'node:child_process';
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { ensureBuild, ensureChromium, ensureJava, ensurePackages, ensureWebkit, root } from './prepare.mjs';

ensurePackages();
ensureChromium();
ensureWebkit();
ensureJava();
ensureBuild();

// Journeys let the clock leap ahead, and count what was done today. Late in the evening all of them live three hours
// further west, so that the day doesn't end before they do.
const now = new Date();
if (now.getHours() >= 22) {
  const hoursWest = Math.min(Math.round(now.getTimezoneOffset() / 60) + 3, 12);
  process.env.TZ = `Etc/GMT${hoursWest < 0 ? '' : '+'}${hoursWest}`;
}

const folder = mkdtempSync(join(tmpdir(), 'kavora-tests-'));
const results = join(folder, 'results.json');
const { status } = spawnSync(
  'npx',
  ['vitest', 'run', '--reporter=default', '--reporter=json', `--outputFile.json=${results}`, ...process.argv.slice(2)],
  { cwd: root, stdio: 'inherit' },
);
try {
  const { numPassedTests, numFailedTests } = JSON.parse(readFileSync(results, 'utf8'));
  console.log(`${numPassedTests} passed, ${numFailedTests} failed`);
} finally {
  rmSync(folder, { recursive: true });
}
process.exit(status ?? 1);
