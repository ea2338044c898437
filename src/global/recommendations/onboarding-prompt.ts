import { add, type Duration } from 'date-fns';
import { today } from '../clock/clock';
import { QUIETLY, type WriteOutcome } from '../cloud/settle-write';
import type { UserDoc } from '../user-doc/user-doc';
import { updateUserAccountDoc } from '../user-doc/user-doc-writes';

/** Leaves the member in peace for so long before the questionnaire is offered again. */
export async function scheduleNextOnboardingPrompt(amount: number, unit: keyof Duration): Promise<WriteOutcome> {
  const nextOnboardingPrompt = add(today(), { [unit]: amount }).getTime();
  if (Number.isNaN(nextOnboardingPrompt)) {
    throw new Error(`timestamp millis should be a number, you sent ${nextOnboardingPrompt}`);
  }
  return updateUserAccountDoc({ nextOnboardingPrompt }, QUIETLY);
}

/** The step of the questionnaire from which answers are missing. */
export function unansweredStep({ account, profile }: Pick<UserDoc, 'account' | 'profile'>): string | undefined {
  if (!account.onboardingChoice) return '/onboarding/primary';
  return profile.workoutInterest?.length && profile.injuryArea?.length ? undefined : '/onboarding/interest';
}
