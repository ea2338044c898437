/*
 * Lets the member change the answers that workout recommendations rest on, and saves them to two
 * records. Once the member is known, their answers fill a FormDraft; until then the page shows a
 * loading placeholder. Each choice goes into the draft, which has the page render again, and the
 * draft's changes decide whether saving is possible. A save splits those changes between profile
 * and account, and leaves the page unless it failed.
 */
import { Component, Element, forceUpdate, h } from '@stencil/core';
import { updateUserAccount } from '../../../actions/user';
import { getPrimaryGoalLabels, getSecondaryLabels } from '../../../global/onboarding/goal-choices';
import { FormDraft } from '../../../global/pages/form-draft';
import { leavePage } from '../../../global/pages/leave-page';
import { changeAnswers, injuryChoice, interestChoice, type MultipleChoice } from '../../../global/profile/answers';
import { endOf, saveProfileEdits } from '../../../global/profile/profile-edits';
import { getLevelDescriptions, getWorkoutInterestLabels } from '../../../global/profile/profile-options';
import { translate } from '../../../global/translations/translate';
import { whileLoading } from '../../../global/ui/loading';
import type { UserAccount, UserProfile } from '../../../global/user-doc/user-doc';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { whenMemberKnown } from '../../../stores/member';
import { ChoicesRow, FormSection } from '../../shared/inputs/form/form';
import { Select } from '../../shared/inputs/select';
import { renderBackToolbar } from '../../shared/page-frames/back-header/back-header';

type Answers = Pick<UserProfile, 'activityLevel' | 'workoutInterest' | 'injuryArea'> &
  Pick<UserAccount, 'onboardingChoice' | 'onboardingChoiceSecondary'>;

/** The answers behind the recommendations in one list, to change without walking through the questionnaire. */
@Component({ tag: 'kv-edit-workout-goals-page', styleUrl: '../../shared/inputs/form/form.css' })
export class KvEditWorkoutGoalsPage {
  @Element() el!: HTMLElement;

  /**
   * Filled by mapDispatchToProps on connecting, and used for the two goal choices, which belong to
   * the account.
   */
  updateUserAccount!: Dispatched<typeof updateUserAccount>;

  /**
   * The draft is a plain object whose inner changes Stencil doesn't notice, so it gets a callback
   * that requests the render.
   */
  private draft = new FormDraft<Answers>(() => forceUpdate(this));
  private stopWaiting?: () => void;

  connectedCallback() {
    appStore.mapDispatchToProps(this, { updateUserAccount });
    // Gathers the fields of both records into one flat set of answers. The save has to undo this
    // split by name, so a field added here needs its place there too.
    this.stopWaiting = whenMemberKnown(({ profile, account }) =>
      this.draft.fillOnce({
        activityLevel: profile.activityLevel,
        workoutInterest: profile.workoutInterest,
        injuryArea: profile.injuryArea,
        onboardingChoice: account.onboardingChoice,
        onboardingChoiceSecondary: account.onboardingChoiceSecondary,
      }),
    );
  }

  disconnectedCallback() {
    // The member may become known after the page has gone, so the waiting ends with it.
    this.stopWaiting?.();
  }

  private save = () =>
    whileLoading(async () => {
      // A second tap finds nothing left to save, and the first one leaves.
      if (!this.hasChanges()) return;
      // Three fields are named as the profile's, and whatever else changed counts as the
      // account's. If only the interests changed, choices is empty and the account isn't written.
      // If only the primary goal changed, choices holds that one key and the account is updated.
      // Both writes run side by side, and endOf makes one outcome of the two.
      const outcome = await this.draft.save(
        async ({ activityLevel, workoutInterest, injuryArea, ...choices }, before) =>
          endOf(
            await Promise.all([
              saveProfileEdits(before, { activityLevel, workoutInterest, injuryArea }),
              Object.keys(choices).length ? this.updateUserAccount(choices) : undefined,
            ]),
          ),
      );
      // A failed save stays on the page, so the member can try again.
      if (outcome !== 'failed') await leavePage(this.el, '/account');
    });

  /**
   * Serves both the button's disabled state and the check in save. The second is needed because a
   * tap can arrive before the button has been rendered as disabled.
   */
  private hasChanges = () => Object.keys(this.draft.changes()).length > 0;

  /**
   * The field name is also the key, so the secondary goal can come and go without its select being
   * mistaken for the one that follows it.
   */
  private renderChooser(answers: Answers, label: string, field: keyof Answers, options: Record<string, string>) {
    const value = answers[field];
    // Older accounts hold primary choices that are no longer offered.
    const placeholder = (field === 'onboardingChoice' && answers[field]) || translate('SELECT');
    return (
      <ion-item key={field} class="kv-field">
        <Select
          labelPlacement="stacked"
          {...{ label, placeholder, value }}
          options={Object.entries(options)}
          onChange={(answer) => this.draft.change({ [field]: answer })}
        />
      </ion-item>
    );
  }

  private renderSeveral(
    answers: Answers,
    label: string,
    field: 'workoutInterest' | 'injuryArea',
    choice: MultipleChoice,
  ) {
    // An account without an answer counts as an empty list. The handler compares what the select
    // reports with this list from the same render, and changeAnswers works out from both what is
    // kept, so the reported list isn't stored as it comes.
    const value = answers[field] ?? [];
    return (
      <ChoicesRow
        {...{ label, value }}
        options={choice.options}
        onChange={(reported) => this.draft.change({ [field]: changeAnswers(choice, value, reported) })}
      />
    );
  }

  private renderForm(answers: Answers) {
    // Keeps the rules of the interest choice but swaps its options for this page's own labels.
    // changeAnswers receives this combined choice as well.
    const interests = { ...interestChoice(), options: Object.entries(getWorkoutInterestLabels()) };
    // Read from the draft, so another primary goal changes the follow-ups before anything is
    // saved. With none to offer, the second chooser is left out.
    const followUps = getSecondaryLabels(answers.onboardingChoice);
    return (
      <div class="kv-form">
        <FormSection title={translate('RECOMMENDATION_ANSWERS')}>
          {this.renderChooser(answers, translate('ANSWER_PRIMARY_GOAL'), 'onboardingChoice', getPrimaryGoalLabels())}
          {Object.keys(followUps).length > 0 &&
            this.renderChooser(answers, translate('ANSWER_SECONDARY_GOAL'), 'onboardingChoiceSecondary', followUps)}
          {this.renderChooser(answers, translate('ANSWER_ACTIVITY_LEVEL'), 'activityLevel', getLevelDescriptions())}
          {this.renderSeveral(answers, translate('ANSWER_WORKOUT_INTEREST'), 'workoutInterest', interests)}
          {this.renderSeveral(answers, translate('INJURIES'), 'injuryArea', injuryChoice())}
        </FormSection>
      </div>
    );
  }

  render() {
    // Undefined until the member is known, which is why the form is rendered only when there are
    // answers.
    const answers = this.draft.fields;
    const save = (
      <ion-button strong disabled={!this.hasChanges()} onClick={this.save}>
        {translate('SAVE')}
      </ion-button>
    );
    return [
      <ion-header>{renderBackToolbar(translate('WORKOUT_GOALS'), '/account', save)}</ion-header>,
      <ion-content>{answers ? this.renderForm(answers) : <kv-loading-items />}</ion-content>,
    ];
  }
}
