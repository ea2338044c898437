/*
 * Checks that adding a German name to a challenge whose title is a plain string keeps that string
 * as its English name.
 */
import { expect, it, vi } from 'vitest';
import type { Challenge } from '../../../../../global/challenges/challenge';
import { hasChallengeTitle, titledAs } from './challenge-name';

vi.mock('../../../../../global/content/content-client', () => ({ kvApi: { language: 'de' } }));

it('keeps the plain name of an old challenge, for readers of English, when it gets one in another language', () => {
  const old = { title: 'Spring' as Challenge['title'] };
  expect(hasChallengeTitle(old, 'de')).toBe(true);
  expect(titledAs(old, 'Frühling', 'de').title).toMatchObject({ en: 'Spring', de: 'Frühling', fr: '' });
  // Spreading the string itself would give one key for each letter, `0: 'S'` first.
  expect(titledAs(old, 'Frühling', 'de').title).not.toHaveProperty('0');
});
