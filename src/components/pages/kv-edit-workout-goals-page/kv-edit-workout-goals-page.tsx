import { Component, Element, h, State } from '@stencil/core';
import { updateUserAccount } from '../../../actions/user';
import { getPrimaryGoalLabels, getSecondaryLabels } from '../../../global/onboarding/goal-choices';
import { getLevelDescriptions, getWorkoutInterestLabels } from '../../../global/onboarding/profile-options';
import { leavePage } from '../../../global/pages/leave-page';
import { injuryChoice } from '../../../global/profile/answers';
import { translate } from '../../../global/translations/translate';
import type { UserAccount, UserProfile } from '../../../global/user-doc/user-doc';
import { updateUserProfile } from '../../../global/user-doc/user-doc-writes';
import type { UserState } from '../../../reducers/user';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { renderBackToolbar } from '../../shared/page-frames/back-header/back-header';

type Answers = Pick<UserProfile, 'activityLevel' | 'workoutInterest' | 'injuryArea'> &
  Pick<UserAccount, 'onboardingChoice' | 'onboardingChoiceSecondary'>;

/** The answers behind the recommendations in one list, to change without walking through the questionnaire. */
@Component({ tag: 'kv-edit-workout-goals-page', styleUrl: 'kv-edit-workout-goals-page.css' })
export class KvEditWorkoutGoalsPage {
  @Element() el!: HTMLElement;

  @State() user!: UserState;

  /** Not saved yet. */
  @State() changes: Partial<Answers> = {};

  updateUserAccount!: Dispatched<typeof updateUserAccount>;

  private releaseStore?: () => void;

  connectedCallback() {
    appStore.mapDispatchToProps(this, { updateUserAccount });
    this.releaseStore = appStore.mapStateToProps(this, ({ user }) => ({ user }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  private get answers(): Answers {
    return { ...this.user.profile, ...this.user.account, ...this.changes };
  }

  private save = async () => {
    const { activityLevel, workoutInterest, injuryArea, ...choices } = this.changes;
    const outcomes = await Promise.all([
      updateUserProfile({ activityLevel, workoutInterest, injuryArea }),
      this.updateUserAccount(choices),
    ]);
    if (!outcomes.includes('failed')) await leavePage(this.el, '/account');
  };

  private renderChooser(label: string, field: keyof Answers, options: Record<string, string>, multiple = false) {
    const value = this.answers[field];
    // Older accounts hold primary choices that are no longer offered.
    const placeholder = (field === 'onboardingChoice' && this.answers[field]) || 'Select';
    return (
      <ion-item key={field}>
        <ion-select
          interface="popover"
          label={label}
          labelPlacement="stacked"
          {...{ multiple, placeholder, value }}
          onIonChange={({ detail }) => (this.changes = { ...this.changes, [field]: detail.value })}
        >
          {Object.entries(options).map(([key, text]) => (
            <ion-select-option key={key} value={key}>
              {text}
            </ion-select-option>
          ))}
        </ion-select>
      </ion-item>
    );
  }

  render() {
    const followUps = getSecondaryLabels(this.answers.onboardingChoice);
    const save = (
      <ion-button strong disabled={!Object.keys(this.changes).length} onClick={this.save}>
        {translate('SAVE')}
      </ion-button>
    );
    return [
      <ion-header>{renderBackToolbar(translate('WORKOUT_GOALS'), '/account', save)}</ion-header>,
      <ion-content>
        <h2 class="kv-section-title">Workout Recommendation Information</h2>
        <ion-list inset>
          {this.renderChooser('Primary Goal', 'onboardingChoice', getPrimaryGoalLabels())}
          {Object.keys(followUps).length > 0 &&
            this.renderChooser('Secondary Goal', 'onboardingChoiceSecondary', followUps)}
          {this.renderChooser('Activity Level', 'activityLevel', getLevelDescriptions())}
          {this.renderChooser('Workout Interest', 'workoutInterest', getWorkoutInterestLabels(), true)}
          {this.renderChooser('Injuries', 'injuryArea', Object.fromEntries(injuryChoice().options), true)}
        </ion-list>
      </ion-content>,
    ];
  }
}
