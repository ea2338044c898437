/*
 * Checks which content counts as new and how a collection's newest release is found. The clock
 * stands still one second after the defaults, so the rows of the table can meet the limits of
 * isNewRelease to the millisecond.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import type { IndexedItem } from '../../packages/kv-api';
import { setClock } from '../clock/clock';
import { DEFAULT_RELEASE_DATA, getLatestReleaseByCollection, isNewRelease, RELEASE_FRESHNESS_MS } from './release-data';

const NOW = DEFAULT_RELEASE_DATA.currentSignInTimestamp + 1000;
/**
 * The age moves the start of the current visit back from NOW; the previous visit stays at 500.
 */
const visit = (age: number) => ({ previousSignInTimestamp: 500, currentSignInTimestamp: NOW - age });

beforeAll(() => setClock(() => NOW));
afterAll(() => setClock());

// Half a record takes its current visit from the defaults, one second old and so still fresh. An
// emptied field is 0, which overrides its default and ends in false.
it.each([
  { what: 'released as the previous visit began', data: visit(0), released: 500, isNew: true },
  { what: 'released just before it', data: visit(0), released: 499, isNew: false },
  { what: 'without a release time', data: visit(0), released: undefined, isNew: false },
  { what: 'in the last moment of a visit', data: visit(RELEASE_FRESHNESS_MS - 1), released: 600, isNew: true },
  { what: 'after three days', data: visit(RELEASE_FRESHNESS_MS), released: 600, isNew: false },
  { what: 'at the floor', data: visit(0), released: 600, floor: 600, isNew: true },
  { what: 'under the floor', data: visit(0), released: 600, floor: 601, isNew: false },
  { what: 'for a member without visits', data: undefined, released: NOW - 2000, isNew: false },
  { what: 'with half a record', data: { previousSignInTimestamp: 500 }, released: 600, isNew: true },
  { what: 'with an emptied field', data: { ...visit(0), previousSignInTimestamp: 0 }, released: 600, isNew: false },
])('content $what is new: $isNew', ({ data, released, floor, isNew }) => {
  expect(isNewRelease(data, released, floor)).toBe(isNew);
});

it("finds each collection's newest release past holes and undated items", () => {
  const items = [{ releaseTimestamp: 3 }, undefined, { releaseTimestamp: 7 }, {}] as IndexedItem[];
  const collections = [{ slug: 'full', collection: items }, { slug: 'empty' }];
  expect(getLatestReleaseByCollection(collections)).toEqual({ full: 7, empty: 0 });
});
