/*
 * Checks how Range headers are read and how answers are cut to them.
 */
import { expect, it } from 'vitest';
import { parseByteRange, requestedPart } from './byte-range';

it('reads the ranges that media players ask for', () => {
  // The size is 100, so the last byte is 99: 'bytes=90-500' is cut to 90 to 99, and 'bytes=-5'
  // means the last five, 95 to 99.
  const cases: [string | undefined, ReturnType<typeof parseByteRange>][] = [
    [undefined, null],
    ['bytes=0-', { start: 0, end: 99 }],
    ['bytes=10-19', { start: 10, end: 19 }],
    ['bytes=90-500', { start: 90, end: 99 }],
    ['bytes=-5', { start: 95, end: 99 }],
    ['bytes=-500', { start: 0, end: 99 }],
    ['bytes=100-', 'unsatisfiable'],
    ['bytes=-0', 'unsatisfiable'],
    ['bytes=20-10', null],
    ['bytes=0-1,5-6', null],
    ['bytes=-', null],
  ];
  for (const [header, range] of cases) expect(parseByteRange(header, 100), header).toEqual(range);
});

it('sends the part that was asked for, but never one of a compressed file', () => {
  const body = Buffer.from('0123456789');
  const part = requestedPart({ headers: { 'Content-Type': 'video/mp4' }, body }, 'bytes=2-4');
  // Both ends count, so 2-4 are three of the ten bytes.
  expect(String(part.body)).toBe('234');
  expect(part).toMatchObject({
    status: 206,
    headers: { 'Content-Type': 'video/mp4', 'Content-Range': 'bytes 2-4/10' },
  });
  const compressed = { headers: { 'Content-Encoding': 'gzip' }, body };
  // The encoding alone keeps it whole; even Accept-Ranges is not added.
  expect(requestedPart(compressed, 'bytes=2-4')).toEqual(compressed);
});
