/*
 * Asks for the birth year with a select that already shows a value. A picked year stays in this
 * page's state until the button is pressed; then it is saved, the flow moves on and the answer is
 * reported. Until something is picked, the year comes from the profile in the store or from a
 * default.
 */
import { Component, h, Prop, State } from '@stencil/core';
import { goToFlowStep, reportAnswer, stepAfterAge } from '../../../global/onboarding/flow';
import { forgetOnceCovered, saveAnswer, saveUntouched } from '../../../global/onboarding/save-answer';
import { getBirthYearOptions } from '../../../global/profile/profile';
import { translate } from '../../../global/translations/translate';
import { DEFAULT_BIRTH_YEAR, type UserProfile } from '../../../global/user-doc/user-doc';
import { appStore } from '../../../stores/app-store';
import { nextAction } from '../../shared/recommendations/answer-buttons/answer-buttons';

/** Asks for the member's year of birth. */
@Component({ tag: 'kv-recommendation-age-page', styleUrl: 'kv-recommendation-age-page.css' })
export class KvRecommendationAgePage {
  /** Part of the first run, not of a retake. */
  @Prop() onboardingFlow = false;

  @State() profile!: UserProfile;

  /** Not saved yet. */
  @State() chosenYear?: number;

  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ user }) => ({ profile: user.profile }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  private get birthYear() {
    // A picked year wins. The stored one is tested with `||`, so 0 counts as missing too and gives
    // way to the default.
    return this.chosenYear ?? (this.profile.birthYear || DEFAULT_BIRTH_YEAR);
  }

  private next = () => {
    // Fixed here, because chosenYear is cleared later while the report must carry the year that
    // was saved.
    const answer = { birthYear: this.birthYear };
    // Pressing on without picking still hands over the year on show, but by way of saveUntouched,
    // which also gets the field's name.
    if (this.chosenYear) saveAnswer(translate('WHAT_YEAR_BORN'), answer);
    else saveUntouched(translate('WHAT_YEAR_BORN'), 'birthYear', answer);
    const move = goToFlowStep(this.onboardingFlow, stepAfterAge(this.profile));
    // Once cleared, the select follows the stored profile again, should the member come back to
    // this page.
    void forgetOnceCovered(move, () => (this.chosenYear = undefined));
    reportAnswer(this.onboardingFlow, 'birth_year', answer);
  };

  render() {
    return (
      <kv-question
        question={translate('WHAT_YEAR_BORN')}
        picture="/assets/img/onboarding/age-{gender}.jpg"
        progress={7 / 8}
        backHref="/recommendation/gender"
        viewedEvent="viewed_rec_age_page"
        actions={[nextAction(this.next)]}
      >
        <ion-select
          interface="popover"
          aria-label={translate('BIRTH_YEAR')}
          placeholder={String(this.birthYear)}
          value={String(this.birthYear)}
          onIonChange={({ detail }) => (this.chosenYear = Number(detail.value))}
        >
          {getBirthYearOptions().map((year) => (
            <ion-select-option value={year}>{year}</ion-select-option>
          ))}
        </ion-select>
      </kv-question>
    );
  }
}
