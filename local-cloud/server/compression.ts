/*
 * Answers with a compressed copy of a body when the request accepts one and the content type gains
 * from it. Copies are kept per encoding and path, next to the original they were made from, and
 * are replaced once that original differs.
 */
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';
import type { CloudRequest, CloudResponse } from './http';

const COMPRESSIBLE = /^(text\/|image\/svg|application\/(javascript|json|manifest|wasm))/;

const encodings = {
  br: (body: Uint8Array) => promisify(brotliCompress)(body, { params: { [constants.BROTLI_PARAM_QUALITY]: 5 } }),
  gzip: (body: Uint8Array) => promisify(gzip)(body),
};

/** Compresses what the browser takes compressed, each file once for as long as it stays the same. */
export function compressor() {
  const compressed = new Map<string, { original: Buffer; body: Promise<Uint8Array> }>();

  return async (request: CloudRequest, response: CloudResponse & { body: Buffer }): Promise<CloudResponse> => {
    const { body, headers = {} } = response;
    const accepted = String(request.headers['accept-encoding'] ?? '');
    // Brotli comes first, so a browser that accepts both gets br.
    const encoding = (['br', 'gzip'] as const).find((name) => accepted.includes(name));
    if (!encoding || !COMPRESSIBLE.test(headers['Content-Type'] ?? '')) return response;

    const key = `${encoding} ${request.path}`;
    let known = compressed.get(key);
    if (!known?.original.equals(body)) {
      // The promise is kept rather than its result, so requests arriving meanwhile share one
      // compression.
      known = { original: body, body: encodings[encoding](body) };
      compressed.set(key, known);
    }
    return {
      ...response,
      headers: { ...headers, 'Content-Encoding': encoding, Vary: 'Accept-Encoding' },
      body: await known.body,
    };
  };
}
