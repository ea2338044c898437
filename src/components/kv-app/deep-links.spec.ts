/*
 * Runs `deepLinkPath` on links in the app's own scheme, on product hosts and from elsewhere, and
 * compares the paths.
 */
import { expect, it } from 'vitest';
import { deepLinkPath } from './deep-links';

// Each row holds a link and the path expected for it; undefined stands for a link that isn't ours.
it.each([
  ['kavora://?workout=ABC', '/share/ABC'],
  ['kavora://?workout=ABC&from=mail', '/share/ABC&from'],
  ['kavora://collections/strength', '/collections/strength'],
  ['https://old.example/import?id=XYZ', '/share/XYZ'],
  ['https://app.kavora.example/goals', '/goals'],
  ['https://kavora.example/redeem/GIFT?promo=1', '/redeem/GIFT?promo=1'],
  // Whose host only ends in our name belongs to somebody else.
  ['https://notkavora.example/goals', undefined],
  ['https://kavora.example.evil.example/goals', undefined],
  ['https://elsewhere.example/?next=kavora.example/goals', undefined],
  ['nonsense', undefined],
])('%s leads to %s', (link, path) => {
  expect(deepLinkPath(link)).toBe(path);
});
