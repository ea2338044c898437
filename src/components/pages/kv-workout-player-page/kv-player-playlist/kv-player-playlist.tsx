/*
 * Draws the workout's exercises as a row of picture buttons and keeps the current one in the
 * middle. The store subscription copies four fields of the player's state into component state, a
 * change in them leads to a new drawing, and after the drawing the strip scrolls if the index has
 * moved. A tap only dispatches its index; the highlight moves once the store reports that index
 * back.
 */
import { Component, Element, Host, h, State } from '@stencil/core';
import { playExerciseIndex } from '../../../../actions/workout-player';
import { translate } from '../../../../global/translations/translate';
import type { WorkoutPlayerSliceState } from '../../../../reducers/workout-player';
import { appStore, type Dispatched } from '../../../../stores/app-store';
import { followWorkout } from '../follow-workout';

/** The items of the workout in a strip of pictures; a tap jumps to one. */
@Component({ tag: 'kv-player-playlist', styleUrl: 'kv-player-playlist.css' })
export class KvPlayerPlaylist {
  @Element() el!: HTMLKvPlayerPlaylistElement;

  @State() exercises: WorkoutPlayerSliceState['exercises'] = [];
  @State() currentExerciseIndex: WorkoutPlayerSliceState['currentExerciseIndex'] = 0;
  @State() showPlaylist = true;
  @State() totalWorkoutTimerColor: string | null = null;

  playExerciseIndex!: Dispatched<typeof playExerciseIndex>;

  private releaseStore?: () => void;
  /**
   * The index last centred. It starts undefined, so that the first drawing centres index 0 too. It
   * is no state, because writing it must not cause another drawing.
   */
  private centredIndex?: number | null;

  connectedCallback() {
    appStore.mapDispatchToProps(this, { playExerciseIndex });
    this.releaseStore = followWorkout(this, (snapshot) => ({
      exercises: snapshot.exercises,
      currentExerciseIndex: snapshot.currentExerciseIndex,
      showPlaylist: snapshot.showPlaylist,
      totalWorkoutTimerColor: snapshot.totalWorkoutTimerColor,
    }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  /** After the drawing, since the list may have changed along with the index. */
  componentDidRender() {
    // The colour and the open flag cause drawings as well. Without this check each of those would
    // pull the strip back from where the member had scrolled it.
    if (this.centredIndex === this.currentExerciseIndex) return;
    this.centredIndex = this.currentExerciseIndex;
    this.scrollToActiveExerciseCard();
  }

  private scrollToActiveExerciseCard() {
    const card = this.el.querySelector<HTMLElement>('[aria-current]');
    // A strip 400 wide with a card 100 wide at 600 scrolls to 600 - (400 - 100) / 2 = 450. For the
    // first cards the result is negative, and the browser stops at 0.
    if (card) this.el.scrollTo({ left: card.offsetLeft - (this.el.clientWidth - card.offsetWidth) / 2 });
  }

  render() {
    return (
      <Host
        role="group"
        aria-label={translate('PLAYLIST')}
        class={{ 'is-open': this.showPlaylist }}
        style={{ '--current-color': this.totalWorkoutTimerColor ?? 'var(--color-kv-orange)' }}
      >
        {this.exercises.map(({ name, url }, index) => (
          <button
            type="button"
            aria-current={index === this.currentExerciseIndex ? 'step' : undefined}
            onClick={() => this.playExerciseIndex(index)}
          >
            <img src={url} alt="" loading="lazy" draggable={false} />
            <ion-icon name="play" aria-hidden="true" />
            <span>{name}</span>
          </button>
        ))}
      </Host>
    );
  }
}
