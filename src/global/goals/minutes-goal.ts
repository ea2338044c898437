import { translate } from '../translations/translate';
import { askForNumber } from '../ui/ask-for-number';
import { updateUserProfile } from '../user-doc/user-doc-writes';

/** Asks for the minutes of a week. What is shown may stand in for a record that hasn't come: only another number is saved. */
export async function showMinutesGoalPrompt(currentMinutes: number, rewardsMember = false): Promise<void> {
  const workoutMinutesGoal = await askForNumber({
    header: translate('CHANGE_MINUTES_GOAL_ALERT'),
    message: rewardsMember ? translate('VIRGIN_PULSE_REWARDS_ALERT') : translate('STRIVE_FOR_150_MINUTES'),
    label: translate('WEEKLY_WORKOUT_MINUTES_GOAL'),
    current: currentMinutes,
  });
  if (workoutMinutesGoal === undefined || workoutMinutesGoal === currentMinutes) return;
  void updateUserProfile({ workoutMinutesGoal });
}
