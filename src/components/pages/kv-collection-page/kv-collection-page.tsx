import { Component, h, Listen, Prop, State, Watch } from '@stencil/core';
import { kvApi } from '../../../global/content/content-client';
import { translate } from '../../../global/translations/translate';
import { isNewRelease } from '../../../global/user-doc/release-data';
import type { ReleaseData } from '../../../global/user-doc/user-doc';
import { resetCollectionCompletions } from '../../../global/workout-logs/collection-completions';
import type { CompletionMap } from '../../../global/workouts/collection-progress';
import { contentImageUrl } from '../../../global/workouts/images';
import { LocalPicture } from '../../../global/workouts/local-picture';
import { searchContent } from '../../../global/workouts/lookups';
import { watchCompletions } from '../../../global/workouts/watch-completions';
import type { ContentCollection, IndexedItem } from '../../../packages/kv-api';
import { appStore } from '../../../stores/app-store';
import { renderCardPlaceholders } from '../../shared/catalogue/card-placeholders/card-placeholders';
import {
  KIDS_COLLECTION,
  renderHeaderBadge,
  renderNoCollection,
  renderShareCollection,
  trackCollectionsViewed,
} from '../../shared/catalogue/collection-frame';
import { PicturePage } from '../../shared/page-frames/picture-page/picture-page';
import { showMskDisclaimerIfNeeded, showPtDisclaimerIfNeeded } from './disclaimers/show-disclaimers';
import { renderCollectionItemGroups } from './render-collection-item-groups';

/** These have a title even where the content has no collection for them. */
const CATEGORY_SLUGS = ['strength', 'cardio', 'yoga', 'stretching'];

const categoryTitle = (slug: string) =>
  CATEGORY_SLUGS.includes(slug) ? translate('CATEGORY_WORKOUTS', { category: translate(slug.toUpperCase()) }) : '';

/** One collection as a grid of cards; a challenge with its days and ticks. */
@Component({ tag: 'kv-collection-page', styleUrl: 'kv-collection-page.css' })
export class KvCollectionPage {
  /** From the address. */
  @Prop() collectionSlug = '';

  @State() collection?: ContentCollection;
  @State() isContentLoaded = false;
  /** What the content has for each entry of the collection. */
  @State() collectionWorkouts: (IndexedItem | undefined)[] = [];
  @State() collectionWorkoutsCompleted: CompletionMap = {};
  @State() headerBackground?: string;
  @State() showNewBadgeInHeader = false;
  @State() releaseData: ReleaseData | undefined;

  dismissedPtDisclaimer = false;
  dismissedMSKDisclaimer = false;

  private picture = new LocalPicture((address) => (this.headerBackground = address));
  private releaseStore?: () => void;
  private stopTicks?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ user, localSettings }) => ({
      releaseData: user.meta?.releaseData,
      dismissedPtDisclaimer: localSettings.dismissedPtDisclaimer,
      dismissedMSKDisclaimer: localSettings.dismissedMSKDisclaimer,
    }));
    this.watchTicks();
  }

  componentWillLoad() {
    this.open();
  }

  disconnectedCallback() {
    this.releaseStore?.();
    this.stopTicks?.();
  }

  @Watch('collectionSlug')
  watchTicks() {
    this.stopTicks?.();
    this.stopTicks = watchCompletions(this.collectionSlug, (ticks) => (this.collectionWorkoutsCompleted = ticks));
  }

  /** What happens once for each collection, unlike `refresh`. */
  @Watch('collectionSlug')
  open() {
    this.show(kvApi.collections?.get(this.collectionSlug));
    this.showNewBadgeInHeader = this.collectionWorkouts.some((item) =>
      isNewRelease(this.releaseData, item?.releaseTimestamp, kvApi.previousReleaseTimestamp),
    );
    trackCollectionsViewed([this.collectionSlug]);
    this.showDisclaimers();
  }

  /** A notice that went with the page, unaccepted, comes back with it. */
  @Listen('ionViewWillEnter')
  showDisclaimers() {
    void showPtDisclaimerIfNeeded(this.collectionSlug, this.dismissedPtDisclaimer);
    void showMskDisclaimerIfNeeded(this.collectionSlug, this.dismissedMSKDisclaimer);
  }

  @Listen('kvApiDataRefresh', { target: 'window' })
  refresh() {
    this.show(kvApi.collections?.get(this.collectionSlug) ?? this.collection);
  }

  private show(collection?: ContentCollection) {
    this.collection = collection;
    this.isContentLoaded = !!kvApi.collections;
    this.collectionWorkouts = collection?.collectionItems?.map(({ slug }) => searchContent(slug)) ?? [];
    void this.picture.resolve(collection && contentImageUrl(collection.slug, 'collections'));
  }

  private renderItems(collection: ContentCollection) {
    const { collectionWorkouts, collectionWorkoutsCompleted, releaseData } = this;
    const isChallenge = collection.collectionType === 'challenge';
    const isDone =
      isChallenge &&
      !!kvApi.learningLibrary &&
      collectionWorkouts.every((item) => !item || collectionWorkoutsCompleted[item.slug]);
    return [
      <p class={{ introduction: true, done: isDone }} role="status">
        {isDone ? translate('COMPLETED_CHALLENGE') : collection.description}
      </p>,
      renderCollectionItemGroups(collectionWorkouts, collection, {
        releaseData,
        collectionWorkoutsCompleted,
        enableLongPressToMarkComplete: isChallenge,
      }),
      isChallenge && (
        <ion-button
          class="reset"
          expand="block"
          fill="outline"
          onClick={() => resetCollectionCompletions(this.collectionSlug)}
        >
          {translate('RESET_PLAN')}
        </ion-button>
      ),
    ];
  }

  private renderWithoutItems() {
    // The lessons come last.
    if (!this.isContentLoaded || (this.collection && !kvApi.learningLibrary)) return renderCardPlaceholders();
    return renderNoCollection();
  }

  render() {
    const { collection, collectionSlug } = this;
    const title = collection?.name ?? categoryTitle(collectionSlug);
    return (
      <PicturePage
        title={title}
        image={this.headerBackground}
        buttons={renderShareCollection(`/collections/${collectionSlug}`, title)}
        onPicture={renderHeaderBadge(collectionSlug, this.showNewBadgeInHeader)}
      >
        <main key={collectionSlug}>
          {collectionSlug === KIDS_COLLECTION && <kv-youth-banner />}
          {collection && this.collectionWorkouts.some(Boolean)
            ? this.renderItems(collection)
            : this.renderWithoutItems()}
        </main>
      </PicturePage>
    );
  }
}
