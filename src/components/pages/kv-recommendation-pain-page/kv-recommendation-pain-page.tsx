/*
 * Shows a row of pain levels for the areas derived from the stored injuries. Tapped levels wait in
 * the page's state and are merged over the stored ones for display and for the report, whereas the
 * save carries the tapped ones alone. Until injuries are stored or it is clear whether a record
 * can come, a loading sign stands in for the rows.
 */
import { Capacitor } from '@capacitor/core';
import { Component, h, Prop, State } from '@stencil/core';
import { isSignInKnown } from '../../../global/auth/sign-in-known';
import { flowPath, goToFlowStep, reportAnswer, stepAfterPain } from '../../../global/onboarding/flow';
import { forgetOnceCovered, saveAnswer } from '../../../global/onboarding/save-answer';
import { painfulAreas } from '../../../global/profile/answers';
import { getPainScaleOptions } from '../../../global/profile/profile-options';
import { translate } from '../../../global/translations/translate';
import type { UserProfile } from '../../../global/user-doc/user-doc';
import { appStore } from '../../../stores/app-store';
import { healthIntegrationsStore } from '../../../stores/health-integrations';
import { memberOf } from '../../../stores/member';
import { nextAction } from '../../shared/recommendations/answer-buttons/answer-buttons';

/** Asks how much each injured area hurts. An area may stay without a level. */
@Component({ tag: 'kv-recommendation-pain-page', styleUrl: 'kv-recommendation-pain-page.css' })
export class KvRecommendationPainPage {
  /** Part of the first run, not of a retake. */
  @Prop() onboardingFlow = false;

  @State() profile!: UserProfile;
  /**
   * Tells a profile that has no injuries from one that has not arrived. Without it, a slow start
   * would look like an empty answer.
   */
  @State() isKnown = false;

  /** The levels by area that are not saved yet. */
  @State() rated: Record<string, number> = {};

  private releaseStore?: () => void;

  /**
   * Both values come from one mapping, so the profile and the knowledge about it belong to the
   * same store state.
   */
  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, (state) => ({
      profile: state.user.profile,
      // A visitor has no record that could come.
      isKnown: !!memberOf(state) || (isSignInKnown(state.auth) && !state.auth.isAuthenticated),
    }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  /**
   * Tapped levels win over stored ones. With knee 2 and back 1 stored and knee tapped to 4, the
   * result is knee 4 and back 1.
   */
  private get painScale() {
    return { ...this.profile.painScale, ...this.rated };
  }

  /**
   * The merged levels are read before the reset can empty the tapped ones, so the report has both.
   */
  private next = () => {
    const { onboardingFlow, profile, painScale } = this;
    const offersDevices = Capacitor.isNativePlatform() && healthIntegrationsStore.availableIntegrations.length > 0;
    // The levels of other areas stay as they are stored. An empty map would replace them.
    if (Object.keys(this.rated).length) saveAnswer(translate('PAIN_QUESTION'), { painScale: this.rated });
    // The step depends on the stored profile and on whether this phone has a health integration to
    // offer.
    const move = goToFlowStep(onboardingFlow, stepAfterPain(onboardingFlow, profile, offersDevices));
    void forgetOnceCovered(move, () => (this.rated = {}));
    reportAnswer(onboardingFlow, 'pain', { injuryArea: profile.injuryArea ?? [], painScale });
  };

  /**
   * An arrow function, because it is passed bare to map and still needs this. The pressed button
   * is found by strict equality, so an area without a level has none pressed. A tap replaces the
   * level of its own area and leaves the others.
   */
  private renderArea = ([area, label]: [string, string]) => (
    <fieldset key={area}>
      <legend>{label}:</legend>
      {Object.values(getPainScaleOptions()).map(({ name, level, emoji }) => (
        <button
          type="button"
          class="answer"
          aria-pressed={String(this.painScale[area] === level)}
          onClick={() => (this.rated = { ...this.rated, [area]: level })}
        >
          <span class="face" aria-hidden="true">
            {emoji}
          </span>
          {name}
        </button>
      ))}
    </fieldset>
  );

  /**
   * Stored injuries are enough to draw the rows even before isKnown turns true.
   */
  render() {
    const { injuryArea } = this.profile;
    return (
      <kv-question
        question={translate('PAIN_QUESTION')}
        picture="/assets/img/onboarding/goal-{gender}.jpg"
        progress={5 / 8}
        backHref={flowPath(this.onboardingFlow, '/injuries')}
        viewedEvent="viewed_rec_pain_page"
        actions={[nextAction(this.next)]}
      >
        <div>{injuryArea || this.isKnown ? painfulAreas(injuryArea).map(this.renderArea) : <kv-loading />}</div>
      </kv-question>
    );
  }
}
