/*
 * Lets the member switch injury areas on and off and keeps the taps on the page until the next
 * button. What is shown is the stored answer overlaid with those unsaved taps. The next button
 * saves first, then chooses and starts the move, and reports last, all from the same selection.
 */
import { Capacitor } from '@capacitor/core';
import { Component, h, Prop, State } from '@stencil/core';
import { flowPath, goToFlowStep, reportAnswer, stepAfterInjuries } from '../../../global/onboarding/flow';
import { forgetOnceCovered, saveSwitched, saveUntouched } from '../../../global/onboarding/save-answer';
import { injuryChoice, type Switched, shownAnswers, switchAnswer } from '../../../global/profile/answers';
import { translate } from '../../../global/translations/translate';
import type { UserState } from '../../../reducers/user';
import { appStore } from '../../../stores/app-store';
import { nextAction, renderChips } from '../../shared/recommendations/answer-buttons/answer-buttons';

/** Asks where an injury or pain limits the training. */
@Component({ tag: 'kv-recommendation-injuries-page' })
export class KvRecommendationInjuriesPage {
  /** Part of the first run, not of a retake. */
  @Prop() onboardingFlow = false;

  /**
   * Filled by the store mapping when the page is connected, which the selected getter relies on
   * during a render.
   */
  @State() user!: UserState;

  /** Not saved yet; nothing before the first tap. */
  @State() switched?: Switched;

  private releaseStore?: () => void;

  /**
   * Pairs with disconnectedCallback, so a page that is attached again subscribes anew.
   */
  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ user }) => ({ user }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  private get selected() {
    return shownAnswers(injuryChoice(), this.user.profile.injuryArea, this.switched);
  }

  /**
   * Works out the change from what is shown now and lays it over earlier taps, so the latest tap
   * wins. A new object is assigned because Stencil redraws on a new reference.
   */
  private toggle = (area: string) => {
    this.switched = { ...this.switched, ...switchAnswer(injuryChoice(), this.selected, area) };
  };

  /**
   * Takes the selection and the taps into constants before anything can reset them. Without a tap,
   * the shown selection goes to saveUntouched instead of saveSwitched.
   */
  private next = () => {
    const { onboardingFlow, selected: injuryArea, switched } = this;
    const question = translate('INJURIES_QUESTION');
    // Devices count as offered on a phone whose member has no step source yet.
    const offersDevices = Capacitor.isNativePlatform() && !this.user.account.stepSource;
    if (switched) saveSwitched(question, 'injuryArea', switched);
    else saveUntouched(question, 'injuryArea', { injuryArea });
    // The step is chosen from the selection on the page, so it does not depend on the save having
    // reached the store.
    const move = goToFlowStep(onboardingFlow, stepAfterInjuries(onboardingFlow, injuryArea, offersDevices));
    void forgetOnceCovered(move, () => (this.switched = undefined));
    reportAnswer(onboardingFlow, 'injuries', { injuryArea });
  };

  render() {
    return (
      <kv-question
        question={translate('INJURIES_QUESTION')}
        picture="/assets/img/onboarding/goal-{gender}.jpg"
        progress={4 / 8}
        backHref={flowPath(this.onboardingFlow, '/interest')}
        viewedEvent="viewed_rec_injuries_page"
        actions={[nextAction(this.next)]}
      >
        {renderChips(Object.fromEntries(injuryChoice().options), this.toggle, this.selected)}
      </kv-question>
    );
  }
}
