import { Capacitor } from '@capacitor/core';
import { Component, h, Prop, State } from '@stencil/core';
import { flowPath, goToFlowStep, reportAnswer, stepAfterInjuries } from '../../../global/onboarding/flow';
import { getInjuryAreaLabels } from '../../../global/onboarding/profile-options';
import { NO_INJURY, NO_INJURY_ANSWERS, toggleOption } from '../../../global/onboarding/selections';
import { translate } from '../../../global/translations/translate';
import { updateUserProfile } from '../../../global/user-doc/user-doc-writes';
import type { UserState } from '../../../reducers/user';
import { appStore } from '../../../stores/app-store';
import { nextAction, renderChips } from '../../shared/recommendations/answer-buttons/answer-buttons';

/** Asks where an injury or pain limits the training. */
@Component({ tag: 'kv-recommendation-injuries-page' })
export class KvRecommendationInjuriesPage {
  /** Part of the first run, not of a retake. */
  @Prop() onboardingFlow = false;

  @State() user!: UserState;

  /** Not saved yet; nothing before the first tap. */
  @State() chosen?: string[];

  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ user }) => ({ user }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  private get selected() {
    const stored = this.user.profile.injuryArea;
    const areas = this.chosen ?? (stored?.length ? stored : [NO_INJURY]);
    return Object.keys(getInjuryAreaLabels()).filter((area) => areas.includes(area));
  }

  private toggle = (area: string) => {
    this.chosen = toggleOption(Object.keys(getInjuryAreaLabels()), this.selected, area, NO_INJURY_ANSWERS);
  };

  private next = () => {
    const { onboardingFlow, selected: injuryArea } = this;
    const offersDevices = Capacitor.isNativePlatform() && !this.user.account.stepSource;
    void updateUserProfile({ injuryArea });
    void goToFlowStep(onboardingFlow, stepAfterInjuries(onboardingFlow, injuryArea, offersDevices));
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
        {renderChips(getInjuryAreaLabels(), this.toggle, this.selected)}
      </kv-question>
    );
  }
}
