import { Component, Host, h, State } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import type { WorkoutPlayerSliceState } from '../../../../reducers/workout-player';
import { followWorkout } from '../follow-workout';
import { getCircuitCount } from '../player-rules';

/** What is left of the workout. A circuit's bar has a cell for each item, and gaps for its breaks. */
@Component({ tag: 'kv-player-progress', styleUrl: 'kv-player-progress.css' })
export class KvPlayerProgress {
  @State() percentLeft = 100;
  @State() color: string | null = null;
  @State() cells: WorkoutPlayerSliceState['exercises'] | undefined;

  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = followWorkout(this, (snapshot) => ({
      // In whole percents, the bar has nothing to draw in most seconds.
      percentLeft: Math.round(snapshot.totalWorkoutTimerPercentage ?? 100),
      color: snapshot.totalWorkoutTimerColor,
      cells: getCircuitCount(snapshot) ? snapshot.exercises : undefined,
    }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  render() {
    return (
      <Host style={{ '--left-color': this.color ?? 'var(--color-kv-orange)' }}>
        <ion-progress-bar reversed value={this.percentLeft / 100} aria-label={translate('WORKOUT_PROGRESS')} />
        <div>
          {this.cells?.map(({ isBreak }) => (
            <i class={{ 'is-break': isBreak }} />
          ))}
        </div>
      </Host>
    );
  }
}
