import { Component, Host, h, State } from '@stencil/core';
import type { WorkoutPlayerSliceState } from '../../../../reducers/workout-player';
import { followWorkout } from '../follow-workout';
import { getCircuitCount } from '../player-rules';

/**
 * What is left of the workout. A circuit's bar has a cell for each item, and gaps for its breaks. Whoever hears the page has
 * the clock beside it: a bar that begins with "100 percent" says the opposite.
 */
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
      <Host aria-hidden="true" style={{ '--left-color': this.color ?? 'var(--color-kv-orange)' }}>
        <ion-progress-bar reversed value={this.percentLeft / 100} />
        <div>
          {this.cells?.map(({ isBreak }) => (
            <i class={{ 'is-break': isBreak }} />
          ))}
        </div>
      </Host>
    );
  }
}
