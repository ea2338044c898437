/*
 * Renders the three sections of the profile form without holding state of its own. Each section
 * gets the current form and a change function. The helpers typed, counted and chosen turn one
 * field name into the value and handler of an input, so an edit goes out as a partial form with
 * one key and comes back as a new value at the next render. Two edits bypass change: the minutes
 * goal and the workout interests go to handlers that the caller supplies.
 */
import { h } from '@stencil/core';
import { WEEKLY_GOALS } from '../../../global/goals/weekly-goal';
import { getPrimaryGoalLabels, getSecondaryQuestions } from '../../../global/onboarding/goal-choices';
import { injuryChoice, interestChoice, painfulAreas } from '../../../global/profile/answers';
import { getBirthYearOptions, getGenderOptions } from '../../../global/profile/profile';
import { getLevelDescriptions } from '../../../global/profile/profile-options';
import { formatNumber } from '../../../global/translations/numbers';
import { translate } from '../../../global/translations/translate';
import { renderAnswerButtons, renderPainButtons } from '../../shared/account/answer-buttons';
import { FormSection, LinkRow, NumberField, SelectField, TextField } from '../../shared/inputs/form/form';
import type { ProfileForm, ProfileFormAccess } from './profile-form';

/** Joins a text field to one of the form's. */
const typed = ({ form, change }: ProfileFormAccess, name: 'firstName' | 'lastName') => ({
  value: form[name],
  // The computed key sends this one name, so the other text field is not reported as changed.
  onInput: (text: string) => change({ [name]: text }),
});

/** Joins a field for a number to one of the form's. */
const counted = ({ form, change }: ProfileFormAccess, name: 'displayWeight' | 'dailyStepGoal') => ({
  value: form[name],
  // An undefined value still puts its key into the change. toRecords depends on that for the step
  // goal: the key's presence makes it store 0, while an undefined weight is left out.
  onInput: (value?: number) => change({ [name]: value }),
});

/** Joins a choice to one of the form's fields. */
const chosen = <Name extends keyof ProfileForm>({ form, change }: ProfileFormAccess, name: Name) => ({
  value: form[name],
  // The value is unknown here, so the compiler doesn't compare an option with its field. Each
  // options list must therefore carry values of the field's own type, not just matching labels.
  onChange: (value: unknown) => change({ [name]: value }),
});

/**
 * Birth years arrive as text and are turned into numbers for the option's value, while the label
 * stays text: '1990' gives [1990, '1990']. Without that the select would compare text with the
 * numeric birthYear. Weight and unit report their changes separately, and toRecords joins them
 * into one answer when saving.
 */
export const renderMemberSection = (access: ProfileFormAccess) => (
  <FormSection title={translate('MEMBER_INFORMATION')}>
    <TextField
      label={translate('FIRST_NAME')}
      autocomplete="given-name"
      autocapitalize="words"
      {...typed(access, 'firstName')}
    />
    <TextField
      label={translate('LAST_NAME')}
      autocomplete="family-name"
      autocapitalize="words"
      {...typed(access, 'lastName')}
    />
    <SelectField
      label={translate('GENDER')}
      options={Object.entries(getGenderOptions())}
      {...chosen(access, 'gender')}
    />
    <SelectField
      label={translate('BIRTH_YEAR')}
      options={getBirthYearOptions().map((year) => [Number(year), year])}
      {...chosen(access, 'birthYear')}
    />
    <NumberField label={translate('CURRENT_WEIGHT')} {...counted(access, 'displayWeight')} />
    <SelectField
      label={translate('UNIT')}
      options={Object.entries({ lb: translate('LBS'), kg: translate('KGS') })}
      {...chosen(access, 'weightType')}
    />
  </FormSection>
);

/** The minutes goal has a prompt of its own, which saves it. */
export const renderGoalsSection = (access: ProfileFormAccess, minutesGoal: number, editMinutesGoal: () => void) => (
  <FormSection title={translate('GOALS_AND_METRICS')}>
    <SelectField
      label={translate('DISTANCE_UNIT')}
      options={Object.entries({ miles: translate('MILES'), kilometers: translate('KILOMETERS') })}
      {...chosen(access, 'distanceUnit')}
    />
    <NumberField label={translate('DAILY_STEP_GOAL')} {...counted(access, 'dailyStepGoal')} />
    <SelectField
      label={translate('WEEKLY_WORKOUT_GOAL')}
      options={WEEKLY_GOALS.map((count) => [count, translate('SMART_WORKOUT_COUNT', count)])}
      {...chosen(access, 'weeklyGoal')}
    />
    <LinkRow label={translate('WEEKLY_WORKOUT_MINUTES_GOAL')} onClick={editMinutesGoal}>
      <span slot="end">{formatNumber(minutesGoal)}</span>
    </LinkRow>
  </FormSection>
);

/**
 * The browser keeps the open state in the details element itself. The key ties that element to its
 * title, so a render that adds or drops another fold doesn't hand the open state to the wrong one.
 */
const renderFold = (title: string, content: unknown) => (
  <details key={title}>
    <summary>
      {title}
      <ion-icon name="chevron-down" aria-hidden="true" />
    </summary>
    <div class="folded">{content}</div>
  </details>
);

/**
 * Interests go to chooseInterests, so the caller decides what a new list of answers leads to.
 * Injuries and pain levels go straight into the form through change.
 */
export function renderRecommendationsSection(access: ProfileFormAccess, chooseInterests: (answers: string[]) => void) {
  const { form, change } = access;
  // The list follows the goal in the form, not the saved one, so another choice brings its own
  // follow-up questions at the next render. A goal without an entry ends in an empty list, and the
  // secondary field is then left out.
  const followUps = getSecondaryQuestions()[form.onboardingChoice ?? '']?.choices ?? [];
  // The pain fold depends on the injuries chosen in the form at this moment: it appears as soon as
  // one of them counts as a painful area and goes when none is left.
  return (
    <FormSection title={translate('WORKOUT_RECOMMENDATIONS')}>
      <SelectField
        label={translate('PRIMARY_GOAL')}
        options={Object.entries(getPrimaryGoalLabels())}
        {...chosen(access, 'onboardingChoice')}
      />
      {followUps.length > 0 && (
        <SelectField
          label={translate('SECONDARY_GOAL')}
          options={followUps.map(({ onboardingChoiceSecondary, label }) => [onboardingChoiceSecondary, label])}
          {...chosen(access, 'onboardingChoiceSecondary')}
        />
      )}
      <SelectField
        label={translate('ACTIVITY_LEVEL')}
        options={Object.entries(getLevelDescriptions())}
        {...chosen(access, 'activityLevel')}
      />
      {renderFold(
        translate('WORKOUT_INTEREST'),
        renderAnswerButtons(interestChoice(), form.workoutInterest, chooseInterests),
      )}
      {renderFold(
        translate('INJURIES'),
        renderAnswerButtons(injuryChoice(), form.injuryArea, (injuryArea) => change({ injuryArea })),
      )}
      {painfulAreas(form.injuryArea).length > 0 &&
        renderFold(
          translate('PAIN_SCALE'),
          renderPainButtons(form.injuryArea, form.painScale, (painScale) => change({ painScale })),
        )}
    </FormSection>
  );
}
