/*
 * Checks what `creditedTo` makes of logs whose fields a member could have written at will:
 * minutes, claims of belonging and the time.
 */
import { expect, it } from 'vitest';
import { creditedTo } from './credited-logs';

const memberships = { orgId: 'works', groups: ['dock'], assignmentIds: [], challengeIds: ['walk'] };

it.each([
  [1e308, 1440],
  [-1e308, 0],
  [12.5, 12.5],
])('of a log of %d minutes, %d count', (minutesCompleted, counted) => {
  // Minutes are held between 0 and 1440, and a fraction in between stays as it is.
  expect(creditedTo(memberships, [{ minutesCompleted }])[0].minutesCompleted).toBe(counted);
});

it('credits a log where its member belongs, and none that no day could count', () => {
  const claims = { orgId: 'works', groups: ['dock', 'board'], challengeIds: ['walk', 'run'] };
  const logs = [
    { id: 'never', timestampMillis: 1e300 },
    { id: 'today', timestampMillis: Date.now(), ...claims },
    // Compared with a date, this record throws.
    { id: 'odd', timestampMillis: { valueOf: 'x', toString: 'x' } as never },
  ];
  // 'board' and 'run' drop out because the memberships lack them; 1e300 is beyond what a date can
  // hold.
  expect(creditedTo(memberships, logs)).toMatchObject([
    { id: 'today', orgId: 'works', groups: ['dock'], challengeIds: ['walk'] },
    { id: 'odd', orgId: null },
  ]);
});
