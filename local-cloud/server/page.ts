import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { TRANSLATION_KEY_INDEX_PATH } from '../../src/global/ui-texts/translation-key-index';
import { repositoryFolder } from '../addresses';
import { compressor } from './compression';
import { contentTypeOf } from './file-types';
import { readFileInside } from './files';
import { type HostingConfig, hostingHeaders, rewrittenPath } from './hosting-rules';
import { type CloudResponse, type Handler, json } from './http';

/** Serves the built application as its hosting does, but for caching: a new build shows at once. */
export async function pageHandler(): Promise<Handler> {
  const settings = JSON.parse(await readFile(join(repositoryFolder, 'firebase.json'), 'utf8'));
  const hosting: HostingConfig = settings.hosting;
  const folder = join(repositoryFolder, hosting.public);
  const compress = compressor();

  return async (request) => {
    const { path } = request;
    const rewritten = rewrittenPath(hosting, path);
    const found = (await readPage(folder, path)) ?? (await readPage(folder, rewritten));
    if (path === TRANSLATION_KEY_INDEX_PATH && found?.path !== path) return json(await scanTextKeys());
    if (!found) return rewritten ? notBuiltYet : missing(hosting);
    return compress(request, {
      headers: {
        'Content-Type': contentTypeOf(found.path),
        'Cache-Control': 'no-cache',
        ...hostingHeaders(hosting, path),
      },
      body: found.body,
    });
  };
}

/** The hosting answers with the headers of its page for missing files, not with those of the address. */
const missing = (hosting: HostingConfig): CloudResponse => ({
  status: 404,
  headers: { 'Content-Type': 'text/plain', ...hostingHeaders(hosting, '/404.html') },
  body: 'There is no such file.',
});

/** A watching build makes no index of text keys. The scanner brings the compiler along, so it loads only when needed. */
async function scanTextKeys() {
  const { scanSource, toKeyIndex } = await import('../../scripts/text-keys/scan-source');
  return toKeyIndex(await scanSource());
}

const notBuiltYet: CloudResponse = {
  status: 503,
  headers: { 'Content-Type': 'text/html; charset=utf-8', Refresh: '2' },
  body: '<!doctype html><title>Kavora</title><p>The application is being built; this page opens it as soon as it is there.',
};

async function readPage(folder: string, path: string | undefined): Promise<{ path: string; body: Buffer } | null> {
  if (!path) return null;
  const file = path.endsWith('/') ? `${path}index.html` : path;
  const body = await readFileInside(folder, file);
  return body && { path: file, body };
}
