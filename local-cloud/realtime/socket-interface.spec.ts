/*
 * Runs the socket protocol against a real server on a free port, with a new server for each test
 * and one tree for all. A connection collects what arrives, and each request waits for the answer
 * that carries its own number.
 */
import { once } from 'node:events';
import type { Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Auth } from 'firebase-admin/auth';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { WebSocket } from 'ws';
import { closeServer, json, serve } from '../server/http';
import { DatabaseTree } from './database-tree';
import { attachRealtimeSocket } from './socket-interface';

const tree = new DatabaseTree();
/** Takes every token for the uid itself. */
const auth = { verifyIdToken: async (uid: string) => ({ uid }) } as Auth;

let server: Server;
let endConnections: () => void;

beforeEach(async () => {
  server = await serve(0, () => json(null));
  endConnections = attachRealtimeSocket(server, tree, auth);
});

afterEach(stop);

function stop(): Promise<void> {
  // The last test stops the server itself and afterEach does it again, so both steps must bear a
  // second run.
  endConnections();
  return closeServer(server);
}

async function connect() {
  const socket = new WebSocket(`ws://localhost:${(server.address() as AddressInfo).port}`);
  const messages: { r?: number; a?: string; b?: { d: unknown } }[] = [];
  socket.on('message', (data) => messages.push(JSON.parse(data.toString()).d));
  await once(socket, 'open');
  let requests = 0;
  return {
    socket,
    liveValues: () => messages.filter(({ a }) => a === 'd').map(({ b }) => b?.d),
    async request(a: string, b: object) {
      const r = ++requests;
      socket.send(JSON.stringify({ t: 'd', d: { r, a, b } }));
      await vi.waitUntil(() => messages.some((message) => message.r === r), { timeout: 20_000 });
    },
  };
}

it('sends live values only while the member is signed in', async () => {
  const { request, liveValues } = await connect();
  await request('auth', { cred: 'ana' });
  await request('q', { p: 'users/ana' });
  tree.write('users/ana', 'seen');
  await request('unauth', {});
  tree.write('users/ana', 'secret');
  // This answer comes after anything that the write before it sent, so a leaked value would
  // already be in the list.
  await request('n', { p: 'users/ana' });
  // The null is the first value, sent at once for a path that holds nothing yet.
  expect(liveValues()).toEqual([null, 'seen']);
});

// The first text fails to parse; the second parses but holds no request, so handling it throws.
it.each(['no JSON', '{"t":"d"}'])('hangs up on the message %s', async (text) => {
  const { socket } = await connect();
  socket.send(text);
  await once(socket, 'close');
});

it('lets the server stop while a page is connected', async () => {
  const { socket } = await connect();
  // Awaited together, since the close event could pass unheard while stop alone is awaited.
  await Promise.all([stop(), once(socket, 'close')]);
});
