import { Component, Element, h, Listen, Prop, State, Watch } from '@stencil/core';
import { fuzzyFilterByNameOrSlug } from '../../../../../global/catalogue/match-subsequence';
import { kvApi } from '../../../../../global/content/content-client';
import type { CollectionCategoryDoc } from '../../../../../global/content-administration/collection-doc';
import { contentImageUrl } from '../../../../../global/workouts/images';
import type { ContentItem } from '../../../../../packages/kv-api';
import type { TypedSearch } from '../../../../shared/lists/search-list/kv-search-field/kv-search-field';
import { CATEGORY_KINDS, type CategoryType } from '../categories/category-kinds';
import { acceptsMore, renderPicker, renderResultCount, scrollToFirstResult } from './picker';

/** Picks the members of either kind of category and stores nothing: "Save" closes its modal with `{ collectionSlugs }`. */
@Component({ tag: 'kv-add-collection-category', styleUrl: 'picker.css' })
export class KvAddCollectionCategory {
  @Element() el!: HTMLElement;

  @Prop() collectionCategory: CollectionCategoryDoc = {};

  /** Decides what is offered. */
  @Prop() dataType: CategoryType = 'collectionCategories';

  @State() collectionSlugs: string[] = [];
  @State() collections: ContentItem[] = [];
  @State() search?: TypedSearch;

  componentWillLoad() {
    this.collectionSlugs = this.collectionCategory.collectionSlugs ?? [];
    this.loadData();
  }

  @Listen('kvApiDataRefresh', { target: 'window' })
  loadData() {
    this.collections = CATEGORY_KINDS[this.dataType].memberTypes.flatMap((type) => kvApi[type]?.get() ?? []);
  }

  @Watch('search')
  showFirstResult() {
    scrollToFirstResult(this.el);
  }

  render() {
    const { collections, collectionSlugs, search } = this;
    const results = collections.length ? fuzzyFilterByNameOrSlug(collections, search?.key) : undefined;
    return renderPicker(this.el, {
      title: `Edit Collections in ${this.collectionCategory.name || 'Category'}`,
      answer: { collectionSlugs },
      chosen: collectionSlugs.map((slug) => ({
        slug,
        name: collections.find((offer) => offer.slug === slug)?.name,
        image: contentImageUrl(slug, 'collections'),
      })),
      hint: 'Click on results below to add collections',
      onRemove: (position) => (this.collectionSlugs = collectionSlugs.filter((_, at) => at !== position)),
      onReset: () => (this.collectionSlugs = []),
      search: [
        renderResultCount(results),
        <kv-search-field
          placeholder={CATEGORY_KINDS[this.dataType].searchPlaceholder}
          value={search?.text}
          onKvSearch={({ detail }) => (this.search = detail)}
        />,
      ],
      results,
      onPick: ({ slug }) => {
        if (acceptsMore(this.collectionSlugs, [slug])) this.collectionSlugs = [...this.collectionSlugs, slug];
      },
    });
  }
}
