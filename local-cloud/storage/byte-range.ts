import type { CloudResponse } from '../server/http';

/** The bytes that a media player asks for, both ends included. */
interface ByteRange {
  start: number;
  end: number;
}

/**
 * Reads a Range header. Null stands for the whole file: without a header, and for forms that may be ignored, such as
 * several ranges. A range outside the file cannot be satisfied.
 */
export function parseByteRange(header: string | undefined, size: number): ByteRange | 'unsatisfiable' | null {
  const [, first, last] = header?.match(/^bytes=(\d*)-(\d*)$/) ?? [];
  if (!first && !last) return null;
  // Without a first byte, the number counts from the end.
  const start = first ? Number(first) : Math.max(0, size - Number(last));
  const end = first && last ? Math.min(Number(last), size - 1) : size - 1;
  if (first && last && Number(last) < Number(first)) return null;
  return start > end ? 'unsatisfiable' : { start, end };
}

/**
 * The part of a file that a media player asks for. Safari's plays nothing from a server that always sends the whole.
 * Compressed answers stay whole: their bytes are others than those that were asked for.
 */
export function requestedPart(answer: CloudResponse, rangeHeader?: string): CloudResponse {
  const { status = 200, body } = answer;
  if (status !== 200 || !(body instanceof Uint8Array) || answer.headers?.['Content-Encoding']) return answer;
  const headers = { ...answer.headers, 'Accept-Ranges': 'bytes' };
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
