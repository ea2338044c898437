// Runs a command for as long as whoever started this script keeps its standard input open. So a server ends with its
// parent even when the parent was killed and could say nothing.
import { spawn } from 'node:child_process';

const [command, ...args] = process.argv.slice(2);
// A group of its own: a server may have started further processes.
const child = spawn(command, args, { stdio: ['ignore', 'inherit', 'inherit'], detached: process.platform !== 'win32' });

let isStopping = false;

function signal(name) {
  try {
    if (process.platform === 'win32') child.kill(name);
    else process.kill(-child.pid, name);
  } catch {
    // Already gone.
  }
}

function stop() {
  if (isStopping) return;
  isStopping = true;
  signal('SIGTERM');
  setTimeout(() => signal('SIGKILL'), 2000);
}

child.on('error', (error) => {
  console.error(`${command}: ${error.message}`);
  process.exit(1);
});
child.on('exit', (code) => {
  if (isStopping) signal('SIGKILL');
  process.exit(code ?? 0);
});
process.stdin.on('end', stop).on('error', stop).resume();
// Ctrl-C reaches every process of the terminal; the parent then closes our input.
process.on('SIGINT', () => {});
// So does the end of the terminal, which the server in its own group never hears of.
for (const name of ['SIGTERM', 'SIGHUP', 'SIGQUIT']) process.on(name, stop);
