import { randomUUID } from 'node:crypto';
import type { Server } from 'node:http';
import type { Auth } from 'firebase-admin/auth';
import { type WebSocket, WebSocketServer } from 'ws';
import { type Caller, identifyCaller } from '../caller';
import { mayAccess } from './access';
import { type DatabaseTree, segmentsOf } from './database-tree';

/** A request of the client library: its number, its action and what the action needs. */
interface SocketRequest {
  r: number;
  a: string;
  b: { p?: string; d?: unknown; cred?: string };
}

/**
 * The little of the realtime database's socket protocol that the client library needs: signing in, writing and reading
 * whole values, live ones too. Returns the function that ends the connections, for which the server would wait forever.
 */
export function attachRealtimeSocket(server: Server, tree: DatabaseTree, auth: Auth): () => void {
  const sockets = new WebSocketServer({ server });
  sockets.on('connection', (socket, request) => {
    openConnection(socket, tree, auth);
    const greeting = { ts: Date.now(), v: '5', h: request.headers.host, s: randomUUID() };
    socket.send(JSON.stringify({ t: 'c', d: { t: 'h', d: greeting } }));
  });
  return () => {
    for (const socket of sockets.clients) socket.terminate();
    sockets.close();
  };
}

function openConnection(socket: WebSocket, tree: DatabaseTree, auth: Auth): void {
  const send = (body: unknown) => socket.send(JSON.stringify({ t: 'd', d: body }));
  const sendValue = (path: string) => send({ a: 'd', b: { p: path, d: tree.read(path) } });

  let caller: Caller | null = null;
  const watchedPaths = new Set<string>();
  const stopWatching = tree.onWrite((writtenPath) => {
    for (const path of watchedPaths) {
      // The member may have signed out since.
      if (areRelated(path, writtenPath) && mayAccess(caller, path, false)) sendValue(path);
    }
  });
  socket.on('close', stopWatching);

  /** Answers the status of the request, and a value where one was asked for. */
  async function handle({
    a: action,
    b: { p: path = '', d: value, cred },
  }: SocketRequest): Promise<[string, unknown?]> {
    if (action === 'auth') {
      caller = await identifyCaller(auth, cred);
      return [caller ? 'ok' : 'invalid_token'];
    }
    if (action === 'unauth') {
      caller = null;
      return ['ok'];
    }
    const isWrite = action === 'p' || action === 'm';
    if (['p', 'm', 'q', 'g'].includes(action) && !mayAccess(caller, path, isWrite)) return ['permission_denied'];
    if (action === 'p') tree.write(path, value);
    if (action === 'm') tree.merge(path, value);
    if (action === 'g') return ['ok', tree.read(path)];
    if (action === 'q') {
      watchedPaths.add(path);
      sendValue(path);
    }
    if (action === 'n') watchedPaths.delete(path);
    return ['ok'];
  }

  async function answer(text: string): Promise<void> {
    const message: { t: string; d: SocketRequest } = JSON.parse(text);
    if (message.t !== 'd') return;
    const [status, value = ''] = await handle(message.d);
    send({ r: message.d.r, b: { s: status, d: value } });
  }

  // Whoever doesn't speak the protocol loses the connection; everybody else keeps the local cloud.
  const hangUp = () => socket.terminate();
  socket.on('error', hangUp);

  // Requests are handled in order, or a write could overtake the sign-in before it.
  let lastRequest = Promise.resolve();
  const readFrame = frameReader((text) => {
    lastRequest = lastRequest.then(() => answer(text)).catch(hangUp);
  });
  socket.on('message', (data) => readFrame(data.toString()));
}

/** Long messages come as a frame with the number of pieces, then the pieces; "0" only keeps the connection open. */
function frameReader(onMessage: (text: string) => void): (frame: string) => void {
  let missing = 0;
  let pieces: string[] = [];
  return (frame) => {
    if (missing === 0 && /^\d{1,6}$/.test(frame)) {
      missing = Number(frame);
      return;
    }
    pieces.push(frame);
    missing = Math.max(0, missing - 1);
    if (missing > 0) return;
    onMessage(pieces.join(''));
    pieces = [];
  };
}

/** A write changes the values above it and below it. */
function areRelated(a: string, b: string): boolean {
  const [shorter, longer] = [segmentsOf(a), segmentsOf(b)].sort((x, y) => x.length - y.length);
  return shorter.every((segment, index) => segment === longer[index]);
}
