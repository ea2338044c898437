/**
 * `npm run measure`: the speed figures of the built application, each beside its limit. `npm run measure -- search`
 * runs the files of measure/ whose name holds the word; `--no-build` takes the packages and the build as they are.
 */
import { spawnSync } from 'node:child_process';
import { ensureBuild, ensureChromium, ensureJava, ensurePackages, root } from './prepare.mjs';

const words = process.argv.slice(2).filter((word) => word !== '--no-build');

if (!process.argv.includes('--no-build')) {
  ensurePackages();
  ensureBuild();
}
ensureChromium();
ensureJava();

const { status } = spawnSync('npx', ['vitest', 'run', '--config', 'measure/vitest.config.ts', ...words], {
  cwd: root,
  stdio: 'inherit',
});
process.exit(status ?? 1);
