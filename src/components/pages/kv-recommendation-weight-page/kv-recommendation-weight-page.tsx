/*
 * Takes a weight as a figure and a unit, which can be entered separately but are saved as a pair.
 * Unsaved parts lie over the stored weight, with defaults for what is missing. The next button
 * saves the pair once the member is known, or passes the shown weight on as untouched, then moves
 * to the recommended plan and reports.
 */
import { Component, h, Prop, State } from '@stencil/core';
import { flowPath, goToRecommendedPlan, reportAnswer } from '../../../global/onboarding/flow';
import { forgetOnceCovered, saveAnswer, saveUntouched } from '../../../global/onboarding/save-answer';
import { translate } from '../../../global/translations/translate';
import { DEFAULT_USER_DOC, type UserProfile } from '../../../global/user-doc/user-doc';
import { appStore } from '../../../stores/app-store';
import { memberOf, whenMemberKnown } from '../../../stores/member';
import { nextAction, renderChips } from '../../shared/recommendations/answer-buttons/answer-buttons';

/**
 * Tied to the profile's own field types, so a change there shows up here when compiling.
 */
type Weight = Pick<UserProfile, 'displayWeight' | 'weightType'>;

/**
 * A stored 0 or empty value gives way to the default because of the two || operators. The entered
 * parts are spread last and unchecked, so an entered 0 stands. With 70 and kg stored and lb
 * entered, the result is 70 and lb.
 */
const weightOf = (stored: UserProfile, entered: Partial<Weight>): Weight => ({
  displayWeight: stored.displayWeight || DEFAULT_USER_DOC.profile.displayWeight,
  weightType: stored.weightType || DEFAULT_USER_DOC.profile.weightType,
  ...entered,
});

/** Asks for the member's weight. Another unit leaves the figure as it is. */
@Component({ tag: 'kv-recommendation-weight-page', styleUrl: 'kv-recommendation-weight-page.css' })
export class KvRecommendationWeightPage {
  /** Part of the first run, not of a retake. */
  @Prop() onboardingFlow = false;

  @State() profile!: UserProfile;

  /** Not saved yet. */
  @State() entered: Partial<Weight> = {};

  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ user }) => ({ profile: user.profile }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  private get weight() {
    return weightOf(this.profile, this.entered);
  }

  /**
   * Merges, so choosing a unit does not drop a figure typed before it.
   */
  private enter(part: Partial<Weight>) {
    this.entered = { ...this.entered, ...part };
  }

  /**
   * The entered parts are held in a constant because the save may run later, when the field has
   * already been emptied. That callback completes them from the profile it is given, not from the
   * one this page had at the tap. A unit alone takes this way if a member is present, since a
   * visitor has no stored figure to pair it with.
   */
  private next = () => {
    const { entered } = this;
    const question = translate('HOW_MUCH_YOU_WEIGH');
    // A figure and its unit are one answer. Of either alone, the other half is the stored one, which may yet have to come.
    if (entered.displayWeight !== undefined || (entered.weightType && memberOf(appStore.getState()))) {
      whenMemberKnown(({ profile }) => saveAnswer(question, weightOf(profile, entered)));
    } else saveUntouched(question, 'displayWeight', this.weight);
    void forgetOnceCovered(goToRecommendedPlan(this.onboardingFlow), () => (this.entered = {}));
    reportAnswer(this.onboardingFlow, 'weight', this.weight);
  };

  /**
   * Field and chips are both drawn from the merged weight, so they agree with what the report
   * sends.
   */
  render() {
    const { displayWeight, weightType } = this.weight;
    const units = { lb: translate('LBS'), kg: translate('KGS') };
    return (
      <kv-question
        question={translate('HOW_MUCH_YOU_WEIGH')}
        picture="/assets/img/onboarding/weight-{gender}.jpg"
        progress={1}
        backHref={flowPath(this.onboardingFlow, '/age')}
        viewedEvent="viewed_rec_weight_page"
        actions={[nextAction(this.next, displayWeight < 0)]}
      >
        <kv-number-input
          label={translate('HOW_MUCH_YOU_WEIGH')}
          value={displayWeight}
          onKvChange={({ detail }) => this.enter({ displayWeight: detail.value })}
        />
        {renderChips(units, (unit) => this.enter({ weightType: unit as Weight['weightType'] }), [weightType])}
      </kv-question>
    );
  }
}
