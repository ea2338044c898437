import { Component, Event, type EventEmitter, h, Prop } from '@stencil/core';
import { htmlText } from '../../../../global/html/html-text';
import { contentImageUrl } from '../../../../global/workouts/images';

/** The one collection whose lessons are explained under their names. */
const COLLECTION_WITH_NOTES = 'mindfulness-and-meditations';

/** The card of an article or video. The properties mean what they mean on `kv-workout-card`. */
@Component({ tag: 'kv-learning-library-card', styleUrl: 'kv-learning-library-card.css' })
export class KvLearningLibraryCard {
  @Prop() collectionSlug?: string;
  @Prop() description?: string;
  @Prop() shortDescription?: string;
  @Prop() locked?: boolean;
  @Prop() completed?: boolean;
  @Prop() lowerLabel?: string;
  @Prop() image?: string;
  @Prop() workoutSlug?: string;
  @Prop() overlayTitle?: string;
  @Prop() badgeText?: string | number;
  @Prop() href?: string;
  @Prop() enableLongPress = true;
  @Prop() tickable = false;
  @Prop() componentReady?: () => void;

  /** Bubbles up from the card inside. */
  @Event() longPress!: EventEmitter<void>;

  render() {
    // That of an article from the blog is markup.
    const note = this.collectionSlug === COLLECTION_WITH_NOTES ? htmlText(this.shortDescription) : undefined;
    return (
      <kv-workout-card
        dataType="learningLibrary"
        description={this.description}
        shortDescription={note}
        locked={this.locked}
        completed={this.completed}
        lowerLabel={this.lowerLabel}
        image={this.image || (this.workoutSlug && contentImageUrl(this.workoutSlug, 'learningLibrary'))}
        overlayTitle={this.overlayTitle}
        badgeText={this.badgeText}
        href={this.href}
        enableLongPress={this.enableLongPress}
        tickable={this.tickable}
        componentReady={this.componentReady}
      />
    );
  }
}
