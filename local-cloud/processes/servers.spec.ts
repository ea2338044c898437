import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { assertPortsAreFree, startServer } from './servers';

let folder: string;
let port: number;

beforeAll(async () => {
  folder = mkdtempSync(join(tmpdir(), 'servers-'));
  const server = createServer().listen(0, 'localhost');
  await once(server, 'listening');
  port = (server.address() as AddressInfo).port;
  await new Promise((resolve) => server.close(resolve));
});

afterAll(() => rmSync(folder, { recursive: true }));

const testServer = () => `require('http').createServer((_, r) => r.end()).listen(${port}, 'localhost')`;

const isFree = () => assertPortsAreFree({ test: port });

it('ends a server, and names the port that it held', async () => {
  const server = await startServer('Test', `http://localhost:${port}`, join(folder, 'log'), process.execPath, [
    '-e',
    testServer(),
  ]);
  await expect(isFree()).rejects.toThrow(`Port ${port} (test) is in use`);
  await server.stop();
  await isFree();
});

it('passes on the last words of a server that does not start', async () => {
  const args = ['-e', 'console.error("no room on the disk"); process.exit(1)'];
  const started = startServer('Test', `http://localhost:${port}`, join(folder, 'log'), process.execPath, args);
  await expect(started).rejects.toThrow('no room on the disk');
});

it.each([
  ['whoever started it is killed', (pid: number) => process.kill(pid, 'SIGKILL')],
  ['the terminal is closed', (pid: number) => process.kill(-pid, 'SIGHUP')],
])('leaves no server behind when %s', async (_, end) => {
  const script = `
    import { startServer } from ${JSON.stringify(new URL('servers.ts', import.meta.url).href)};
    await startServer('Test', 'http://localhost:${port}', ${JSON.stringify(join(folder, 'log'))}, process.execPath, ['-e', ${JSON.stringify(testServer())}]);
    console.log('started');`;
  const starter = spawn(process.execPath, ['--import', 'tsx', '--input-type=module', '-e', script], { detached: true });
  await once(starter.stdout, 'data');
  await expect(isFree()).rejects.toThrow();
  end(Number(starter.pid));
  await vi.waitFor(isFree, { timeout: 20_000, interval: 50 });
});
