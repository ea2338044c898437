/**
 * `npm run measure`: the speed figures of the built application, each beside its limit. `npm run measure -- search`
 * runs the files of measure/ whose name holds the word; `--no-build` takes the packages and the build as they are.
 * `npm run measure -- start` begins with a build whose start is as the compiler leaves it, to show what ours gains.
 */
import { spawnSync } from 'node:child_process';
import { ensureBuild, ensureChromium, ensureJava, ensurePackages, root } from './prepare.mjs';

const words = process.argv.slice(2).filter((word) => word !== '--no-build');

const isBuilding = !process.argv.includes('--no-build');
const run = () =>
  spawnSync('npx', ['vitest', 'run', '--config', 'measure/vitest.config.ts', ...words], {
    cwd: root,
    stdio: 'inherit',
  });

if (isBuilding) ensurePackages();
ensureChromium();
ensureJava();
if (isBuilding && words.includes('start')) {
  process.env.KAVORA_PLAIN_START = '1';
  ensureBuild();
  console.log('As the compiler leaves the start:');
  run();
  delete process.env.KAVORA_PLAIN_START;
}
if (isBuilding) ensureBuild();
process.exit(run().status ?? 1);
