import { translate } from '../translations/translate';
import { presentAlert } from '../ui/alert';
import { updateUserProfile } from '../user-doc/user-doc-writes';

/** Workouts a week, for a member who has chosen no goal. */
export const DEFAULT_WEEKLY_GOAL = 3;

export const WEEKLY_GOALS = [7, 6, 5, 4, 3, 2, 1];

export async function showWeeklyGoalPicker(currentGoal: number): Promise<void> {
  // The one that is shown may stand in for a record that hasn't come.
  const save = (weeklyGoal?: number) => {
    if (weeklyGoal !== currentGoal) void updateUserProfile({ weeklyGoal });
  };
  await presentAlert({
    header: translate('WEEKLY_GOAL'),
    inputs: WEEKLY_GOALS.map((goal) => ({
      type: 'radio',
      label: translate('SMART_WORKOUT_COUNT', goal),
      value: goal,
      checked: goal === currentGoal,
    })),
    buttons: [
      { text: translate('CANCEL'), role: 'cancel' },
      { text: translate('SAVE'), handler: save },
    ],
  });
}
