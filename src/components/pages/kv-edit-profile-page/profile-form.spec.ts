/*
 * Checks how changes in the profile form turn into the partial profile and account records to
 * save, given the values the form was opened with and a stored profile that has since moved on.
 */
import { expect, it } from 'vitest';
import { DEFAULT_USER_DOC, type UserProfile } from '../../../global/user-doc/user-doc';
import { type ProfileForm, toRecords } from './profile-form';

const opened: Partial<ProfileForm> = { displayWeight: 70, weightType: 'kg' };
/** By another device, since then. */
const stored: UserProfile = { ...DEFAULT_USER_DOC.profile, displayWeight: 155, weightType: 'lb' };

// In the second and third rows the missing half of the weight comes from the opened 70 kg, not
// from the stored 155 lb.
it.each<[Partial<ProfileForm>, Partial<UserProfile>]>([
  [{ firstName: 'Ada' }, { firstName: 'Ada' }],
  [{ displayWeight: 80.5 }, { displayWeight: 80.5, weightType: 'kg' }],
  [{ weightType: 'lb' }, { displayWeight: 70, weightType: 'lb' }],
  [{ displayWeight: undefined }, {}],
  [{ dailyStepGoal: undefined }, { dailyStepGoal: 0 }],
])('%o is saved as %o', (changes, profile) => {
  expect(toRecords(changes, opened, stored)).toEqual({ profile, account: {} });
});

it('the goal belongs to the account', () => {
  const account = { onboardingChoice: 'access-kids', onboardingChoiceSecondary: 'parent' };
  expect(toRecords(account, opened, stored)).toEqual({ profile: {}, account });
});
