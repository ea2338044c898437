import type { CloudResponse } from '../server/http';
import type { StoredFile } from './bucket';
import { parseByteRange } from './byte-range';

/** Sends the file, or the part of it that a media player asks for. */
export function deliver({ body, contentType }: StoredFile, rangeHeader?: string): CloudResponse {
  const headers = { 'Content-Type': contentType, 'Accept-Ranges': 'bytes', 'Cache-Control': 'no-cache' };
  const range = parseByteRange(rangeHeader, body.length);
  if (range === 'unsatisfiable') {
    return { status: 416, headers: { ...headers, 'Content-Range': `bytes */${body.length}` } };
  }
  if (!range) return { headers: { ...headers, 'Content-Length': String(body.length) }, body };
  const part = body.subarray(range.start, range.end + 1);
  return {
    status: 206,
    headers: {
      ...headers,
      'Content-Length': String(part.length),
      'Content-Range': `bytes ${range.start}-${range.end}/${body.length}`,
    },
    body: part,
  };
}
