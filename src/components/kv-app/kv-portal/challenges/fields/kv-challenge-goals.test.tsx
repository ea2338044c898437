/*
 * Changes a published challenge's type while a goal is being typed, and checks that the number
 * isn't reported for the new type's goal.
 */
import { expect, h, it, render } from '@stencil/vitest';
import type { Challenge } from '../../../../../global/challenges/challenge';
import './kv-challenge-goals';

it('steps that are being typed don’t become minutes when a colleague changes the type', async () => {
  const goals = { perMemberMinutesGoal: 60, perMemberStepsGoal: 100 };
  // Both goals stay the same, so only the type decides which field is shown.
  const challengeOf = (challengeType: string) => ({ state: 'published', challengeType, ...goals }) as Challenge;
  const { root, waitForChanges } = await render(<kv-challenge-goals challenge={challengeOf('steps')} />);
  const reported: unknown[] = [];
  root.addEventListener('challengeChanged', (event) => reported.push((event as CustomEvent).detail));
  // Looked up anew each time, because the change of type puts another input in place.
  const field = () => root.querySelector('ion-input')!;
  const finish = () => field().dispatchEvent(new CustomEvent('ionChange'));

  field().tabIndex = 0;
  field().focus();
  field().value = '5000';
  Object.assign(root, { challenge: challengeOf('minutes') });
  await waitForChanges();
  finish();
  expect(reported).toEqual([]);

  field().value = '90';
  finish();
  // The 90 goes to the minutes alone; the goal for steps keeps its 100.
  expect(reported).toMatchObject([{ perMemberMinutesGoal: 90, perMemberStepsGoal: 100 }]);
});
