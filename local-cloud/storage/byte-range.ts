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
