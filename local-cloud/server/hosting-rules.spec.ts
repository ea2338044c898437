import { expect, it } from 'vitest';
import firebase from '../../firebase.json';
import { hostingHeaders, rewrittenPath } from './hosting-rules';

it('keeps finished chunks for a year, and answers every route with the page', () => {
  const cached = (path: string) => hostingHeaders(firebase.hosting, path)['Cache-Control'] ?? null;
  expect(cached('/build/p-1a2b3c.entry.js')).toContain('immutable');
  expect(cached('/build/app.esm.js')).toBeNull();
  expect(cached('/index.html')).toBeNull();
  expect(rewrittenPath(firebase.hosting, '/collections/strength')).toBe('/index.html');
});
