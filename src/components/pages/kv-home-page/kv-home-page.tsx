/*
 * Draws the feed of the home page and starts whatever has to be asked or told when it opens. Store
 * state is mapped onto the fields on connecting, and watchers on those fields start the prompts
 * and the subscription to challenge invitations; content comes separately, on connecting and again
 * at each kvApiDataRefresh. The prompts wait until the page has loaded and the member is signed
 * in, and some also for the member's record. The first screen is drawn at once, the further rows
 * after the first paint. Disconnecting gives back both the store and the invitations.
 */
import { Component, Element, h, Listen, State, Watch } from '@stencil/core';
import { checkIfPromptToEnablePush } from '../../../actions/notifications';
import {
  checkForNewFeatures,
  checkIfPromptToVerifyEmail,
  checkOnboarding,
  checkShowYearInReview,
} from '../../../actions/start-prompts';
import { trackEvent } from '../../../global/analytics/analytics';
import { getAllCollections } from '../../../global/catalogue/selectors';
import { isChallengeInviteVisible, type StoredChallenge } from '../../../global/challenges/challenge';
import type { ChallengeBanner } from '../../../global/challenges/challenge-banner';
import { listenOrgChallengeInvites } from '../../../global/challenges/challenge-documents';
import { userChallengeIds } from '../../../global/challenges/user-challenge-ids';
import { getCurrentUid } from '../../../global/cloud/current-uid';
import { isInIframe } from '../../../global/cloud/is-in-iframe';
import { kvApi } from '../../../global/content/content-client';
import { afterFirstPaint } from '../../../global/routing/first-paint';
import { translate } from '../../../global/translations/translate';
import { getLatestReleaseByCollection, isNewRelease } from '../../../global/user-doc/release-data';
import type { ContentCollection } from '../../../packages/kv-api';
import type { UserState } from '../../../reducers/user';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { cardOf, homeChallenges, rememberHomeChallenges } from '../../../stores/home-challenges';
import { memberOf } from '../../../stores/member';
import { recentWorkoutLogsStore } from '../../../stores/recent-workout-logs';
import { renderJoinChallengeBanner } from '../../shared/challenges/challenge-card/join-challenge-banner';
import { renderRecommendedCard } from '../../shared/recommendations/kv-recommended-card/render-recommended-card';
import { renderEssentials, renderStudio, renderYouthAndAssessments } from './home-cards';
import { renderHomeHeader } from './home-header';

/**
 * Looked up among the loaded collections; while it is missing, renderYouthAndAssessments gets
 * undefined and the tile is left out.
 */
const YOUTH_COLLECTION = 'kids-workouts';

/** The feed that leads into every part of the catalogue, and the place where members are told what is due. */
@Component({
  tag: 'kv-home-page',
  styleUrls: ['kv-home-page.css', '../../shared/challenges/challenge-card/challenge-card.css'],
})
export class KvHomePage {
  @Element() host!: HTMLElement;

  @State() isAuthenticated = false;
  @State() user!: UserState;
  @State() userLoaded = false;
  @State() source: string | null = null;
  @State() isPlaying = false;
  @State() launchCount = 0;
  @State() challengeBanner!: ChallengeBanner;

  @State() collections: ContentCollection[] = [];
  /**
   * Latest release by collection slug, derived from collections and always set together with it,
   * so that the badges match the tiles.
   */
  @State() releaseTimestampByCollectionSlug: Record<string, number> = {};
  /** Nothing while nobody knows them. */
  @State() challengeInvites = homeChallenges.homeInvites.length ? homeChallenges.homeInvites : undefined;
  /** The rows further down wait for the first screen, which would otherwise wait for them and their code. */
  @State() showsFurtherRows = false;

  /**
   * These five are filled by mapDispatchToProps in connectedCallback and can't be called before
   * it.
   */
  checkForNewFeatures!: Dispatched<typeof checkForNewFeatures>;
  checkIfPromptToVerifyEmail!: Dispatched<typeof checkIfPromptToVerifyEmail>;
  checkIfPromptToEnablePush!: Dispatched<typeof checkIfPromptToEnablePush>;
  checkShowYearInReview!: Dispatched<typeof checkShowYearInReview>;
  checkOnboarding!: Dispatched<typeof checkOnboarding>;

  /**
   * Holds the prompts back until componentDidLoad, which then calls getPageData itself. The
   * watchers that start prompts all check it.
   */
  private hasLoaded = false;
  /**
   * Whether logs were already there when the page was created; logsArrived uses it to tell the
   * first arrival from later ones.
   */
  private hasLogs = recentWorkoutLogsStore.recent.length > 0;
  /** The organisation, if known, and the joined challenges for which invitations are listened to. */
  private invitesFor?: string;
  /**
   * Ends the current subscription; undefined when the listener had nothing to listen to.
   */
  private stopInvites?: () => void;
  private releaseStore?: () => void;

  /**
   * The state has to be mapped before subscribeToChallenges runs, because that reads user and
   * isAuthenticated.
   */
  connectedCallback() {
    appStore.mapDispatchToProps(this, {
      checkForNewFeatures,
      checkIfPromptToVerifyEmail,
      checkIfPromptToEnablePush,
      checkShowYearInReview,
      checkOnboarding,
    });
    this.releaseStore = appStore.mapStateToProps(this, (state) => ({
      user: state.user,
      isAuthenticated: state.auth.isAuthenticated,
      userLoaded: !!memberOf(state),
      source: state.subscription.source,
      isPlaying: state.musicPlayer.isPlaying,
      launchCount: state.localSettings.launchCount,
      challengeBanner: state.challengeBanner,
    }));
    this.subscribeToChallenges();
    this.getCollectionsAndBadges();
  }

  componentDidLoad() {
    // Set first, or getPageData below would return without doing anything.
    this.hasLoaded = true;
    trackEvent('viewed_home_page');
    this.getPageData();
    afterFirstPaint(this.host, () => (this.showsFurtherRows = true));
  }

  /**
   * Clearing invitesFor matters if the element is connected again: with the old key still in
   * place, subscribeToChallenges would take the stopped subscription for a running one and return
   * early.
   */
  disconnectedCallback() {
    this.releaseStore?.();
    this.stopInvites?.();
    this.invitesFor = undefined;
  }

  /**
   * Runs once the page has loaded and again when the member signs in; whichever comes second gets
   * past the check.
   */
  @Watch('isAuthenticated')
  getPageData() {
    if (!this.hasLoaded || !this.isAuthenticated) return;
    this.checkIfPromptToVerifyEmail();
    this.checkIfPromptToEnablePush();
    // Covers a record that was there before the page. If it comes later, the watcher on userLoaded
    // makes the same call.
    this.checkFeaturesIfUserLoaded();
  }

  /** A start is counted once its first page stands, which may be this one. */
  @Watch('launchCount')
  launchCounted() {
    // Only the email prompt is asked for again here; the other prompts don't wait for the count.
    if (this.hasLoaded && this.isAuthenticated) this.checkIfPromptToVerifyEmail();
  }

  /**
   * These three need the member's record as well as a loaded page and a signed-in member. Called
   * from getPageData and by the change of userLoaded, so the order in which they arrive doesn't
   * matter.
   */
  @Watch('userLoaded')
  checkFeaturesIfUserLoaded() {
    if (!this.hasLoaded || !this.isAuthenticated || !this.userLoaded) return;
    this.checkShowYearInReview();
    this.checkForNewFeatures();
    this.checkOnboarding();
  }

  /** At a start the logs may come after the page. Later ones bring no prompt: the member has just trained. */
  @Listen('onWorkoutLogsRecentUpdate', { target: 'window' })
  logsArrived() {
    // Must look at the old value before the next line replaces it: the check runs when the page
    // had no logs so far, and an update that brings none leaves it open for the next one.
    if (!this.hasLogs) this.checkShowYearInReview();
    this.hasLogs = recentWorkoutLogsStore.recent.length > 0;
  }

  /**
   * Keeps one subscription that fits the current organisation and joined challenges. The user
   * object changes with every edit of the record, so what matters is condensed into a string and
   * compared.
   */
  @Watch('user')
  @Watch('isAuthenticated')
  subscribeToChallenges() {
    const { isAuthenticated, user } = this;
    const orgId = isAuthenticated ? user.account.orgId : null;
    // True only when the record is there and names no organisation; a missing record says nothing
    // either way.
    const isWithoutOrg = !!memberOf({ user }) && !user.account.orgId;
    // An unknown organisation and a missing one both join as an empty piece, so isWithoutOrg has
    // to be part of the key. It turns "true,false," into "true,true," when the record arrives
    // without an organisation, and the invitations are then cleared.
    const invitesFor = [isAuthenticated, isWithoutOrg, orgId, ...userChallengeIds(user)].join();
    if (invitesFor === this.invitesFor) return;
    // Stored before the listener starts, so that a further change of state with the same key finds
    // it taken.
    this.invitesFor = invitesFor;
    this.stopInvites?.();
    // Remembered invitations stay on the page while the organisation is unknown and are removed
    // only here, once there is certainly none.
    if (isWithoutOrg) this.showInvites([]);
    // On an error the invitations already shown are kept, or an empty list if there were none.
    // That also ends the unknown state of undefined.
    this.stopInvites = listenOrgChallengeInvites(orgId, user.challenges, (invites, error) =>
      this.showInvites(error ? (this.challengeInvites ?? []) : invites),
    );
  }

  /**
   * The page holds all invitations, but only those visible to this member are remembered, reduced
   * to cards, for the next time the page is created.
   */
  private showInvites(invites: StoredChallenge[]) {
    this.challengeInvites = invites;
    const open = invites.filter((invite) => isChallengeInviteVisible(invite, getCurrentUid()));
    rememberHomeChallenges({ homeInvites: open.map(cardOf) });
  }

  /**
   * Also called directly from connectedCallback, so content that was loaded before the page is not
   * missed.
   */
  @Listen('kvApiDataRefresh', { target: 'window' })
  getCollectionsAndBadges() {
    this.collections = getAllCollections();
    this.releaseTimestampByCollectionSlug = getLatestReleaseByCollection(this.collections);
    reportMissingItems(this.collections);
  }

  /**
   * An arrow property, since renderEssentials gets it as a plain function and calls it with a
   * slug. Without release data, or for a slug with no known release, isNewRelease is given
   * undefined for it.
   */
  private hasNewRelease = (slug: string) =>
    isNewRelease(
      this.user.meta?.releaseData,
      this.releaseTimestampByCollectionSlug[slug],
      kvApi.previousReleaseTimestamp,
    );

  /**
   * Everything that is wanted at once. The order in the array is the order on the screen: banner,
   * progress and recommended card, challenges, then the tiles.
   */
  private renderFirstScreen() {
    const { challenges, recommendedGoal } = this.user;
    // On a new device the record may take long, and a member who has a plan needs no other. A framed page never gets it.
    const isChoiceKnown = this.userLoaded || recommendedGoal || isInIframe();
    return [
      renderJoinChallengeBanner(this.challengeBanner, challenges, this.source),
      <div key="lead" class="lead">
        <kv-progress-cards />
        {isChoiceKnown ? (
          renderRecommendedCard(this.collections, this.user)
        ) : (
          // An element of its own, or the card would lose what it shows when it gives way.
          <kv-recommended-card key="unknown" inert />
        )}
      </div>,
      <kv-challenge-collections
        role="group"
        aria-label={translate('HOME_CHALLENGES_LABEL')}
        challenges={challenges}
        challengeInvites={this.challengeInvites}
        showEllipsis
      />,
      renderEssentials(this.hasNewRelease),
      renderYouthAndAssessments(this.collections.find(({ slug }) => slug === YOUTH_COLLECTION)),
    ];
  }

  private renderRecommendations() {
    // One answer in either list is enough. An empty list has length 0 and so counts as no answer,
    // just like a missing one.
    const { injuryArea, workoutInterest } = this.user.profile;
    const title = translate('RECOMMENDED_FOR_YOU');
    return (
      <section aria-label={translate('HOME_RECOMMENDED_LABEL')}>
        {injuryArea?.length || workoutInterest?.length ? (
          <kv-recommended-workouts class="edge-to-edge" collectionsTitle={title} />
        ) : (
          <kv-get-more-recommendations
            role="group"
            aria-label={translate('HOME_MORE_RECOMMENDATIONS_LABEL')}
            collectionsTitle={title}
          />
        )}
      </section>
    );
  }

  /**
   * Called only once showsFurtherRows is set, so these elements don't exist, and load nothing,
   * before the first paint.
   */
  private renderFurtherRows() {
    return [
      <h2 class="kv-visually-hidden">{translate('HOME_OTHER_COLLECTIONS_LABEL')}</h2>,
      <kv-new-workouts class="edge-to-edge" />,
      this.renderRecommendations(),
      renderStudio(),
      <kv-collection-categories class="edge-to-edge" />,
    ];
  }

  render() {
    return [
      renderHomeHeader(this.isAuthenticated, this.isPlaying),
      <ion-content>
        <div class="feed">
          <h1 class="kv-visually-hidden">{translate('HOME_WELCOME_LABEL')}</h1>
          <h2 class="kv-visually-hidden">{translate('HOME_GUIDED_WORKOUTS_LABEL')}</h2>
          {this.renderFirstScreen()}
          {this.showsFurtherRows && this.renderFurtherRows()}
        </div>
      </ion-content>,
    ];
  }
}

/** For the editors: members just don't see what is missing. */
function reportMissingItems(collections: ContentCollection[]) {
  // A collection without a list of workouts is treated as empty.
  for (const { collection: items = [] } of collections) {
    // Walks the positions, not the values, so that the warning can say where the gaps are: [a,
    // undefined, b] gives [1].
    const holes = [...items.keys()].filter((position) => !items[position]);
    if (holes.length) console.warn('you have missing data in workouts', items, holes);
  }
}
