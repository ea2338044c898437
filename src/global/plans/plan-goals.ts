import { translate } from '../translations/translate';

/** What each goal promises, by slug and in the order shown. */
export const getPlanGoals = (): Record<string, { motto: string; description: string }> => ({
  leaner: { motto: translate('LEANER_MOTTO'), description: translate('LEANER_DESC') },
  fitter: { motto: translate('FITTER_MOTTO'), description: translate('FITTER_DESC') },
  stronger: { motto: translate('STRONGER_MOTTO'), description: translate('STRONGER_DESC') },
});

/** The names of the levels, by slug and from the easiest. */
export const getPlanLevels = (): Record<string, string> => ({
  beginner: translate('BEGINNER'),
  intermediate: translate('INTERMEDIATE'),
  advanced: translate('ADVANCED'),
});
