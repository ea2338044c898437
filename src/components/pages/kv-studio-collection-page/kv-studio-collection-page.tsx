/*
 * Shows the classes of the collection named by the slug as a grid, in the frame for the studio's
 * lists. Content and picture both follow the slug at each render, so one element can go from one
 * collection to another. A missing or empty collection is left to the general view for that case.
 */
import { Component, Host, h, Prop, State } from '@stencil/core';
import { trackEvent } from '../../../global/analytics/analytics';
import { contentOf, findContent } from '../../../global/content/content';
import { contentImageUrl } from '../../../global/workouts/images';
import { LocalPicture } from '../../../global/workouts/local-picture';
import type { ContentCollection } from '../../../packages/kv-api';
import { renderNoCollection } from '../../shared/catalogue/collection-frame';
import {
  classesOf,
  renderStudioCard,
  StudioListPage,
  studioRoute,
} from '../../shared/catalogue/studio-parts/studio-parts';

/** All classes of one of the studio's collections. */
@Component({ tag: 'kv-studio-collection-page', styleUrl: 'kv-studio-collection-page.css' })
export class KvStudioCollectionPage {
  @Prop() collectionSlug!: string;

  @State() headerBackground?: string;

  private picture = new LocalPicture((address) => (this.headerBackground = address));

  /**
   * Done before each render and not just on load, so that a new slug brings its own picture. It
   * runs again with the same address after the picture itself has caused a render.
   */
  componentWillRender() {
    void this.picture.resolve(contentImageUrl(this.collectionSlug, 'collections'));
  }

  componentDidLoad() {
    trackEvent('viewed_studio_collection_page');
  }

  private renderClasses(collection?: ContentCollection | null) {
    const studioWorkouts = classesOf(collection);
    if (!collection || !studioWorkouts.length) {
      // With the classes loaded, a collection that has none gives null, and one that was not found
      // gives what findContent returned. Before that, the falsy result of contentOf is passed on
      // instead.
      return renderNoCollection(contentOf('studioWorkouts') && collection && null);
    }
    return (
      <main>
        {collection.description && <p class="description">{collection.description}</p>}
        <ul class="workouts-wrapper-grid">
          {studioWorkouts.map((studioWorkout) => renderStudioCard(studioWorkout, this.collectionSlug))}
        </ul>
      </main>
    );
  }

  render() {
    const collection = findContent('collections', this.collectionSlug);
    return (
      <Host>
        <StudioListPage
          title={collection?.name}
          image={this.headerBackground}
          path={studioRoute(this.collectionSlug)}
          backHref={studioRoute()}
        >
          {this.renderClasses(collection)}
        </StudioListPage>
      </Host>
    );
  }
}
