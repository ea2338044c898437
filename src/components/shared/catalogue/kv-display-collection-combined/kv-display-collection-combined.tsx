import { Component, h, Prop } from '@stencil/core';
import { getCategoryOrSuperCategory } from '../../../../global/catalogue/selectors';
import type { ReleaseData } from '../../../../global/user-doc/user-doc';

/** The rows of a category or super category. */
@Component({ tag: 'kv-display-collection-combined', styleUrl: 'kv-display-collection-combined.css' })
export class KvDisplayCollectionCombined {
  /** Which category. */
  @Prop() slug?: string;

  /** Decides which cards are marked as new. */
  @Prop() releaseData?: ReleaseData;

  render() {
    // With keys, the row of another collection begins at its first card. Of an emptied one the heading would stay.
    return getCategoryOrSuperCategory(this.slug)?.collections?.map((member) => {
      if (member?.dataType === 'collectionCategories') {
        if (!member.collections?.some(Boolean)) return null;
        return <kv-row-scrollable-collection-category key={member.slug} collectionCategoryObject={member} />;
      }
      if (member?.dataType !== 'collections' || !member.collection?.some(Boolean)) return null;
      return (
        <kv-row-scrollable-collection key={member.slug} collectionObject={member} releaseData={this.releaseData} />
      );
    });
  }
}
