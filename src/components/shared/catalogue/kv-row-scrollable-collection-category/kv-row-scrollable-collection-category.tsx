/*
 * Turns one category into a divider with its name, followed by a row of cards that lead to its
 * collections. Its output depends on a single property, and without a category it draws nothing.
 */
import { Component, h, Prop } from '@stencil/core';
import { contentImageUrl } from '../../../../global/workouts/images';
import type { ContentCategory, ContentItem } from '../../../../packages/kv-api';
import { CardRow } from '../../lists/kv-scrollable-row/card-row';

/**
 * The slug is key, address and picture at once: `yoga` leads to `/collections/yoga`. As a key it
 * has to be unique within the row.
 */
const renderCollectionCard = ({ slug, name }: ContentItem) => (
  <kv-workout-card
    key={slug}
    role="listitem"
    aria-label={name}
    lowerLabel={name}
    href={`/collections/${slug}`}
    collectionSlug={slug}
    image={contentImageUrl(slug, 'collections')}
  />
);

/** A category inside a super category: a heading and a card for each of its collections. */
@Component({ tag: 'kv-row-scrollable-collection-category' })
export class KvRowScrollableCollectionCategory {
  /** The category with its collections. */
  @Prop() collectionCategoryObject?: ContentCategory;

  render() {
    if (!this.collectionCategoryObject) return null;
    const { slug, name, collections } = this.collectionCategoryObject;
    return [
      <kv-collection-divider seriesName={name} slug={slug} href="discover" />,
      <CardRow name={name}>{collections?.map((collection) => collection && renderCollectionCard(collection))}</CardRow>,
    ];
  }
}
