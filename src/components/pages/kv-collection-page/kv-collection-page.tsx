import { Component, h, Listen, Prop, State, Watch } from '@stencil/core';
import { findContent } from '../../../global/content/content';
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
import type { ContentCollection } from '../../../packages/kv-api';
import { appStore } from '../../../stores/app-store';
import {
  KIDS_COLLECTION,
  renderHeaderBadge,
  renderNoCollection,
  renderShareCollection,
  trackCollectionsViewed,
} from '../../shared/catalogue/collection-frame';
import { PicturePage } from '../../shared/page-frames/picture-page/picture-page';
import type { FoundItem } from './collection-groups';
import { showMskDisclaimerIfNeeded, showPtDisclaimerIfNeeded } from './disclaimers/show-disclaimers';
import { renderCollectionItemGroups } from './render-collection-item-groups';

/** These have a title even where the content has no collection for them. */
const CATEGORY_SLUGS = ['strength', 'cardio', 'yoga', 'stretching'];

/**
 * For yoga this translates YOGA and puts it into the category title. Other slugs give an empty
 * string.
 */
const categoryTitle = (slug: string) =>
  CATEGORY_SLUGS.includes(slug) ? translate('CATEGORY_WORKOUTS', { category: translate(slug.toUpperCase()) }) : '';

/** What the content has for each entry of the collection. */
const itemsOf = (collection?: ContentCollection | null): FoundItem[] =>
  collection?.collectionItems?.map(({ slug }) => searchContent(slug)) ?? [];

/** One collection as a grid of cards; a challenge with its days and ticks. */
@Component({ tag: 'kv-collection-page', styleUrl: 'kv-collection-page.css' })
export class KvCollectionPage {
  /** From the address. */
  @Prop() collectionSlug = '';

  @State() collectionWorkoutsCompleted: CompletionMap = {};
  @State() headerBackground?: string;
  @State() showNewBadgeInHeader = false;
  @State() releaseData: ReleaseData | undefined;

  /**
   * Plain fields, not state: they decide about a notice and never change what is rendered.
   */
  dismissedPtDisclaimer = false;
  dismissedMSKDisclaimer = false;

  /**
   * The picture reports its address through this callback, and writing the state renders the
   * header with it.
   */
  private picture = new LocalPicture((address) => (this.headerBackground = address));
  private releaseStore?: () => void;
  private stopTicks?: () => void;

  connectedCallback() {
    // Mapped here, ahead of componentWillLoad, because open reads the release data and both flags.
    this.releaseStore = appStore.mapStateToProps(this, ({ user, localSettings }) => ({
      releaseData: user.meta?.releaseData,
      dismissedPtDisclaimer: localSettings.dismissedPtDisclaimer,
      dismissedMSKDisclaimer: localSettings.dismissedMSKDisclaimer,
    }));
    // An element that is attached again gets no second componentWillLoad, so the ticks ended by
    // disconnectedCallback must start from here.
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
    // Ends the former watch first; otherwise ticks of the previous collection could overwrite
    // those of the present one.
    this.stopTicks?.();
    this.stopTicks = watchCompletions(this.collectionSlug, (ticks) => (this.collectionWorkoutsCompleted = ticks));
  }

  /** What happens once for each collection, not whenever content arrives. */
  @Watch('collectionSlug')
  open() {
    // Entries without an item pass an undefined timestamp. Without a collection the list is empty
    // and the badge stays off.
    this.showNewBadgeInHeader = itemsOf(this.collection).some((item) =>
      isNewRelease(this.releaseData, item?.releaseTimestamp, kvApi.previousReleaseTimestamp),
    );
    trackCollectionsViewed([this.collectionSlug]);
    this.showDisclaimers();
  }

  /** A notice that went with the page, unaccepted, comes back with it. */
  @Listen('ionViewWillEnter')
  showDisclaimers() {
    // The two ask for different slugs, so at most one notice opens. Neither is awaited, which
    // keeps loading from waiting for the member's answer.
    void showPtDisclaimerIfNeeded(this.collectionSlug, this.dismissedPtDisclaimer);
    void showMskDisclaimerIfNeeded(this.collectionSlug, this.dismissedMSKDisclaimer);
  }

  componentWillRender() {
    // Runs before each render, so the picture follows both a new slug and a collection that
    // arrives late.
    void this.picture.resolve(this.collection ? contentImageUrl(this.collectionSlug, 'collections') : undefined);
  }

  private get collection() {
    return findContent('collections', this.collectionSlug);
  }

  private renderItems(collection: ContentCollection, items: FoundItem[]) {
    const { collectionWorkoutsCompleted, releaseData } = this;
    const isChallenge = collection.collectionType === 'challenge';
    // A null item is passed over; an undefined one looks up the empty key and keeps the challenge
    // open. With [null, legs] and legs ticked it is done, with [undefined, legs] it is not. An
    // empty list would count as done, but render calls this only when at least one item was found.
    const isDone = isChallenge && items.every((item) => item === null || collectionWorkoutsCompleted[item?.slug ?? '']);
    return [
      <p class={{ introduction: true, done: isDone }} role="status">
        {isDone ? translate('COMPLETED_CHALLENGE') : collection.description}
      </p>,
      renderCollectionItemGroups(items, collection, {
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

  render() {
    const { collection, collectionSlug } = this;
    const items = itemsOf(collection);
    const title = collection?.name ?? categoryTitle(collectionSlug);
    // The key replaces the main element when the slug changes instead of patching the old cards.
    // If no item was found, renderNoCollection gets undefined while an entry is pending, null if
    // the collection exists but its entries are all lacking or it has none, and otherwise what the
    // lookup gave for the collection.
    return (
      <PicturePage
        title={title}
        image={this.headerBackground}
        buttons={renderShareCollection(`/collections/${collectionSlug}`, title)}
        onPicture={renderHeaderBadge(collectionSlug, this.showNewBadgeInHeader)}
      >
        <main key={collectionSlug}>
          {collectionSlug === KIDS_COLLECTION && <kv-youth-banner />}
          {collection && items.some(Boolean)
            ? this.renderItems(collection, items)
            : renderNoCollection(items.includes(undefined) ? undefined : collection && null)}
        </main>
      </PicturePage>
    );
  }
}
