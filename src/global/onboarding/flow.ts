/**
 * The order of the questionnaire's steps. One set of pages serves two flows: the first run (`onboardingFlow`), which
 * asks everything, and the retake, which asks only what recommendations need. Steps are paths below the flow's prefix.
 */
import { logFirebaseEventOnce } from '../analytics/analytics';
import { painfulAreas } from '../profile/answers';
import { goTo } from '../routing/go-to';
import { DEFAULT_BIRTH_YEAR, type UserProfile } from '../user-doc/user-doc';

type Profile = Partial<Pick<UserProfile, 'gender' | 'birthYear' | 'displayWeight'>>;

const RESULT_STEP = '/recommended-plan';

export const flowPath = (onboardingFlow: boolean, step: string): string =>
  (onboardingFlow ? '/onboarding' : '/recommendation') + step;

export const goToFlowStep = (onboardingFlow: boolean, step: string) => goTo(flowPath(onboardingFlow, step));

export const goToInterestStep = (onboardingFlow: boolean) => goToFlowStep(onboardingFlow, '/interest');
export const goToInjuriesStep = (onboardingFlow: boolean) => goToFlowStep(onboardingFlow, '/injuries');
export const goToGenderStep = () => goToFlowStep(true, '/gender');
export const goToRecommendedPlan = (onboardingFlow: boolean) => goToFlowStep(onboardingFlow, RESULT_STEP);

/** Today's default weight and that of earlier versions. Like the default birth year, they are nobody's answer. */
const DEFAULT_WEIGHTS = [150, 175];

export const stepAfterAge = ({ displayWeight }: Profile): string =>
  !displayWeight || DEFAULT_WEIGHTS.includes(displayWeight) ? '/weight' : RESULT_STEP;

export const stepAfterGender = (profile: Profile): string =>
  !profile.birthYear || profile.birthYear === DEFAULT_BIRTH_YEAR ? '/age' : stepAfterAge(profile);

/** With nothing to rate, a first run asks for the gender even when it is known. */
export function stepAfterInjuries(onboardingFlow: boolean, injuryArea: string[], offersDevices: boolean): string {
  if (painfulAreas(injuryArea).length) return '/pain';
  if (!onboardingFlow) return RESULT_STEP;
  return offersDevices ? '/connect-devices' : '/gender';
}

export function stepAfterPain(onboardingFlow: boolean, profile: Profile, offersDevices: boolean): string {
  if (!onboardingFlow) return RESULT_STEP;
  if (offersDevices) return '/connect-devices';
  return profile.gender ? stepAfterGender(profile) : '/gender';
}

/** Tells the cloud analytics of an answer of the first run, once for each device. */
export function reportAnswer(onboardingFlow: boolean, question: string, answer?: Record<string, unknown>) {
  if (onboardingFlow) void logFirebaseEventOnce(`kv_fa_welcome_${question}`, answer);
}
