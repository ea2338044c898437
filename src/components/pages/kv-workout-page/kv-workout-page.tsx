/*
 * Shows one item before it is played and decides what its main button does: follow a link, ask for
 * a length, open the paywall, edit an empty workout or mark a lesson as viewed. getWorkout finds
 * the item, and sessionObjectLoaded passes it on to the picture, the last log, the page title, the
 * player and the offer of a copy. The store tells whose a custom workout is, possibly later than
 * the item arrives, so getWorkout runs again when that changes. Reads share one PageReads, which
 * is ended when the page disconnects.
 */
import { Component, Element, Fragment, Host, h, Listen, Prop, State, Watch } from '@stencil/core';
import { isSameDay } from 'date-fns';
import { confirmDeleteWorkout } from '../../../actions/confirm-delete-workout';
import { subscribeToCustomEditWorkouts } from '../../../actions/custom-workouts';
import { editHydratedWorkout, editOwnWorkout } from '../../../actions/edit-workout';
import { playPlanWorkout } from '../../../actions/plan-workout';
import { loadWorkout } from '../../../actions/workout-player';
import { AnalyticsEvent, trackEvent } from '../../../global/analytics/analytics';
import { now, onDayChange, today } from '../../../global/clock/clock';
import { attempt } from '../../../global/cloud/attempt';
import type { CustomWorkoutDoc } from '../../../global/custom-workouts/custom-workout';
import { isOwnWorkout } from '../../../global/custom-workouts/custom-workout-documents';
import { openCustomWorkoutEditor } from '../../../global/custom-workouts/open-editor';
import { isFavorite } from '../../../global/favorites/favorites';
import { logLessonView } from '../../../global/learning-library/learning-library';
import { leavePage } from '../../../global/pages/leave-page';
import { PageReads } from '../../../global/pages/page-reads';
import { showSubscribeModal } from '../../../global/paywall/paywall';
import { updatePageMeta } from '../../../global/routing/page-meta';
import { isPageShown } from '../../../global/routing/shown-page';
import { translate } from '../../../global/translations/translate';
import { presentStackModal } from '../../../global/ui/modals';
import { getLatestLogForSlug } from '../../../global/workout-logs/workout-log-store';
import { cachedContentImageUrl, contentImageUrl } from '../../../global/workouts/images';
import { findWorkoutBySlug } from '../../../global/workouts/lookups';
import { collectionRoute, isCustomWorkoutId, workoutRoute } from '../../../global/workouts/slugs';
import type { ContentWorkout, LearningLibraryItem } from '../../../packages/kv-api';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { renderNoCollection } from '../../shared/catalogue/collection-frame';
import { PicturePage, renderShareButton } from '../../shared/page-frames/picture-page/picture-page';
import { renderItemDetails } from './item-details';
import { renderOnPicture } from './on-picture';
import { askCustomization, askPlanMinutes } from './questions';
import {
  canCustomize,
  isLesson,
  type ScrollPosition,
  type ShownItem,
  selectLabelKey,
  selectOutcome,
  selectRoute,
  showsFooter,
} from './shown-item';

/** A workout, class, meditation or lesson before it is played. */
@Component({ tag: 'kv-workout-page', styleUrl: 'kv-workout-page.css' })
export class KvWorkoutPage {
  @Element() el!: HTMLElement;

  /** Where the item was opened from; it goes into the log. */
  @Prop() collectionSlug!: string;

  /** The item's slug, or the id of a custom workout. */
  @Prop() workoutSlug!: string;

  /** Nothing while it may be on its way, and null when there is none. */
  @State() sessionObject?: ShownItem | null;
  /**
   * Set by a read of its own after the item is there, so the page can draw before the picture's
   * address is known.
   */
  @State() headerBackground?: string;
  /** When the member last completed or viewed the item, in milliseconds. */
  @State() lastDoneAt?: number;
  /**
   * Written by setFooterVisibility, and directly by submitMarkAsReadLog when a lesson has just
   * been counted.
   */
  @State() isFooterHidden = false;

  @State() authLoaded = false;
  @State() isAuthenticated = false;
  @State() shouldShowPaywall = false;
  @State() customWorkoutsLoaded = false;
  /** The member's document of this workout, when it is their own. */
  @State() ownWorkout: CustomWorkoutDoc | undefined;

  /**
   * This and the other actions below are filled by mapDispatchToProps in connectedCallback and
   * can't be called before that.
   */
  loadWorkout!: Dispatched<typeof loadWorkout>;
  playPlanWorkout!: Dispatched<typeof playPlanWorkout>;
  editHydratedWorkout!: Dispatched<typeof editHydratedWorkout>;
  editOwnWorkout!: Dispatched<typeof editOwnWorkout>;
  confirmDeleteWorkout!: Dispatched<typeof confirmDeleteWorkout>;
  subscribeToCustomEditWorkouts!: Dispatched<typeof subscribeToCustomEditWorkouts>;

  private reads = new PageReads(this);
  /**
   * Kept as one object, since the listener has to be removed from the same one it was added to.
   */
  private wideScreen = matchMedia('(min-width: 768px)');
  /**
   * The distances of the last scroll, undefined until the first one. It is no state, as the page
   * needs to draw again just when the footer's visibility changes.
   */
  private scroll?: ScrollPosition;
  /** When a lesson was begun here, until its log says so. A visitor has none. */
  private viewedAt?: number;
  /** A workout that was the member's own and is gone was deleted, not shared. */
  private mayOfferCopy = true;
  private releaseStore?: () => void;
  private stopWaitingForMidnight?: () => void;

  connectedCallback() {
    appStore.mapDispatchToProps(this, {
      loadWorkout,
      playPlanWorkout,
      editHydratedWorkout,
      editOwnWorkout,
      confirmDeleteWorkout,
      subscribeToCustomEditWorkouts,
    });
    // Sets isAuthenticated and ownWorkout, which memberChanged and getWorkout read below, so it
    // has to come before them.
    this.releaseStore = appStore.mapStateToProps(this, ({ auth, subscription, customWorkouts }) => ({
      authLoaded: auth.authLoaded,
      isAuthenticated: auth.isAuthenticated,
      shouldShowPaywall: subscription.shouldShowPaywall,
      ownWorkout: customWorkouts.customEditWorkoutsById[this.workoutSlug],
      customWorkoutsLoaded: customWorkouts.customWorkoutsLoaded,
    }));
    this.wideScreen.addEventListener('change', this.setFooterVisibility);
    this.setFooterVisibility();
    // At midnight a lesson counted the day before is open again, and the footer hidden by
    // submitMarkAsReadLog has to be worked out anew.
    this.stopWaitingForMidnight = onDayChange(this.setFooterVisibility);
    this.memberChanged();
    this.getWorkout();
  }

  componentDidLoad() {
    trackEvent(AnalyticsEvent.viewed_workout_preview_page);
  }

  disconnectedCallback() {
    this.releaseStore?.();
    this.reads.end();
    this.stopWaitingForMidnight?.();
    // This removes the right listener because setFooterVisibility is an arrow field, the same
    // function object that was added.
    this.wideScreen.removeEventListener('change', this.setFooterVisibility);
  }

  /**
   * Signing in subscribes to the member's own workouts, which reach the page as ownWorkout and
   * customWorkoutsLoaded. The last log is read again whether the member came or went; before the
   * item is there, readLastLog returns at once.
   */
  @Watch('isAuthenticated')
  memberChanged() {
    if (this.isAuthenticated) void this.subscribeToCustomEditWorkouts(true);
    this.readLastLog();
  }

  /**
   * Runs on connecting, when the member's list or their document of this workout changes, and
   * after a content refresh. It looks the item up again each time, so an edit that was saved
   * reaches the page.
   */
  @Watch('ownWorkout')
  @Watch('customWorkoutsLoaded')
  @Listen('kvApiDataRefresh', { target: 'window' })
  getWorkout() {
    const { workoutSlug, ownWorkout } = this;
    if (ownWorkout) this.mayOfferCopy = false;
    // A custom workout is given the type workouts, which renderItemDetails and preload go by. Null
    // and undefined pass through unchanged, because the rendering tells them apart.
    const find = async () => {
      const found = (await findWorkoutBySlug(workoutSlug)) as ShownItem | null | undefined;
      return found && isCustomWorkoutId(workoutSlug) ? { ...found, dataType: 'workouts' as const } : found;
    };
    void this.reads.once('item', find, (item) => this.sessionObjectLoaded(item));
  }

  /** The member may have played something else, or this, since the page was left. */
  @Listen('ionViewWillEnter')
  returned() {
    this.describe();
    this.preload();
    this.readLastLog();
  }

  private sessionObjectLoaded(item?: ShownItem | null) {
    // Compared before the assignment below. On the first load the held slug is undefined, so the
    // log is read; when the same item comes again after a refresh or an edit, it is not.
    const isAnotherItem = item?.slug !== this.sessionObject?.slug;
    this.sessionObject = item;
    // Without an item there is nothing to picture, describe or preload, and renderWithoutItem
    // takes over.
    if (!item?.slug) return;
    const { slug, dataType } = item;

    void this.reads.once(
      'picture',
      () => cachedContentImageUrl(slug, dataType),
      (url) => (this.headerBackground = url),
    );
    if (isAnotherItem) this.readLastLog();
    // A page that waits further down the stack must not take the title or the engine from the one on top.
    if (!isPageShown(this.el)) return;
    this.describe();
    this.preload();
    // Called after repeated loads of the same item too, since the member's list may have been
    // missing at the first.
    void this.showCustomWorkoutAlert(item.deleted);
  }

  /**
   * Called on loading and on return, as another page may have set the title in between. Without a
   * slug it leaves the page meta alone, and an item with no description gets a general text
   * instead.
   */
  private describe() {
    const { slug, name, dataType, description, equipmentTypes = [] } = this.sessionObject ?? {};
    if (!slug) return;
    updatePageMeta(this.el, {
      href: location.href,
      title: name,
      description: description || translate('JOIN_25_MIL'),
      keywords: equipmentTypes,
      image: contentImageUrl(slug, dataType),
      imageAlt: name,
    });
  }

  /** The videos and cues load while the member reads. Only this page learns what a friend has changed in theirs. */
  private preload() {
    const { collectionSlug, workoutSlug, ownWorkout } = this;
    // Takes dataType off, so that the rest can be handed on as a ContentWorkout. With no item the
    // type is undefined and the method stops at the next line.
    const { dataType, ...workout } = this.sessionObject ?? {};
    if (dataType !== 'workouts') return;
    // A custom id without a document in the member's own list counts as a friend's, and its
    // content is passed along. For a library workout or the member's own, null is passed and
    // loadWorkout gets the slugs alone.
    const isFriends = isCustomWorkoutId(workoutSlug) && !ownWorkout;
    void this.loadWorkout(collectionSlug, workoutSlug, isFriends ? (workout as ContentWorkout) : null);
  }

  private readLastLog() {
    if (!this.sessionObject?.slug) return;
    // Views of lessons and completed workouts are looked up in different logs.
    const logs = isLesson(this.sessionObject) ? 'learningLibraryLogs' : 'workoutLogs';
    void this.reads.once(
      'last log',
      () => getLatestLogForSlug(this.workoutSlug, logs),
      ([log]) => {
        // While a view begun here has no log yet, viewedAt is taken instead, so a read that comes
        // back early doesn't undo the mark.
        this.lastDoneAt = log?.timestampMillis ?? this.viewedAt;
        // Worked out again just when nothing is recorded. Otherwise the footer that a fresh view
        // has hidden could come back.
        if (!this.lastDoneAt) this.setFooterVisibility();
      },
    );
  }

  /**
   * Offers a copy of somebody else's workout, unless the member has kept it already. Only their list tells whose it is, and
   * a link opens before that is there. It lacks what they have deleted.
   */
  private async showCustomWorkoutAlert(isDeleted?: boolean) {
    const { workoutSlug } = this;
    // While the member's list is loading this returns with mayOfferCopy untouched. Once the list
    // is there, the watcher runs getWorkout again, and that load can still make the offer.
    if (!this.mayOfferCopy || !this.customWorkoutsLoaded || !isCustomWorkoutId(workoutSlug)) return;
    // Spent before the await below, so that a second load in the meantime can't open a second
    // modal.
    this.mayOfferCopy = false;
    if (isFavorite(workoutSlug, appStore.getState()?.user.favorites)) return;
    // For a deleted workout just a clear false lets the offer through. Any other answer ends here,
    // so an owner is not offered a copy of their own workout on an unclear result.
    if (isDeleted && (await attempt('own workout', () => isOwnWorkout(workoutSlug))) !== false) return;
    void presentStackModal('kv-custom-workout-modal', { workoutSlug }, { cssClass: 'kv-custom-workout' });
  }

  /**
   * Called on scroll, on a change of width, at midnight and after a read that found no log. It is
   * an arrow field because it is handed over as a callback.
   */
  private setFooterVisibility = () => {
    this.isFooterHidden = !showsFooter(this.sessionObject, this.wideScreen.matches, this.scroll);
  };

  private onContentScroll = (above: number, below: number) => {
    this.scroll = { above, below };
    this.setFooterVisibility();
  };

  /** A lesson counts once a day. */
  private get isCountedToday() {
    // Goes by the calendar day and not by hours: a view at 23:50 no longer counts at 00:10.
    // Without a lastDoneAt the answer is false, as it is for an item that is no lesson.
    return isLesson(this.sessionObject) && !!this.lastDoneAt && isSameDay(this.lastDoneAt, today());
  }

  /**
   * Worked out on each access, so it follows the item and the paywall state without being stored.
   */
  private get outcome() {
    return selectOutcome(this.sessionObject, this.collectionSlug, this.shouldShowPaywall);
  }

  /**
   * The link outcome has no branch here, because the button then carries an href and navigates by
   * itself. A lesson is logged before that, unless the paywall stands in the way.
   */
  private selectWorkout = async () => {
    const { outcome } = this;
    if (outcome !== 'paywall' && isLesson(this.sessionObject)) this.submitMarkAsReadLog();
    if (outcome === 'paywall') await showSubscribeModal();
    else if (outcome === 'length-question') {
      const minutes = await askPlanMinutes(this.sessionObject?.recommendedLength);
      // Without minutes nothing is played and the page stays as it is.
      if (minutes) await this.playPlanWorkout(this.collectionSlug, this.workoutSlug, minutes);
    }
  };

  private submitMarkAsReadLog() {
    if (this.isCountedToday) return;
    // The times and the footer are set before the log is written, so the page answers at once and
    // a second tap on the same day ends at the check above.
    this.viewedAt = now();
    this.lastDoneAt = this.viewedAt;
    this.isFooterHidden = true;
    const logging = logLessonView(
      this.sessionObject as LearningLibraryItem,
      this.collectionSlug,
      appStore.getState()?.user,
    );
    // Once the log is written, readLastLog can take the time from there and viewedAt is dropped.
    // For a visitor it stays, which keeps the lesson marked when the log is read again.
    if (this.isAuthenticated) void logging.then(() => (this.viewedAt = undefined));
  }

  /** What can be done with a custom workout depends on whose it is, which only the member's list tells. */
  private get isOwnerUnknown() {
    // A library item has no owner to find out, and a document of the member's own settles the
    // question.
    if (!isCustomWorkoutId(this.workoutSlug) || this.ownWorkout) return false;
    // With the sign-in state known, a visitor gives false at once, while a member whose list is
    // still pending gives true.
    return !this.authLoaded || (this.isAuthenticated && !this.customWorkoutsLoaded);
  }

  /**
   * Turns the answer into an action: delete asks for confirmation, edit passes the id on, any
   * other choice opens a copy without an id, and no choice does nothing.
   */
  private showCustomizeActionSheet = async () => {
    const workout = this.sessionObject;
    // Also narrows the type, as edit takes a ContentWorkout and sessionObject may be null or
    // undefined.
    if (!canCustomize(workout)) return;
    trackEvent(AnalyticsEvent.tapped_customize_workout);
    const choice = await askCustomization(!!this.ownWorkout);
    if (choice === 'delete') {
      // The page is left just when the deletion was confirmed, as its workout is then gone.
      if (await this.confirmDeleteWorkout(this.workoutSlug)) await leavePage(this.el, '/custom');
    } else if (choice) await this.edit(workout, choice === 'edit' ? this.workoutSlug : undefined);
  };

  /** Without an id it becomes a new workout. What the member saves comes back through the store. */
  private async edit(workout: ContentWorkout, existingId?: string) {
    // An id alone is not enough for the first branch: without the member's own document, the
    // workout shown is loaded into the editor.
    if (existingId && this.ownWorkout) this.editOwnWorkout(this.ownWorkout);
    else this.editHydratedWorkout(workout);
    // Opened after the dispatch above, so that the editor has its workout.
    await openCustomWorkoutEditor(existingId);
  }

  render() {
    // Three cases meet here: while it is undefined the frame and its buttons are drawn already,
    // null leaves the toolbar buttons out, and the footer needs an item.
    const item = this.sessionObject;
    return (
      <Host>
        <PicturePage
          title={item ? item.name || translate('UNNAMED_WORKOUT') : undefined}
          image={this.headerBackground}
          altText={item?.name ?? translate('WORKOUT_PAGE')}
          backHref={collectionRoute(this.collectionSlug)}
          buttons={item !== null && this.renderToolbarButtons()}
          onPicture={this.renderOnPicture()}
          onScroll={this.onContentScroll}
        >
          <kv-sign-in-banner />
          <div class="details">{item ? renderItemDetails(item) : this.renderWithoutItem()}</div>
        </PicturePage>
        <ion-footer class="footer-cta" hidden={this.isFooterHidden || !item}>
          {this.getSelectWorkoutButton()}
        </ion-footer>
      </Host>
    );
  }

  private renderToolbarButtons() {
    // Sharing and the favourite go by the slug, so they can be drawn before the item is there.
    // Customizing needs an item, and its button stays disabled until the owner is known, because
    // the choices offered depend on that.
    const { collectionSlug, workoutSlug, sessionObject } = this;
    const shareText = translate('CHECK_OUT_WORKOUT', {
      workoutName: sessionObject?.name || translate('UNNAMED_WORKOUT'),
    });
    return (
      <Fragment>
        {canCustomize(sessionObject) && (
          <ion-button
            key="customize"
            class="hide-until-scrolled"
            aria-label={translate('CUSTOMIZE')}
            disabled={this.isOwnerUnknown}
            onClick={this.showCustomizeActionSheet}
          >
            <ion-icon slot="icon-only" name="pencil" aria-hidden="true" />
          </ion-button>
        )}
        {this.isAuthenticated && <kv-favorite-button key="heart" slug={workoutSlug} location="workout-page" />}
        {renderShareButton(workoutRoute(collectionSlug, workoutSlug), shareText)}
      </Fragment>
    );
  }

  private renderOnPicture() {
    const { sessionObject: item, lastDoneAt, isOwnerUnknown, showCustomizeActionSheet: customize } = this;
    // False for a lesson already counted today, which leaves the picture without a button.
    const selectButton = !this.isCountedToday && this.getSelectWorkoutButton();
    return renderOnPicture({ item, lastDoneAt, selectButton, customize, isOwnerUnknown });
  }

  private renderWithoutItem() {
    // Checked first, because a failed first read leaves sessionObject undefined, and the loading
    // items would otherwise stay for good.
    if (this.reads.hasFailed('item')) return <kv-load-failed onRetry={this.reads.retry} />;
    if (this.sessionObject === undefined) return <kv-loading-items image="square" />;
    return renderNoCollection(null, translate('WORKOUT_NOT_AVAILABLE'));
  }

  /**
   * Builds the button for both the picture and the footer, so the two agree. Without an item there
   * is none.
   */
  private getSelectWorkoutButton() {
    const { collectionSlug, workoutSlug, sessionObject, outcome } = this;
    if (!sessionObject) return undefined;
    // A workout of the member's own with no exercises has nothing to play, so the button opens the
    // editor on it with its id.
    if (this.ownWorkout && canCustomize(sessionObject) && !sessionObject.exercises.length) {
      return (
        <ion-button class="select" onClick={() => this.edit(sessionObject, workoutSlug)}>
          {translate('EDIT_CUSTOM_WORKOUT')}
        </ion-button>
      );
    }
    // The href is set for the link outcome alone. For the paywall or the question about the length
    // it is undefined, and selectWorkout does the work on the click.
    return (
      <ion-button
        class="select"
        href={outcome === 'link' ? selectRoute(collectionSlug, workoutSlug, sessionObject) : undefined}
        disabled={this.isCountedToday}
        onClick={this.selectWorkout}
      >
        {translate(selectLabelKey(sessionObject))}
      </ion-button>
    );
  }
}
