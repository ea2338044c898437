import { Capacitor } from '@capacitor/core';
import { uiPreferencesStore } from '../../stores/ui-preferences';
import { goTo } from '../routing/go-to';
import { translate } from '../translations/translate';
import { showAlert } from '../ui/alert';
import { askForNumber } from '../ui/ask-for-number';
import { DEFAULT_USER_DOC } from '../user-doc/user-doc';
import { updateUserProfile } from '../user-doc/user-doc-writes';

type StepSource = string | null | undefined;

/** The look of a goal card: the page's own surface, or dark in every scheme. */
export type CardColor = 'kv-card' | 'kv-card-dark';

/** Asks for the steps of a day. Whoever has nothing that counts them is shown the way to connect something. */
export function editDailyStepGoal(stepSource: StepSource, currentGoal?: number | null): Promise<void> {
  if (stepSource) return showStepGoalPrompt(currentGoal ?? DEFAULT_USER_DOC.profile.dailyStepGoal);
  if (Capacitor.isNativePlatform()) return goTo('/settings');
  return showAlert(translate('SYNC_YOUR_STEPS_AND_WORKOUTS'), translate('OPEN_KAVORA_ON_MOBILE_TO_SYNC'));
}

async function showStepGoalPrompt(current: number): Promise<void> {
  const header = translate('DAILY_STEP_GOAL');
  const dailyStepGoal = await askForNumber({ header, label: header, current });
  if (dailyStepGoal !== undefined && dailyStepGoal !== current) void updateUserProfile({ dailyStepGoal });
}

/** The icon on a step ring that nothing feeds. */
export function getCautionCardClass(stepSource: StepSource, cardColor: CardColor): string | undefined {
  if (stepSource) return undefined;
  return cardColor === 'kv-card-dark' || uiPreferencesStore.prefersDark ? 'caution-dark' : 'caution-light';
}
