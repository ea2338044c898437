/*
 * Closes the questionnaire with a suggested card and a list of workouts, first hidden behind a few
 * seconds of suspense. The card is derived from the goal and activity level in the store whenever
 * it is asked for, so it follows changes of the profile. From here the member goes home, past the
 * subscribe modal if the store calls for it, or back into the questionnaire.
 */
import { Component, Host, h, Prop, State } from '@stencil/core';
import { trackEvent } from '../../../global/analytics/analytics';
import { getAllCollections } from '../../../global/catalogue/selectors';
import { attempt } from '../../../global/cloud/attempt';
import { reportAnswer } from '../../../global/onboarding/flow';
import { showSubscribeModal } from '../../../global/paywall/paywall';
import { scheduleNextOnboardingPrompt } from '../../../global/recommendations/onboarding-prompt';
import { getSuggestedCardOptions, QUESTIONNAIRE_ROUTE } from '../../../global/recommendations/recommended-card';
import { goTo } from '../../../global/routing/go-to';
import { trackSupportEvent } from '../../../global/support-chat/support-chat';
import { translate } from '../../../global/translations/translate';
import { presentPopover } from '../../../global/ui/popover';
import { goalToPlanGoal, type UserState } from '../../../reducers/user';
import { appStore } from '../../../stores/app-store';

/** How long the page says that it is choosing. */
const SUSPENSE_MS = 5000;

/**
 * Support chat gets the extra data, analytics the bare event name. Neither call holds up the
 * navigation that follows.
 */
function track(event: 'onboarding_completed' | 'get_new_recommendations', supportData?: Record<string, unknown>) {
  trackSupportEvent(event, supportData);
  void trackEvent(event);
}

/**
 * The title is part of the button's label, so that the two info buttons of the page sound
 * different to a screen reader.
 */
const renderHeading = (title: string, text: string) => (
  <header>
    <h2 class="kv-section-title">{title}</h2>
    <ion-button
      fill="clear"
      aria-label={`${translate('LEARN_MORE')}: ${title}`}
      onClick={(event: MouseEvent) => presentPopover('kv-tooltip', { text }, { cssClass: 'kv-tooltip', event })}
    >
      <ion-icon slot="icon-only" name="information-circle-outline" aria-hidden="true" />
    </ion-button>
  </header>
);

/** The end of the questionnaire: the plan or collection and the workouts that suit the answers. */
@Component({ tag: 'kv-recommendation-collection-page', styleUrl: 'kv-recommendation-collection-page.css' })
export class KvRecommendationCollectionPage {
  /** Part of the first run, not of a retake. */
  @Prop() onboardingFlow = false;

  @State() user!: UserState;
  @State() shouldShowPaywall = false;
  /**
   * Starts as true, so the first rendering already has the overlay.
   */
  @State() showLoading = true;

  private releaseStore?: () => void;
  private suspense?: ReturnType<typeof setTimeout>;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ user, subscription }) => ({
      user,
      shouldShowPaywall: subscription.shouldShowPaywall,
    }));
    // The overlay goes by time alone and waits for no data. The card and the workouts are rendered
    // beneath it from the start.
    this.suspense = setTimeout(() => (this.showLoading = false), SUSPENSE_MS);
  }

  /**
   * Stencil calls this once per element, while connectedCallback runs again if the element is
   * attached anew; the report and the prompt are therefore not repeated.
   */
  componentDidLoad() {
    reportAnswer(this.onboardingFlow, 'recommendation');
    void attempt('next onboarding prompt', () => scheduleNextOnboardingPrompt(1, 'years'));
  }

  disconnectedCallback() {
    this.releaseStore?.();
    // Leaving within the five seconds would otherwise let the timer write to a page that is gone.
    clearTimeout(this.suspense);
  }

  /** A plan that the member has begun earlier says nothing of their goal and level now. */
  private get suggestion() {
    // The goal is translated into a plan goal first, whereas the activity level serves as the plan
    // level as it is.
    const { account, profile } = this.user;
    return getSuggestedCardOptions(getAllCollections(), {
      recommendedGoal: goalToPlanGoal(profile.goal),
      recommendedLevel: profile.activityLevel,
      account,
    });
  }

  /**
   * With the paywall due, going home is handed to the modal as a callback; otherwise it happens at
   * once.
   */
  private goOn = () => {
    track('onboarding_completed');
    const goHome = () => void goTo('/');
    if (this.shouldShowPaywall) void showSubscribeModal(goHome);
    else goHome();
  };

  private askAgain = () => {
    // Read once, so that title and description belong to the same card. Without a suggestion the
    // second event goes out with no data.
    const card = this.suggestion;
    track('onboarding_completed');
    track('get_new_recommendations', card && { title: card.title, description: card.description });
    void goTo(QUESTIONNAIRE_ROUTE);
  };

  private actions() {
    // Depends on the same flag as goOn, so the label and what the button does change together.
    const onward = this.shouldShowPaywall ? translate('VIEW_SUBSCRIPTION_PLANS') : translate('EXPLORE_KAVORA');
    return [
      { label: translate('GET_MORE_RECOMMENDATIONS'), run: this.askAgain, isSecondary: true },
      { label: onward, run: this.goOn },
    ];
  }

  render() {
    const { suggestion } = this;
    // The empty object lets the page render without a suggestion: the picture is undefined, the
    // card is inert, and the start block is left out for want of a description.
    const { backgroundImageURL, description, onCardClick } = suggestion ?? {};
    return (
      <Host class={{ 'is-choosing': this.showLoading }}>
        <kv-question
          question={translate('WE_SUGGEST_PLAN')}
          picture={backgroundImageURL}
          progress={1}
          backHref={this.onboardingFlow ? '/recommendation/pain' : '/'}
          viewedEvent="viewed_rec_collection_page"
          actions={this.actions()}
        >
          <section>
            {renderHeading(translate('RECOMMENDED_PLAN'), translate('RECOMMENDED_PLAN_DESCRIPTION'))}
            <kv-recommended-card options={suggestion ?? {}} inert={!suggestion} />
            {description && (
              <div class="start">
                <button type="button" onClick={onCardClick}>
                  {description}
                </button>
                <ion-button onClick={onCardClick}>{translate('START_NOW')}</ion-button>
              </div>
            )}
          </section>
          <section>
            {renderHeading(translate('RECOMMENDED_FOR_YOU'), translate('RECOMMENDED_FOR_YOU_DESC'))}
            <kv-recommended-workouts />
          </section>
        </kv-question>
        {this.showLoading && (
          <div class="suspense">
            <kv-donut-element />
            <kv-loading color="var(--kv-text-on-dark)" showRipple loadingText={translate('LOADING_RECOMMENDATION')} />
          </div>
        )}
      </Host>
    );
  }
}
