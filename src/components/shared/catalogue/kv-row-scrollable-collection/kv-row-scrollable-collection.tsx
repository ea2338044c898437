/*
 * Draws a collection as a divider and a row of cards, and keeps the ticks on those cards current.
 * A watch on completions runs while the element is attached, provided that the collection has a
 * slug and is of a kind that shows ticks. What the watch reports goes into state, which draws the
 * cards again.
 */
import { Component, h, Prop, State, Watch } from '@stencil/core';
import { now } from '../../../../global/clock/clock';
import type { ReleaseData } from '../../../../global/user-doc/user-doc';
import type { CompletionMap } from '../../../../global/workouts/collection-progress';
import { watchCompletions } from '../../../../global/workouts/watch-completions';
import type { ContentCollection } from '../../../../packages/kv-api';
import { CardRow } from '../../lists/kv-scrollable-row/card-row';
import { renderCollectionItemCard } from '../render-collection-item-card/render-collection-item-card';

/** Only the days of a challenge and lessons show ticks. */
const showsTicks = ({ collectionType, collectionDataTypes }: ContentCollection) =>
  collectionType === 'challenge' || !!collectionDataTypes?.includes('learningLibrary');

/** A collection as a heading and a row of cards. */
@Component({ tag: 'kv-row-scrollable-collection' })
export class KvRowScrollableCollection {
  /** The collection with its items. */
  @Prop() collectionObject?: ContentCollection;

  /** Decides which cards are marked as new. */
  @Prop() releaseData?: ReleaseData;

  @State() collectionWorkoutsCompleted: CompletionMap = {};

  private stopTicks?: () => void;

  connectedCallback() {
    this.watchTicks();
  }

  disconnectedCallback() {
    this.stopTicks?.();
  }

  /**
   * Called on attachment too, since a Stencil watcher does not run for the first value. The old
   * watch is stopped before another starts; otherwise completions of the former collection could
   * still overwrite those of the present one.
   */
  @Watch('collectionObject')
  watchTicks() {
    this.stopTicks?.();
    const collection = this.collectionObject;
    this.stopTicks =
      collection?.slug && showsTicks(collection)
        ? watchCompletions(collection.slug, (completed) => (this.collectionWorkoutsCompleted = completed))
        : undefined;
  }

  render() {
    if (!this.collectionObject) return null;
    // A collection without a release time counts as 0, long past, and so stays open; a time still
    // ahead of `now()` locks every card in the row.
    const { slug, name, collection, collectionType, releaseTimestamp = 0 } = this.collectionObject;
    return [
      <kv-collection-divider seriesName={name} slug={slug} />,
      <CardRow name={name}>
        {collection?.map((workout, index) =>
          renderCollectionItemCard({
            workout,
            index,
            collectionSlug: slug,
            isChallengeCollection: collectionType === 'challenge',
            locked: releaseTimestamp > now(),
            releaseData: this.releaseData,
            collectionWorkoutsCompleted: this.collectionWorkoutsCompleted,
            enableLongPressToMarkComplete: true,
          }),
        )}
      </CardRow>,
    ];
  }
}
