import { expect, it } from 'vitest';
import firebase from '../../firebase.json';
import { hostingHeaders, rewrittenPath } from './hosting-rules';

it('keeps finished chunks for a year, and answers every route with the page, but no missing chunk', () => {
  const cached = (path: string) => hostingHeaders(firebase.hosting, path)['Cache-Control'] ?? null;
  expect(cached('/build/p-1a2b3c.entry.js')).toContain('immutable');
  expect(cached('/build/app.esm.js')).toBeNull();
  expect(cached('/index.html')).toBeNull();
  expect(rewrittenPath(firebase.hosting, '/collections/strength')).toBe('/index.html');
  expect(rewrittenPath(firebase.hosting, '/build/p-1a2b3c.entry.js')).toBeUndefined();
  expect(cached('/404.html')).toBe('no-store');
});
