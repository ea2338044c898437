/*
 * Pins down how withField treats the two number fields and the input it refuses.
 */
import { expect, it } from 'vitest';
import { withField } from './billboard-fields';

// toStrictEqual would fail on a key left behind as undefined, and toBe demands the very same
// object, not an equal copy.
it('announces a slide by a time or by a version, never both, and keeps what it had for what is empty or no number', () => {
  const timed = withField({ title: 'New', version: 1 }, 'timestampMillis', '1700000000000');
  expect(timed).toStrictEqual({ title: 'New', timestampMillis: 1_700_000_000_000 });
  expect(withField(timed, 'version', '10.2.0')).toStrictEqual({ title: 'New', version: 100200 });
  expect(withField(timed, 'version', '')).toBe(timed);
  expect(withField(timed, 'version', 'v11')).toBe(timed);
  expect(withField(timed, 'title', '')).toBe(timed);
});
