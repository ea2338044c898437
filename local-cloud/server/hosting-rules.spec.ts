import { expect, it } from 'vitest';
import firebase from '../../firebase.json';
import { hostingHeaders, rewrittenPath } from './hosting-rules';

it('keeps finished chunks for a year, and answers every route with the page, but no missing chunk', () => {
  const cached = (path: string) => hostingHeaders(firebase.hosting, path)['Cache-Control'] ?? null;
  expect(cached('/build/p-1a2b3c.entry.js')).toContain('immutable');
  expect(cached('/build/app.esm.js')).toBeNull();
  expect(cached('/assets/icon/favicon.png')).toBeNull();
  expect(rewrittenPath(firebase.hosting, '/collections/strength')).toBe('/index.html');
  expect(rewrittenPath(firebase.hosting, '/build/p-1a2b3c.entry.js')).toBeUndefined();
  // Browsers would keep a page that was left as it stands, and with it its hold on the database.
  for (const page of ['/', '/collections/strength', '/404.html']) expect(cached(page), page).toBe('no-store');
});
