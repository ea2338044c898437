/** `npm start`: the whole application on this machine, with everything installed that it lacks. */
import { spawn } from 'node:child_process';
import { ensureBuild, ensureJava, ensurePackages, root } from './prepare.mjs';

ensurePackages();
ensureJava();
ensureBuild();

const cloud = spawn(process.execPath, ['--import', 'tsx', 'local-cloud/start.ts', ...process.argv.slice(2)], {
  cwd: root,
  stdio: 'inherit',
});
// The terminal sends Ctrl-C to both; the local cloud stops its children first, and this waits for it.
process.on('SIGINT', () => {});
process.on('SIGTERM', () => cloud.kill('SIGTERM'));
cloud.on('exit', (code) => process.exit(code ?? 0));
