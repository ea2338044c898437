/*
 * Holds the state and the logic behind the modals that choose a category's members. A component
 * creates it with itself as the page, calls `open` with its record, `loadData` when content is
 * refreshed, and `render` for its output. Picks and searches change the private fields here and
 * then ask the page to render again.
 */
import { forceUpdate, h } from '@stencil/core';
import { fuzzyFilterByNameOrSlug } from '../../../../../global/catalogue/match-subsequence';
import { kvApi } from '../../../../../global/content/content-client';
import type { CollectionCategoryDoc } from '../../../../../global/content-administration/collection-doc';
import { contentImageUrl } from '../../../../../global/workouts/images';
import type { ContentItem } from '../../../../../packages/kv-api';
import type { TypedSearch } from '../../../../shared/lists/search-list/kv-search-field/kv-search-field';
import { CATEGORY_KINDS, type CategoryType } from '../categories/category-kinds';
import { acceptsMore, renderPicker, renderResultCount, scrollToFirstResult } from './picker';

/** Picks the members of either kind of category and stores nothing: "Save" closes the modal with the record as it is then. */
export class CategoryPicker {
  /**
   * Plain fields of a class that is no component: Stencil doesn't watch them, so whatever changes
   * them must call forceUpdate.
   */
  private category: CollectionCategoryDoc = {};
  private collectionSlugs: string[] = [];
  private offers: ContentItem[] = [];
  private search?: TypedSearch;

  constructor(
    private readonly page: { el: HTMLElement },
    private readonly dataType: CategoryType,
  ) {}

  open(category: CollectionCategoryDoc = {}) {
    this.category = category;
    this.collectionSlugs = category.collectionSlugs ?? [];
    this.loadData();
  }

  /**
   * Content that isn't there yet counts as no offers; the page calls this again on
   * kvApiDataRefresh. What has been chosen stays.
   */
  loadData() {
    this.offers = CATEGORY_KINDS[this.dataType].memberTypes.flatMap((type) => kvApi[type]?.get() ?? []);
    forceUpdate(this.page);
  }

  /**
   * Takes a new array instead of changing the old one, which may still be the record's own, so
   * "Cancel" leaves the record as it was.
   */
  private choose(collectionSlugs: string[]) {
    this.collectionSlugs = collectionSlugs;
    forceUpdate(this.page);
  }

  private find(search: TypedSearch) {
    this.search = search;
    forceUpdate(this.page);
    scrollToFirstResult(this.page.el);
  }

  render() {
    const { category, collectionSlugs, offers, search } = this;
    const { property, searchPlaceholder } = CATEGORY_KINDS[this.dataType];
    // Undefined shows the loading placeholder, while a search without matches gives an empty list
    // and a count of 0.
    const results = offers.length ? fuzzyFilterByNameOrSlug(offers, search?.key) : undefined;
    return renderPicker(this.page.el, {
      title: `Edit Collections in ${category.name || 'Category'}`,
      answer: { [property]: { ...category, collectionSlugs } },
      chosen: collectionSlugs.map((slug) => ({
        slug,
        name: offers.find((offer) => offer.slug === slug)?.name,
        image: contentImageUrl(slug, 'collections'),
      })),
      hint: 'Click on results below to add collections',
      onRemove: (position) => this.choose(collectionSlugs.filter((_, at) => at !== position)),
      onReset: () => this.choose([]),
      search: [
        renderResultCount(results),
        <kv-search-field
          placeholder={searchPlaceholder}
          value={search?.text}
          onKvSearch={({ detail }) => this.find(detail)}
        />,
      ],
      results,
      // Reads the field, not the copy from this render, so that a quick second pick is checked
      // against the first. With a and b chosen, picking b warns and changes nothing.
      onPick: ({ slug }) => {
        if (acceptsMore(this.collectionSlugs, [slug])) this.choose([...this.collectionSlugs, slug]);
      },
    });
  }
}
