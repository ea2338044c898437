/*
 * Runs the HTTP servers of the local cloud and defines what their handlers receive and return. A
 * raw request is turned into a CloudRequest, the handler's answer is cut to the requested byte
 * range, and the result is written out. Handlers may throw: what goes wrong becomes a 400 or a 500
 * here.
 */
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import { requestedPart } from '../storage/byte-range';

/** A request as the handlers see it. */
export interface CloudRequest {
  method: string;
  /** The decoded path, without the query. */
  path: string;
  query: URLSearchParams;
  headers: IncomingMessage['headers'];
  /** The whole body; only uploads are large. */
  readBody(): Promise<Buffer>;
}

export interface CloudResponse {
  status?: number;
  headers?: Record<string, string>;
  body?: string | Uint8Array;
}

export type Handler = (request: CloudRequest) => CloudResponse | Promise<CloudResponse>;

export const json = (value: unknown, status = 200): CloudResponse => ({
  status,
  headers: { 'Content-Type': 'application/json; charset=utf-8' },
  body: JSON.stringify(value),
});

/** Answers on a port, for pages of every origin; preflights included. */
export async function serve(port: number, handler: Handler): Promise<Server> {
  const server = createServer(async (request, response) => {
    // Set before the handler runs, so errors carry these headers too and a page can read them.
    allowOtherOrigins(request, response);
    if (request.method === 'OPTIONS') {
      response.writeHead(204).end();
      return;
    }
    try {
      const answer = requestedPart(await handler(toCloudRequest(request)), request.headers.range);
      response.writeHead(answer.status ?? 200, answer.headers);
      // HEAD gets the headers of the answer without its body.
      response.end(request.method === 'HEAD' ? undefined : answer.body);
    } catch (error) {
      // decodeURIComponent throws a URIError for a path such as '/%', and JSON.parse a SyntaxError
      // for a broken body; both count as the caller's mistake.
      const status = error instanceof URIError || error instanceof SyntaxError ? 400 : 500;
      // Without the query, which may hold a token.
      if (status === 500) console.error(`${request.method} ${request.url?.split('?')[0]}:`, error);
      if (!response.headersSent) response.writeHead(status, { 'Content-Type': 'text/plain' });
      response.end(status === 400 ? 'The request is malformed.' : 'The local cloud failed here; see its log.');
    }
  });
  await new Promise<void>((resolve, reject) => {
    // A port that is taken is reported as an event, not thrown by listen.
    server.once('error', reject);
    server.listen(port, 'localhost', resolve);
  });
  return server;
}

/** Ends the server and the connections that pages keep open. */
export function closeServer(server: Server): Promise<void> {
  return new Promise((resolve) => {
    server.close(() => resolve());
    // The callback of close waits until the open connections have ended; this ends them.
    server.closeAllConnections();
  });
}

function toCloudRequest(request: IncomingMessage): CloudRequest {
  // request.url holds only path and query, so the base merely completes it.
  const url = new URL(request.url ?? '/', 'http://localhost');
  return {
    method: request.method ?? 'GET',
    path: decodeURIComponent(url.pathname),
    query: url.searchParams,
    headers: request.headers,
    async readBody() {
      const chunks: Buffer[] = [];
      for await (const chunk of request) chunks.push(chunk as Buffer);
      return Buffer.concat(chunks);
    },
  };
}

function allowOtherOrigins(request: IncomingMessage, response: ServerResponse): void {
  response.setHeader('Access-Control-Allow-Origin', '*');
  response.setHeader('Access-Control-Expose-Headers', '*');
  response.setHeader('Cross-Origin-Resource-Policy', 'cross-origin');
  if (request.method !== 'OPTIONS') return;
  response.setHeader('Access-Control-Allow-Methods', 'GET, HEAD, POST, PUT, PATCH, DELETE');
  // The names are echoed because a browser does not take '*' to include Authorization.
  response.setHeader('Access-Control-Allow-Headers', request.headers['access-control-request-headers'] ?? '*');
  response.setHeader('Access-Control-Max-Age', '3600');
}
