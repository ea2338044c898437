import { Component, Event, type EventEmitter, h, Prop } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import { integerRange } from '../../../../global/utils/lists';

export interface ChosenCard {
  slug: string;
  name?: string;
  /** The picture of the workout with this slug unless given. */
  image?: string;
}

const EMPTY_PLACES = 5;

/** A picker's row of what was chosen. It follows the newest. */
@Component({ tag: 'kv-chosen-cards', styleUrl: 'kv-chosen-cards.css' })
export class KvChosenCards {
  /** In their order. */
  @Prop() cards: ChosenCard[] = [];

  /** Stands in the first place while nothing is chosen. */
  @Prop() hint?: string;

  /** The position of a card that is to go. */
  @Event() kvRemove!: EventEmitter<number>;

  private row?: HTMLKvScrollableRowElement;

  private followNewest(position: number) {
    if (position === this.cards.length - 1) void this.row?.scrollToSelectorIndex('.place', position);
  }

  private renderCard = ({ slug, name, image }: ChosenCard, position: number) => (
    <div key={slug} class="place">
      <kv-workout-card
        workoutSlug={slug}
        image={image}
        lowerLabel={name}
        componentReady={() => this.followNewest(position)}
      />
      <ion-button
        fill="clear"
        color="danger"
        aria-label={translate('REMOVE_ITEM', { name: name ?? slug })}
        onClick={() => this.kvRemove.emit(position)}
      >
        <ion-icon slot="icon-only" name="remove-circle" aria-hidden="true" />
      </ion-button>
    </div>
  );

  render() {
    return (
      <kv-scrollable-row ref={(row) => (this.row = row)}>
        <span>
          {this.cards.map(this.renderCard)}
          {!this.cards.length && (
            <div key="hint" class="place empty">
              {this.hint}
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
