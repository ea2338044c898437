import { WorkoutUtil } from '../../packages/workout-engine';
import { translate } from '../translations/translate';

const workoutUtil = new WorkoutUtil();

/** "4:05", or "1:04:05" from an hour on. */
export const formatClock = (seconds: number): string => workoutUtil.secondsToHms(seconds);

/** Spells out a clock text such as "1:04:05"; parts that are zero are left out. */
export function estimatedTimeText(clock: string): string {
  if (!clock) return '';
  const parts = clock.split(':').map(Number);
  const [hours, minutes, seconds] = [...Array(Math.max(0, 3 - parts.length)).fill(0), ...parts];
  return translate('ESTIMATED_TIME_HR_MIN_SEC', {
    hr: hours ? translate('SMART_HR', { smart_count: hours }) : '',
    min: minutes ? translate('SMART_MIN', { smart_count: minutes }) : '',
    sec: seconds ? translate('SMART_SEC', { smart_count: seconds }) : '',
  });
}

/** "~ 5 minutes": half a minute, one minute, then whole minutes. */
export function approxDurationText(seconds: number): string {
  if (seconds < 36) return `~ ${translate('SMART_SEC', { smart_count: 30 })}`;
  return `~ ${translate('SMART_MIN', { smart_count: Math.max(1, Math.floor(seconds / 60)) })}`;
}
