import { once } from 'node:events';
import { readFile } from 'node:fs/promises';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { extname, join } from 'node:path';
import { onTestFinished } from 'vitest';
import { repositoryFolder } from '../../local-cloud/addresses';

const KIT = join(repositoryFolder, 'node_modules/@ionic/core');

const PAGE = `<!DOCTYPE html>
  <link rel="stylesheet" href="/css/ionic.bundle.css">
  <script type="module" src="/dist/ionic/ionic.esm.js"></script>
  <ion-app>
    <ion-header><ion-toolbar><ion-title>Empty</ion-title></ion-toolbar></ion-header>
    <ion-content></ion-content>
  </ion-app>`;

const TYPES: Record<string, string> = { '.js': 'text/javascript', '.css': 'text/css' };

/**
 * Serves a page of nothing but the UI kit until the measurement ends, and gives its address. A server of its own,
 * because a browser whose requests are intercepted keeps no cache.
 */
export async function serveEmptyKitPage(): Promise<string> {
  const server = createServer(async (request, response) => {
    const { pathname } = new URL(request.url!, 'http://localhost');
    const type = TYPES[extname(pathname)];
    // As with the application, the browser keeps the files and asks for the page itself at every start.
    response.writeHead(200, {
      'Content-Type': type ?? 'text/html',
      'Cache-Control': type ? 'max-age=3600' : 'no-cache',
    });
    response.end(type ? await readFile(join(KIT, pathname)) : PAGE);
  }).listen(0, '127.0.0.1');
  await once(server, 'listening');
  onTestFinished(() => void server.close());
  return `http://127.0.0.1:${(server.address() as AddressInfo).port}/`;
}
