/*
 * Asks a second question that depends on the primary choice in the store. Question, answers and
 * the mark on the chosen one are all derived from the mapped account, so a change there redraws
 * them together. Picking an answer saves it, while moving on is a separate button that doesn't
 * wait for the save.
 */
import { Component, h, Prop, State } from '@stencil/core';
import { updateUserAccount } from '../../../actions/user';
import { flowPath, goToFlowStep } from '../../../global/onboarding/flow';
import { getSecondaryLabels, getSecondaryQuestions } from '../../../global/onboarding/goal-choices';
import { tellRefusedAnswer } from '../../../global/onboarding/save-answer';
import { goTo } from '../../../global/routing/go-to';
import type { UserAccount } from '../../../global/user-doc/user-doc';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { nextAction, renderChoices } from '../../shared/recommendations/answer-buttons/answer-buttons';

/** The follow-up question of the stored primary choice, whichever choice the address names. */
@Component({ tag: 'kv-onboarding-secondary-page' })
export class KvOnboardingSecondaryPage {
  /** Part of the first run, not of a retake. */
  @Prop() onboardingFlow = false;

  @State() account!: UserAccount;

  updateUserAccount!: Dispatched<typeof updateUserAccount>;

  private releaseStore?: () => void;

  connectedCallback() {
    appStore.mapDispatchToProps(this, { updateUserAccount });
    this.releaseStore = appStore.mapStateToProps(this, ({ user }) => ({ account: user.account }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  /**
   * A primary choice without a follow-up gives undefined here instead of failing.
   */
  private get question() {
    return getSecondaryQuestions()[this.account.onboardingChoice ?? '']?.question;
  }

  /**
   * The question is read once, before saving, so a refusal names the one that was answered even if
   * the primary choice has changed since. The save passes itself on as the way to repeat it, and a
   * repeat that is refused can be repeated again.
   */
  private choose = (onboardingChoiceSecondary: string) => {
    const { question } = this;
    const save = () => this.updateUserAccount({ onboardingChoiceSecondary }, tellRefusedAnswer(question, save));
    void save();
  };

  /**
   * The choice 'access-kids' ends the questions here and goes to the start; the others go on to
   * the activity level.
   */
  private next = () =>
    this.account.onboardingChoice === 'access-kids' ? goTo('/') : goToFlowStep(this.onboardingFlow, '/activity-level');

  render() {
    const { onboardingChoice, onboardingChoiceSecondary } = this.account;
    return (
      <kv-question
        question={this.question}
        picture="/assets/img/onboarding/gender.jpg"
        plainPicture
        progress={1 / 8}
        backHref={flowPath(this.onboardingFlow, '/primary')}
        viewedEvent="viewed_rec_secondary_page"
        actions={[nextAction(this.next)]}
      >
        {renderChoices(getSecondaryLabels(onboardingChoice), this.choose, onboardingChoiceSecondary)}
      </kv-question>
    );
  }
}
