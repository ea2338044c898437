import { h } from '@stencil/core';
import { EXTERNAL_ACTIVITY_TYPES } from '../../../../global/outside-activities/external-activities';
import type { WorkoutLog } from '../../../../global/workout-logs/workout-log';
import { CUSTOM_WORKOUT_IMAGE, logImageUrl, onLogImageError } from '../../../../global/workouts/images';
import { isHealthPlatformIntegration } from '../../../../stores/health-integrations';

/** An activity's icon in its blue square. */
export const renderActivityIcon = (icon: string, badge?: string) => (
  <span key="icon" class="kv-activity-log-icon">
    <ion-icon name={icon} aria-hidden="true" />
    {badge && <img class="health-platform" src={badge} alt="" />}
  </span>
);

/** What stands for a log: its activity, with the app that recorded it, or the picture of what was played. */
export function renderLogPicture(log: Pick<WorkoutLog, 'activityKey' | 'logType' | 'slug' | 'type'>) {
  const { activityKey, logType, type } = log;
  if (activityKey) {
    const icon = EXTERNAL_ACTIVITY_TYPES[activityKey]?.icon;
    if (isHealthPlatformIntegration(logType) || logType === 'fitbit') {
      return renderActivityIcon(icon ?? 'star-outline', logImageUrl({ logType }));
    }
    if (type === 'external-activity') return renderActivityIcon(icon ?? 'star');
  }
  const image = logImageUrl(log) ?? CUSTOM_WORKOUT_IMAGE;
  return <img key={image} class="kv-activity-log-icon" loading="lazy" src={image} alt="" onError={onLogImageError} />;
}
