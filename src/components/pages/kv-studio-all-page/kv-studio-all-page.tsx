/*
 * Shows the studio's collections, each as a row of class cards with a link to the full collection.
 * The texts and collections are read anew at each render, while the header picture comes
 * separately through a callback that sets the state. Where no collection has classes, placeholders
 * take the place of the rows, so the page keeps no loading state of its own.
 */
import { Component, Host, h, State } from '@stencil/core';
import { trackEvent } from '../../../global/analytics/analytics';
import { translate } from '../../../global/translations/translate';
import { contentImageUrl } from '../../../global/workouts/images';
import { LocalPicture } from '../../../global/workouts/local-picture';
import type { ContentCollection } from '../../../packages/kv-api';
import { renderCardPlaceholders } from '../../shared/catalogue/card-placeholders/card-placeholders';
import {
  classesOf,
  getStudioCategory,
  getStudioCollections,
  renderStudioCard,
  StudioListPage,
  studioRoute,
} from '../../shared/catalogue/studio-parts/studio-parts';
import { CardRow } from '../../shared/lists/kv-scrollable-row/card-row';

/** The studio's landing: a row of classes for each of its collections. */
@Component({ tag: 'kv-studio-all-page', styleUrl: 'kv-studio-all-page.css' })
export class KvStudioAllPage {
  @State() headerBackground?: string;

  private picture = new LocalPicture((address) => (this.headerBackground = address));

  componentWillLoad() {
    // Not awaited, so the page can be drawn without the picture and again once its address is
    // known.
    void this.picture.resolve(contentImageUrl('studio', 'collections'));
  }

  componentDidLoad() {
    trackEvent('viewed_studio_all_page');
  }

  /**
   * The visible text of the link is the same in every row, so the label adds the collection's name
   * for screen readers.
   */
  private renderRow = (collection: ContentCollection) => (
    <section key={collection.slug}>
      <header>
        <div>
          <h2>{collection.name}</h2>
          <p>{collection.shortDescription}</p>
        </div>
        <ion-button
          fill="clear"
          href={studioRoute(collection.slug)}
          aria-label={`${translate('VIEW_ALL')}: ${collection.name}`}
        >
          {translate('VIEW_ALL')}
        </ion-button>
      </header>
      <CardRow>{classesOf(collection).map((studioWorkout) => renderStudioCard(studioWorkout, 'studio'))}</CardRow>
    </section>
  );

  render() {
    // The category may be absent; the empty object then leaves title and description undefined.
    const { name, description } = getStudioCategory() ?? {};
    // Their classes may come later, or be gone.
    const studioCollections = getStudioCollections().filter((collection) => classesOf(collection).length);
    return (
      <Host>
        <StudioListPage title={name} image={this.headerBackground} path={studioRoute()} backHref="/">
          {studioCollections.length ? (
            <main>
              {description && <p class="description">{description}</p>}
              {studioCollections.map(this.renderRow)}
            </main>
          ) : (
            renderCardPlaceholders()
          )}
        </StudioListPage>
      </Host>
    );
  }
}
