/*
 * Collects the kinds of workout a member likes as a set of chips that can be switched on and off.
 * Taps gather in the page's state and are laid over the stored interests for display. The next
 * button saves them if there are any, starts the move to the injuries step and reports the answer.
 */
import { Component, h, Prop, State } from '@stencil/core';
import { flowPath, goToInjuriesStep, reportAnswer } from '../../../global/onboarding/flow';
import { forgetOnceCovered, saveSwitched } from '../../../global/onboarding/save-answer';
import { interestChoice, type Switched, shownAnswers, switchAnswer } from '../../../global/profile/answers';
import { translate } from '../../../global/translations/translate';
import type { UserProfile } from '../../../global/user-doc/user-doc';
import { appStore } from '../../../stores/app-store';
import { nextAction, renderChips } from '../../shared/recommendations/answer-buttons/answer-buttons';

/** Asks which kinds of workout the member likes. */
@Component({ tag: 'kv-recommendation-interest-page' })
export class KvRecommendationInterestPage {
  /** Part of the first run, not of a retake. */
  @Prop() onboardingFlow = false;

  /**
   * Mapped from the store on connecting; later changes to the stored profile redraw the chips.
   */
  @State() profile!: UserProfile;

  /** Not saved yet; nothing before the first tap. */
  @State() switched?: Switched;

  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ user }) => ({ profile: user.profile }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  /**
   * Computed on each read from the stored interests and the unsaved taps, so there is no second
   * copy to keep in step.
   */
  private get selected() {
    return shownAnswers(interestChoice(), this.profile.workoutInterest, this.switched);
  }

  /**
   * The spread keeps changes from earlier taps that this one does not touch, and the new object
   * makes Stencil redraw.
   */
  private toggle = (interest: string) => {
    this.switched = { ...this.switched, ...switchAnswer(interestChoice(), this.selected, interest) };
  };

  /**
   * Reads everything up front, so the report still has the selection after the taps are dropped.
   * With no tap nothing is saved, and the stored interests are reported as they are, which may be
   * undefined.
   */
  private next = () => {
    const { switched, selected, profile } = this;
    if (switched) saveSwitched(translate('WORKOUT_INTEREST_QUESTION'), 'workoutInterest', switched);
    // The reset is handed over with the move instead of being run here, because clearing the taps
    // at once would change the chips while the page is still in view.
    void forgetOnceCovered(goToInjuriesStep(this.onboardingFlow), () => (this.switched = undefined));
    reportAnswer(this.onboardingFlow, 'interest', { workoutInterest: switched ? selected : profile.workoutInterest });
  };

  render() {
    return (
      <kv-question
        question={translate('WORKOUT_INTEREST_QUESTION')}
        picture="/assets/img/onboarding/age-{gender}.jpg"
        progress={3 / 8}
        backHref={flowPath(this.onboardingFlow, '/activity-level')}
        viewedEvent="viewed_rec_interest_page"
        actions={[nextAction(this.next)]}
      >
        {renderChips(Object.fromEntries(interestChoice().options), this.toggle, this.selected)}
      </kv-question>
    );
  }
}
