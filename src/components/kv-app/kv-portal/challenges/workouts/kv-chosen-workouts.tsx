/*
 * Shows the chosen workouts as cards, followed by empty places, and asks its parent to remove one
 * by sending the slug. It never changes `slugs` itself. As cards become ready, the row scrolls to
 * the last of them.
 */
import { Component, Event, type EventEmitter, h, Prop } from '@stencil/core';
import { translate } from '../../../../../global/translations/translate';
import { integerRange } from '../../../../../global/utils/lists';
import { searchContent } from '../../../../../global/workouts/lookups';

/**
 * These come after the cards however many there are: three workouts make 3 + 5 places, and none
 * makes the hint and five.
 */
const EMPTY_PLACES = 5;

/** The picker's row of chosen workouts. It follows the newest. */
@Component({ tag: 'kv-chosen-workouts', styleUrl: 'kv-chosen-workouts.css' })
export class KvChosenWorkouts {
  /** In their order. */
  @Prop() slugs: string[] = [];

  /** The slug of a workout that is to go. */
  @Event() kvRemove!: EventEmitter<string>;

  private row?: HTMLKvScrollableRowElement;

  /**
   * Every card calls this when it is ready, but only the last slug scrolls. Cards come first among
   * the `.place` elements, so with three slugs the newest has index 2.
   */
  private followNewest(slug: string) {
    if (slug === this.slugs.at(-1)) void this.row?.scrollToSelectorIndex('.place', this.slugs.length - 1);
  }

  private renderWorkout = (slug: string) => {
    const name = searchContent(slug)?.name;
    return (
      <div key={slug} class="place">
        <kv-workout-card workoutSlug={slug} lowerLabel={name} componentReady={() => this.followNewest(slug)} />
        <ion-button
          fill="clear"
          color="danger"
          aria-label={translate('REMOVE_ITEM', { name: name ?? slug })}
          onClick={() => this.kvRemove.emit(slug)}
        >
          <ion-icon slot="icon-only" name="remove-circle" aria-hidden="true" />
        </ion-button>
      </div>
    );
  };

  render() {
    return (
      <kv-scrollable-row ref={(row) => (this.row = row)}>
        <span>
          {this.slugs.map(this.renderWorkout)}
          {!this.slugs.length && (
            <div key="hint" class="place empty">
              {translate('CLICK_RESULTS_TO_ADD')}
            </div>
          )}
          {integerRange(1, EMPTY_PLACES).map((place) => (
            <div key={place} class="place empty" />
          ))}
        </span>
      </kv-scrollable-row>
    );
  }
}
