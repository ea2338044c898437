/*
 * Turns the found items and their collection into headed grids of cards. Grouping comes first;
 * each card then gets its position in the whole collection, which also leads back to its entry in
 * the found list.
 */
import { h } from '@stencil/core';
import { translate } from '../../../global/translations/translate';
import type { ContentCollection } from '../../../packages/kv-api';
import {
  type CollectionItemCardOptions,
  renderCollectionItemCard,
} from '../../shared/catalogue/render-collection-item-card/render-collection-item-card';
import { type FoundItem, groupCollectionItems } from './collection-groups';

type CardOptions = Pick<
  CollectionItemCardOptions,
  'releaseData' | 'collectionWorkoutsCompleted' | 'enableLongPressToMarkComplete' | 'locked'
>;

/**
 * The check for an item comes first, as the in operator throws on null and undefined.
 */
const isForKids = (item: FoundItem) => !!item && 'classification' in item && item.classification === 'kids';

/** A collection's cards in grids, each under its heading. */
export function renderCollectionItemGroups(found: FoundItem[], collection: ContentCollection, options: CardOptions) {
  if (!found.length) return undefined;
  const groups = groupCollectionItems(found, collection);
  const hasHeadings = groups.some(({ key }) => key);
  // One children's item is enough to rule all grids, even without a heading.
  const isRuled = hasHeadings || found.some(isForKids);
  const cardOptions = {
    ...options,
    collectionSlug: collection.slug,
    isChallengeCollection: collection.collectionType === 'challenge',
  };
  return (
    <div class="groups">
      {groups.map(({ key, start, items }) => {
        // In a group that starts at 3, the second card has index 4 and looks at found[4]. If no
        // card is rendered, undefined there leaves a hidden placeholder and null leaves false,
        // which closes the gap.
        const cards = items.map(
          (workout, place) =>
            renderCollectionItemCard({ ...cardOptions, workout, index: start + place }) ??
            // What comes later would push the cards after it along.
            (found[start + place] === undefined && <kv-workout-card aria-hidden="true" />),
        );
        return (
          cards.some(Boolean) && [
            key && <kv-collection-divider seriesName={translate(key)} />,
            // biome-ignore lint/a11y/useSemanticElements: the items are cards with that role, which a list element may not hold
            <div class={{ 'workouts-wrapper-grid': true, ruled: isRuled }} role="list">
              {cards}
            </div>,
          ]
        );
      })}
    </div>
  );
}
