import { type FunctionalComponent, h } from '@stencil/core';
import { translate } from '../../../global/translations/translate';
import type { WorkoutPlayerSliceState } from '../../../reducers/workout-player';
import { getCircuitCount, titleClock } from './player-rules';

interface Props {
  workoutPlayer: WorkoutPlayerSliceState;
}

/** The workout's time. Until the workout has started it is the button that changes the length. */
export const PlayerTitle: FunctionalComponent<Props & { onClick: () => void }> = ({ workoutPlayer, onClick }) => {
  const clock = titleClock(workoutPlayer);
  if (clock === undefined) return <span class="title is-words">{translate('LAST_EXERCISE')}</span>;
  if (workoutPlayer.workoutStarted) {
    return (
      <span class="title kv-figure" role="timer">
        {clock}
      </span>
    );
  }
  return (
    <button type="button" class="title kv-figure" title={translate('SELECT_WORKOUT_TIME')} onClick={onClick}>
      {clock}
      <ion-icon name="chevron-down" aria-hidden="true" />
    </button>
  );
};

/** What is left of the workout. A circuit's bar has a cell for each item, and gaps for its breaks. */
export const WorkoutProgress: FunctionalComponent<Props> = ({ workoutPlayer }) => {
  const { exercises, totalWorkoutTimerColor, totalWorkoutTimerPercentage } = workoutPlayer;
  // In whole percents, the bar has nothing to draw in most seconds.
  const shareLeft = Math.round(totalWorkoutTimerPercentage ?? 100) / 100;
  return (
    <div class="workout-progress" style={{ '--left-color': totalWorkoutTimerColor ?? 'var(--color-kv-orange)' }}>
      <ion-progress-bar reversed value={shareLeft} aria-label={translate('WORKOUT_PROGRESS')} />
      {getCircuitCount(workoutPlayer) > 0 && (
        <div class="cells">
          {exercises.map(({ isBreak }) => (
            <i class={isBreak ? 'is-break' : undefined} />
          ))}
        </div>
      )}
    </div>
  );
};
