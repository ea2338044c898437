/*
 * Checks that a partial answer doesn't count as a missing subscription. Reading the document
 * yields only a profile, so the action announces its check and then waits for the whole record
 * instead of setting a status.
 */
import { expect, it, vi } from 'vitest';
import { readUserDoc } from '../global/user-doc/user-doc-writes';
import { ActionType } from '../reducers/action-types';
import type { RootState } from '../reducers/root-state';
import type { UserState } from '../reducers/user';
import { whenMemberKnown } from '../stores/member';
import { checkActiveSubscription } from './subscription';

vi.mock('../global/cloud/current-uid');
vi.mock('../global/user-doc/user-doc-writes');
vi.mock('../stores/member');

it('asks nobody to buy by an answer of the questionnaire that passes for the whole record', async () => {
  vi.mocked(readUserDoc).mockResolvedValue({ profile: { activityLevel: 'beginner' } });
  const dispatch = vi.fn();
  await checkActiveSubscription()(dispatch, () => ({}) as RootState, undefined);
  expect(dispatch).toHaveBeenCalledExactlyOnceWith({ type: ActionType.CHECKING_ACTIVE_SUBSCRIPTION });

  // The test plays the store's part: it takes the callback that was left with whenMemberKnown and
  // hands it the whole record.
  const [recordCame] = vi.mocked(whenMemberKnown).mock.lastCall!;
  const subscription = { status: 'active' };
  recordCame({ currentAccountStatus: subscription } as unknown as UserState);
  expect(dispatch).toHaveBeenLastCalledWith({ type: ActionType.SET_SUBSCRIPTION, subscription });
});
