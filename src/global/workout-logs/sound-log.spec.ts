/*
 * Checks that somebody else's log loses its ill-typed and unlisted fields before it is copied.
 */
import { expect, it } from 'vitest';
import { copyOfSharedLog } from './shared-log';
import { soundLog } from './sound-log';

it('takes over nothing from somebody else’s log that would end the page of its reader', () => {
  // The null slug has to survive: null passes whatever the field, while `added` has no check and
  // goes.
  const proper = { id: 'run', name: 'Run', slug: null, minutesCompleted: 20, groups: ['dock'], isCopy: false };
  const odd = {
    activityKey: { toString: 'x' },
    type: 7,
    calories: '90',
    challengeIds: [{}],
    timestampMillis: Number.NaN,
  };
  const log = soundLog({ ...proper, ...odd, added: { later: true } } as never);
  expect(log).toEqual(proper);
  expect(copyOfSharedLog(log, 6)).toMatchObject({ name: 'Run', minutesCompleted: 20 });
});
