import { Component, Host, h, Listen, Prop, State, Watch } from '@stencil/core';
import { trackEvent } from '../../../global/analytics/analytics';
import { kvApi } from '../../../global/content/content-client';
import { contentImageUrl } from '../../../global/workouts/images';
import { LocalPicture } from '../../../global/workouts/local-picture';
import type { ContentCollection, StudioWorkout } from '../../../packages/kv-api';
import { renderCardPlaceholders } from '../../shared/catalogue/card-placeholders/card-placeholders';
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

  @State() collection?: ContentCollection;
  @State() studioWorkouts: StudioWorkout[] = [];
  @State() headerBackground?: string;

  private picture = new LocalPicture((address) => (this.headerBackground = address));

  @Watch('collectionSlug')
  @Listen('kvApiDataRefresh', { target: 'window' })
  readContent() {
    this.collection = kvApi.collections?.get(this.collectionSlug);
    this.studioWorkouts = classesOf(this.collection);
    void this.picture.resolve(contentImageUrl(this.collectionSlug, 'collections'));
  }

  componentWillLoad() {
    this.readContent();
  }

  componentDidLoad() {
    trackEvent('viewed_studio_collection_page');
  }

  private renderClasses() {
    const { collection, studioWorkouts } = this;
    if (kvApi.collections && !collection) return renderNoCollection();
    if (!studioWorkouts.length) return renderCardPlaceholders();
    return (
      <main>
        {collection?.description && <p class="description">{collection.description}</p>}
        <ul class="workouts-wrapper-grid">
          {studioWorkouts.map((studioWorkout) => renderStudioCard(studioWorkout, this.collectionSlug))}
        </ul>
      </main>
    );
  }

  render() {
    return (
      <Host>
        <StudioListPage
          title={this.collection?.name}
          image={this.headerBackground}
          path={studioRoute(this.collectionSlug)}
          backHref={studioRoute()}
        >
          {this.renderClasses()}
        </StudioListPage>
      </Host>
    );
  }
}
