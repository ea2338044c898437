/*
 * Renders the fields of the workout editor from a draft and reports each edit as a partial draft,
 * or as the bare category. Nothing is kept here: a field shows the new value once the caller has
 * put it into the draft and renders again. The category steers the others, as it can lock the
 * timing style and single allowances. Fallbacks for unset fields are for display and don't enter
 * the draft by themselves.
 */
import { h } from '@stencil/core';
import type { CustomWorkoutDraft } from '../../../global/custom-workouts/custom-workout';
import { categoryLabel, timingStyleLabel } from '../../../global/translations/labels';
import { translate } from '../../../global/translations/translate';
import { getCategoryAllowances } from '../../../packages/kv-api';
import { typing } from '../../shared/inputs/form/typing';
import { Select } from '../../shared/inputs/select';
import { renderSettingSwitch } from '../../shared/inputs/setting-switch/setting-switch';

/**
 * Carries just the fields that changed, so the receiver has to merge them into the draft and not
 * replace it.
 */
type Change = (fields: Partial<CustomWorkoutDraft>) => void;

/**
 * What each workout can choose from, in the order shown. A draft's own category is added at the
 * end if it isn't among them.
 */
const CATEGORIES = ['strength', 'cardio', 'yoga', 'stretching'];

/** The copy of a workout keeps its category, also one that a new workout can't have. */
const categoriesWith = (own?: string | null) => (own ? [...new Set([...CATEGORIES, own])] : CATEGORIES);

/** Every keystroke reaches the draft at once: with a delay, a quick tap on "Save" would lose the last ones. */
export const renderTexts = ({ name, description }: CustomWorkoutDraft, change: Change) => [
  <ion-item>
    <ion-input
      label={translate('NAME')}
      placeholder={translate('UNNAMED_WORKOUT')}
      autocapitalize="sentences"
      {...typing({ text: name ?? '', onType: (text) => change({ name: text }) })}
    />
  </ion-item>,
  <ion-item>
    <ion-textarea
      label={translate('DESCRIPTION')}
      labelPlacement="stacked"
      autocapitalize="sentences"
      autoGrow
      {...typing({ text: description ?? '', onType: (text) => change({ description: text }) })}
    />
  </ion-item>,
];

/**
 * An unset category shows as 'strength'. A draft with 'pilates' gets five options instead of four,
 * and a category without a label of its own reads as "Other".
 */
export const renderCategory = ({ category }: CustomWorkoutDraft, choose: (category: string) => void) => (
  <ion-item>
    <Select
      label={translate('WORKOUT_TYPE')}
      value={category || 'strength'}
      options={categoriesWith(category).map((value) => [value, categoryLabel(value) ?? translate('OTHER')])}
      onChange={choose}
    />
  </ion-item>
);

export function renderTimingStyle({ category, timingStyle }: CustomWorkoutDraft, offered: string[], change: Change) {
  // A draft without a style shows 'standard', which joins the list below even if the library
  // doesn't offer it: ['circuit', 'yoga'] becomes three options. The set keeps a style that is
  // already offered from appearing twice.
  const value = timingStyle || 'standard';
  // The draft's own style shows also where no workout of the library has it.
  const styles = [...new Set([...offered, value])];
  // The lock depends on the category alone, so a yoga workout shows its style but can't change it.
  return (
    <ion-item>
      <Select
        label={translate('TIMING_SETTINGS')}
        value={value}
        options={styles.map((style) => [style, timingStyleLabel(style)])}
        disabled={category === 'yoga'}
        onChange={(timingStyle) => change({ timingStyle })}
      />
    </ion-item>
  );
}

export function renderAllowances(draft: CustomWorkoutDraft, change: Change) {
  // Looked up on each render, so the switches follow as soon as another category is chosen.
  const possible = getCategoryAllowances(draft.category);
  const toggles = [
    ['allowWarmup', translate('WARM_UPS_ALLOWED')],
    ['allowShuffle', translate('SHUFFLE_ALLOWED')],
    ['allowRestBreaks', translate('REST_BREAKS_ALLOWED')],
  ] as const;
  // A switch that the category rules out still shows the draft's value, with a note on why it
  // can't be changed. Locking it doesn't alter the draft.
  return toggles.map(([allowance, label]) =>
    renderSettingSwitch({
      label,
      checked: Boolean(draft[allowance]),
      disabled: !possible[allowance],
      note: possible[allowance] ? undefined : translate('DISABLED_ON_THIS_WORKOUT'),
      onChange: (isAllowed) => change({ [allowance]: isAllowed }),
    }),
  );
}
