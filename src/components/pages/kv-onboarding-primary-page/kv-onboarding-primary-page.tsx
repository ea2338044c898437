/*
 * Leads from an unknown sign-in through account creation to the question and its answers. The
 * store decides which of these stands there: connectedCallback maps the sign-in and the stored
 * choice, and arriving as a member sets off the follow-up work. An answer is written to the
 * account, comes back through the store, and thereby marks the choice and opens the way to the
 * next step.
 */
import { Component, Element, h, Prop, State, Watch } from '@stencil/core';
import { checkIfPromptToEnablePush } from '../../../actions/notifications';
import { updateUserAccount } from '../../../actions/user';
import { isSignInKnown } from '../../../global/auth/sign-in-known';
import { attempt } from '../../../global/cloud/attempt';
import { QUIETLY } from '../../../global/cloud/settle-write';
import { sanitizeHtml } from '../../../global/html/sanitize';
import { goToFlowStep } from '../../../global/onboarding/flow';
import { findPrimaryGoalChoice, getPrimaryGoalLabels } from '../../../global/onboarding/goal-choices';
import { tellRefusedAnswer } from '../../../global/onboarding/save-answer';
import { leavePage } from '../../../global/pages/leave-page';
import { scheduleNextOnboardingPrompt } from '../../../global/recommendations/onboarding-prompt';
import { translate } from '../../../global/translations/translate';
import { updateUserProfile } from '../../../global/user-doc/user-doc-writes';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { nextAction, renderChoices } from '../../shared/recommendations/answer-buttons/answer-buttons';

/** The first question: why the member came. Visitors create their account here before it is asked. */
@Component({ tag: 'kv-onboarding-primary-page', styleUrl: 'kv-onboarding-primary-page.css' })
export class KvOnboardingPrimaryPage {
  @Element() el!: HTMLElement;

  /** Part of the first run, not of a retake. */
  @Prop() onboardingFlow = false;

  /**
   * Kept apart from isAuthenticated, which is false both for a visitor and for a member whose
   * sign-in isn't settled yet.
   */
  @State() isSignInKnown = false;
  @State() isAuthenticated = false;
  @State() onboardingChoice: string | null = null;

  updateUserAccount!: Dispatched<typeof updateUserAccount>;
  checkIfPromptToEnablePush!: Dispatched<typeof checkIfPromptToEnablePush>;

  private releaseStore?: () => void;

  connectedCallback() {
    appStore.mapDispatchToProps(this, { updateUserAccount, checkIfPromptToEnablePush });
    this.releaseStore = appStore.mapStateToProps(this, ({ auth, user }) => ({
      isSignInKnown: isSignInKnown(auth),
      isAuthenticated: auth.isAuthenticated,
      onboardingChoice: user.account.onboardingChoice,
    }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  /**
   * Runs on a change in either direction, so signing out gets here too and has to be turned away
   * first.
   */
  @Watch('isAuthenticated')
  memberArrived() {
    if (!this.isAuthenticated) return;
    // The sign-up form has scrolled the question out of sight.
    void this.el.querySelector('ion-content')?.scrollToTop?.();
    // Asked in a retake as well, whereas the next prompt is put off by a week in the first run
    // alone. Neither is awaited, so a slow one doesn't hold up the other.
    void this.checkIfPromptToEnablePush();
    // Whoever finishes later is not to be sent straight back here by the home page.
    if (this.onboardingFlow) void attempt('next onboarding prompt', () => scheduleNextOnboardingPrompt(1, 'weeks'));
  }

  /**
   * Saves the choice to the account and, where the choice has a goal, that goal to the profile.
   * The callback given for a refusal runs this whole method again with the same choice, so both
   * writes are repeated, not just the refused one.
   */
  private setChoice = (onboardingChoice: string) => {
    const goal = findPrimaryGoalChoice(onboardingChoice)?.goal;
    const refused = tellRefusedAnswer(translate('WHAT_BRINGS_YOU_TO_KAVORA'), () => this.setChoice(onboardingChoice));
    // One word for both: they go to the same record.
    if (goal) void updateUserProfile({ goal }, QUIETLY);
    void this.updateUserAccount({ onboardingChoice }, refused);
  };

  private leave = () => leavePage(this.el);

  private actions() {
    // Taken from the stored choice, not from the tap. With no choice, or one that isn't found,
    // there is no step: the button is told so and its action does nothing.
    const step = findPrimaryGoalChoice(this.onboardingChoice)?.href;
    return [
      { label: translate('SAVE_AND_FINISH_LATER'), run: this.leave, isSecondary: true },
      nextAction(() => step && goToFlowStep(this.onboardingFlow, step), !step),
    ];
  }

  private renderStep() {
    // Has to come before the check for a member, or someone signed in would see the sign-up form
    // until the sign-in is known.
    if (!this.isSignInKnown) return <kv-loading />;
    if (!this.isAuthenticated) {
      return [
        <p class="note" key="reason" innerHTML={sanitizeHtml(translate('CREATE_ACCOUNT_MSG'))} />,
        <kv-firebase-ui-wrapper showSignUp />,
      ];
    }
    return [
      renderChoices(getPrimaryGoalLabels(), this.setChoice, this.onboardingChoice),
      <p class="note kv-quiet" key="data">
        {translate('DATA_FOR_WORKOUT_RECOMMENDATION')}
      </p>,
    ];
  }

  /**
   * A visitor gets no buttons, as there is no answer to save or follow yet, but the header still
   * leads out.
   */
  render() {
    return (
      <kv-question
        question={this.isAuthenticated ? translate('WHAT_BRINGS_YOU_TO_KAVORA') : translate('PROFILE_BENEFITS')}
        picture="/assets/img/onboarding/gender.jpg"
        plainPicture
        viewedEvent="viewed_rec_primary_page"
        actions={this.isAuthenticated ? this.actions() : []}
        onHeaderTapped={this.leave}
      >
        <div class="step">{this.renderStep()}</div>
      </kv-question>
    );
  }
}
