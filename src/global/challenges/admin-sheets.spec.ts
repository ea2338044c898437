/*
 * Checks which entries an organisation gets for a challenge, and in which order, by joining their
 * icons into one string. Nothing is run and no sheet opens.
 */
import { expect, it } from 'vitest';
import { orgChallengeEntries } from './admin-sheets';
import type { Challenge } from './challenge';

it.each<[string, Partial<Challenge>, boolean, string]>([
  ['its published one', { state: 'published' }, false, 'albums link download duplicate create close trash'],
  ['its draft', { state: 'draft' }, false, 'albums link download duplicate create cloud-upload trash'],
  ['its ended one', { state: 'ended' }, false, 'albums link download duplicate trash'],
  ["another's public one", { orgId: 'other', public: true }, false, 'albums link download duplicate'],
  ['one whose members it may not see', { state: 'ended' }, true, 'albums link duplicate trash'],
])('an organisation is offered for %s', (_, fields, hideAllMemberData, icons) => {
  // A row overrides the published state and the own organisation only where it names them, so the
  // other organisation's challenge is published too and still gets no create or close.
  const challenge = { state: 'published' as const, orgId: 'org', ...fields, id: 'may' };
  const entries = orgChallengeEntries({ id: 'org', hideAllMemberData }, challenge);
  expect(entries.map(({ icon }) => icon).join(' ')).toBe(icons);
});
