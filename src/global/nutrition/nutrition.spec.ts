/*
 * Pins down that only a single known slug, bare or alone in a list, gets a label.
 */
import { expect, it, vi } from 'vitest';
import { nutritionSubSectionLabel } from './nutrition';

vi.mock('../translations/translate', () => ({ translate: (key: string) => key }));

// 'constructor' would find an inherited member in a plain object.
it.each([
  ['kids-nutrition', 'KIDS_NUTRITION'],
  [['kids-nutrition'], 'KIDS_NUTRITION'],
  [['kids-nutrition', 'food-prep-skills'], undefined],
  [[], undefined],
  ['constructor', undefined],
  [null, undefined],
])('labels the sub-section %j as %s', (subSection, label) => {
  expect(nutritionSubSectionLabel(subSection)).toBe(label);
});
