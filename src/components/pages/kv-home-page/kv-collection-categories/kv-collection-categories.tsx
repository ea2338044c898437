/*
 * Lets the member browse collections by category: a row of pills, then the rows and the link of
 * the one category that is chosen. The chosen slug is the only state. A tap on a pill sets it
 * directly, while the heading opens a sheet whose answer sets it, and either way the next render
 * looks the category up again. The list comes from getHomeCategories at each render, so nothing
 * here keeps a copy that could go stale.
 */
import { Component, Element, h, Prop, State } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import { presentModal } from '../../../../global/ui/modals';
import type { ReleaseData } from '../../../../global/user-doc/user-doc';
import { sleep } from '../../../../global/utils/sleep';
import { categoryIconUrl } from '../../../../global/workouts/images';
import type { ContentCategory } from '../../../../packages/kv-api';
import { collectionCategorySlugOrder, getHomeCategories } from './categories';

const SHEET = {
  cssClass: 'collection-categories-modal',
  breakpoints: [0, 0.25, 0.45, 0.65, 0.85, 0.95],
  initialBreakpoint: 0.85,
  // Else the last categories lie below the screen's edge, where scrolling doesn't bring them.
  expandToScroll: false,
};

/** The new rows are drawn before the pills move. */
const PILL_DELAY_MS = 100;

/** Browsing by category: a pill for each, and the rows of the chosen one. */
@Component({ tag: 'kv-collection-categories', styleUrl: 'kv-collection-categories.css' })
export class KvCollectionCategories {
  @Element() el!: HTMLKvCollectionCategoriesElement;

  /** Decides which cards are marked as new. */
  @Prop() releaseData?: ReleaseData;

  /**
   * Starts with the first slug of the fixed order. If the home categories don't contain it, no
   * pill is pressed, and neither rows nor link are drawn until the member picks one.
   */
  @State() collectionCategoryClicked = collectionCategorySlugOrder[0];

  /**
   * Closing the sheet without a choice yields no slug and leaves everything as it was.
   */
  private async chooseInSheet() {
    const slug = await this.askForCategory();
    if (!slug) return;
    this.collectionCategoryClicked = slug;
    await sleep(PILL_DELAY_MS);
    // The pill is found by its data-slug, so that attribute has to stay in step with renderPill.
    // Centring works along the row only; "nearest" keeps the feed from moving up or down more than
    // it must.
    this.el.querySelector(`[data-slug="${slug}"]`)?.scrollIntoView({ inline: 'center', block: 'nearest' });
  }

  /**
   * The sheet gets the current choice along with the list, and the promise resolves with the
   * picked slug.
   */
  private askForCategory() {
    const { collectionCategoryClicked } = this;
    const collectionCategories = getHomeCategories();
    return presentModal<string>(
      'kv-collection-categories-modal',
      { collectionCategories, collectionCategoryClicked },
      { ...SHEET, htmlAttributes: { 'aria-label': translate('COLLECTION_CATEGORIES') } },
    );
  }

  /**
   * An arrow property, because render hands it to map without its object and it still needs this
   * for the pressed state and the click.
   */
  private renderPill = ({ slug, name }: ContentCategory) => (
    <li key={slug}>
      <button
        type="button"
        data-slug={slug}
        aria-pressed={String(slug === this.collectionCategoryClicked)}
        onClick={() => (this.collectionCategoryClicked = slug)}
      >
        {name}
      </button>
    </li>
  );

  render() {
    const collectionCategories = getHomeCategories();
    // Undefined for a slug that is not among the home categories; the rows and the link below both
    // depend on it.
    const chosen = collectionCategories.find(({ slug }) => slug === this.collectionCategoryClicked);
    return [
      <h2>
        <button type="button" aria-haspopup="dialog" onClick={() => this.chooseInSheet()}>
          {translate('WORKOUT_COLLECTIONS')} <span class="more">{translate('VIEW_ALL')}</span>
        </button>
      </h2>,
      <ul class="pills scrollable-row" aria-label={translate('COLLECTION_CATEGORIES')}>
        {collectionCategories.map(this.renderPill)}
      </ul>,
      chosen && <kv-display-collection-combined slug={chosen.slug} releaseData={this.releaseData} />,
      chosen && (
        <a class="category-link" href={`/discover/${chosen.slug}`}>
          <ion-icon class="symbol" src={categoryIconUrl(chosen.slug)} aria-hidden="true" />
          <span class="words">
            <strong>{chosen.name}</strong> <span class="more">{translate('VIEW_COLLECTION')}</span>
          </span>
          <ion-icon name="chevron-forward" aria-hidden="true" />
        </a>
      ),
    ];
  }
}
