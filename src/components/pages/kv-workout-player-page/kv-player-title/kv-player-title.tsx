/*
 * Shows the workout's clock in one of three forms: a fixed text when titleClock gives no clock, a
 * plain timer once the workout has started, and a button before that. The button changes nothing
 * itself; it emits changeLength, on which the page pauses the workout and opens the time
 * selection.
 */
import { Component, Event, type EventEmitter, h, State } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import { followWorkout } from '../follow-workout';
import { titleClock } from '../player-rules';

/** The workout's time. Until the workout has started it is the button that changes the length. */
@Component({ tag: 'kv-player-title', styleUrl: 'kv-player-title.css' })
export class KvPlayerTitle {
  @State() clock: string | undefined;
  @State() workoutStarted = false;

  @Event() changeLength!: EventEmitter<void>;

  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = followWorkout(this, (snapshot) => ({
      clock: titleClock(snapshot),
      workoutStarted: !!snapshot.workoutStarted,
    }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  render() {
    // Comes first, so a missing clock wins whether or not the workout has started. Only undefined
    // counts as missing.
    if (this.clock === undefined) return <p>{translate('LAST_EXERCISE')}</p>;
    if (this.workoutStarted) {
      return (
        <span class="kv-figure" role="timer">
          {this.clock}
        </span>
      );
    }
    return (
      <button
        type="button"
        class="kv-figure"
        title={translate('SELECT_WORKOUT_TIME')}
        onClick={() => this.changeLength.emit()}
      >
        {this.clock}
        <ion-icon name="chevron-down" aria-hidden="true" />
      </button>
    );
  }
}
