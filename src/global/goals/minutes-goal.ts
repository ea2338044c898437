import { translate } from '../translations/translate';
import { presentAlert } from '../ui/alert';
import { updateUserProfile } from '../user-doc/user-doc-writes';

/** Asks for the minutes of a week. The bounds only guide the field: what was typed is saved. */
export async function showMinutesGoalPrompt(currentMinutes: number, rewardsMember = false): Promise<void> {
  const label = translate('WEEKLY_WORKOUT_MINUTES_GOAL');
  const save = ({ goal }: { goal: string }) => void updateUserProfile({ workoutMinutesGoal: Number(goal) });
  await presentAlert({
    header: translate('CHANGE_MINUTES_GOAL_ALERT'),
    message: rewardsMember ? translate('VIRGIN_PULSE_REWARDS_ALERT') : translate('STRIVE_FOR_150_MINUTES'),
    inputs: [
      { name: 'goal', type: 'number', value: currentMinutes, min: 10, max: 1000, attributes: { 'aria-label': label } },
    ],
    buttons: [
      { text: translate('CANCEL'), role: 'cancel' },
      { text: translate('SAVE'), handler: save },
    ],
  });
}
