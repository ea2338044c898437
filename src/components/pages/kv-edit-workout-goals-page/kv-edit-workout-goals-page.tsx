import { Component, Element, h, State } from '@stencil/core';
import { updateUserAccount } from '../../../actions/user';
import { getPrimaryGoalLabels, getSecondaryLabels } from '../../../global/onboarding/goal-choices';
import { leavePage } from '../../../global/pages/leave-page';
import { changeAnswers, injuryChoice, interestChoice, type MultipleChoice } from '../../../global/profile/answers';
import { getLevelDescriptions, getWorkoutInterestLabels } from '../../../global/profile/profile-options';
import { translate } from '../../../global/translations/translate';
import type { UserAccount, UserProfile } from '../../../global/user-doc/user-doc';
import { updateUserProfile } from '../../../global/user-doc/user-doc-writes';
import type { UserState } from '../../../reducers/user';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { ChoicesRow, FormSection } from '../../shared/inputs/form/form';
import { Select } from '../../shared/inputs/select';
import { renderBackToolbar } from '../../shared/page-frames/back-header/back-header';

type Answers = Pick<UserProfile, 'activityLevel' | 'workoutInterest' | 'injuryArea'> &
  Pick<UserAccount, 'onboardingChoice' | 'onboardingChoiceSecondary'>;

/** The answers behind the recommendations in one list, to change without walking through the questionnaire. */
@Component({ tag: 'kv-edit-workout-goals-page', styleUrl: '../../shared/inputs/form/form.css' })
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

  private renderChooser(label: string, field: keyof Answers, options: Record<string, string>) {
    const value = this.answers[field];
    // Older accounts hold primary choices that are no longer offered.
    const placeholder = (field === 'onboardingChoice' && this.answers[field]) || translate('SELECT');
    return (
      <ion-item key={field} class="kv-field">
        <Select
          labelPlacement="stacked"
          {...{ label, placeholder, value }}
          options={Object.entries(options)}
          onChange={(answer) => (this.changes = { ...this.changes, [field]: answer })}
        />
      </ion-item>
    );
  }

  private renderSeveral(label: string, field: 'workoutInterest' | 'injuryArea', choice: MultipleChoice) {
    const value = this.answers[field] ?? [];
    return (
      <ChoicesRow
        {...{ label, value }}
        options={choice.options}
        onChange={(answers) => (this.changes = { ...this.changes, [field]: changeAnswers(choice, value, answers) })}
      />
    );
  }

  render() {
    const interests = { ...interestChoice(), options: Object.entries(getWorkoutInterestLabels()) };
    const followUps = getSecondaryLabels(this.answers.onboardingChoice);
    const save = (
      <ion-button strong disabled={!Object.keys(this.changes).length} onClick={this.save}>
        {translate('SAVE')}
      </ion-button>
    );
    return [
      <ion-header>{renderBackToolbar(translate('WORKOUT_GOALS'), '/account', save)}</ion-header>,
      <ion-content>
        <div class="kv-form">
          <FormSection title={translate('RECOMMENDATION_ANSWERS')}>
            {this.renderChooser(translate('ANSWER_PRIMARY_GOAL'), 'onboardingChoice', getPrimaryGoalLabels())}
            {Object.keys(followUps).length > 0 &&
              this.renderChooser(translate('ANSWER_SECONDARY_GOAL'), 'onboardingChoiceSecondary', followUps)}
            {this.renderChooser(translate('ANSWER_ACTIVITY_LEVEL'), 'activityLevel', getLevelDescriptions())}
            {this.renderSeveral(translate('ANSWER_WORKOUT_INTEREST'), 'workoutInterest', interests)}
            {this.renderSeveral(translate('INJURIES'), 'injuryArea', injuryChoice())}
          </FormSection>
        </div>
      </ion-content>,
    ];
  }
}
