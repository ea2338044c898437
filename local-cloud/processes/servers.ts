import { spawn } from 'node:child_process';
import { closeSync, openSync, readFileSync } from 'node:fs';
import { get } from 'node:http';
import { createServer } from 'node:net';
import { fileURLToPath } from 'node:url';

/** A server that runs as a process of its own. */
export interface ServerProcess {
  stop(): Promise<void>;
}

const guard = fileURLToPath(new URL('guard.mjs', import.meta.url));

/** Starts a server and waits until its address answers. Its output goes to a log file. */
export async function startServer(
  name: string,
  address: string,
  logFile: string,
  command: string,
  args: string[],
): Promise<ServerProcess> {
  const log = openSync(logFile, 'w');
  const child = spawn(process.execPath, [guard, command, ...args], { stdio: ['pipe', log, log] });
  closeSync(log);
  const ended = new Promise<void>((resolve) => child.on('exit', () => resolve()));
  let hasEnded = false;
  ended.then(() => {
    hasEnded = true;
  });
  const stop = async () => {
    child.stdin?.end();
    await ended;
  };

  const giveUpAt = Date.now() + 300_000;
  while (!(await answers(address))) {
    if (hasEnded || Date.now() > giveUpAt) {
      await stop();
      throw new Error(`${name} did not start. Its last words:\n${lastLines(logFile)}`);
    }
    await new Promise((resolve) => setTimeout(resolve, 50));
  }
  return { stop };
}

/** On a connection of its own: a kept one may be closed by the server just when the next request wants it. */
function answers(address: string): Promise<boolean> {
  return new Promise((resolve) => {
    get(address, { agent: false }, (response) => {
      response.resume();
      resolve(true);
    }).on('error', () => resolve(false));
  });
}

function lastLines(file: string): string {
  return readFileSync(file, 'utf8').trim().split('\n').slice(-8).join('\n');
}

/** Names the ports that another program holds, before anything of ours starts. */
export async function assertPortsAreFree(ports: Record<string, number>): Promise<void> {
  const checks = await Promise.all(
    Object.entries(ports).map(async ([name, port]) => ((await isFree(port)) ? null : `${port} (${name})`)),
  );
  const taken = checks.filter((text) => text !== null);
  if (taken.length > 0) {
    const subject = taken.length === 1 ? `Port ${taken[0]} is` : `Ports ${taken.join(', ')} are`;
    throw new Error(`${subject} in use by another program: end it, then start again.`);
  }
}

function isFree(port: number): Promise<boolean> {
  return new Promise((resolve) => {
    const server = createServer();
    server.once('error', () => resolve(false));
    server.listen(port, 'localhost', () => server.close(() => resolve(true)));
  });
}
