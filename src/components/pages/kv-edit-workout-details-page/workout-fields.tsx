import { h } from '@stencil/core';
import type { CustomWorkoutDraft } from '../../../global/custom-workouts/custom-workout';
import { categoryLabel, timingStyleLabel } from '../../../global/translations/labels';
import { translate } from '../../../global/translations/translate';
import { getCategoryAllowances } from '../../../packages/kv-api';

type Change = (fields: Partial<CustomWorkoutDraft>) => void;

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
      value={name}
      onIonInput={({ detail }) => change({ name: detail.value ?? null })}
    />
  </ion-item>,
  <ion-item>
    <ion-textarea
      label={translate('DESCRIPTION')}
      labelPlacement="stacked"
      autocapitalize="sentences"
      autoGrow
      value={description}
      onIonInput={({ detail }) => change({ description: detail.value ?? null })}
    />
  </ion-item>,
];

export const renderCategory = ({ category }: CustomWorkoutDraft, choose: (category: string) => void) => (
  <ion-item>
    <ion-select
      label={translate('WORKOUT_TYPE')}
      interface="popover"
      value={category || 'strength'}
      onIonChange={({ detail }) => choose(detail.value)}
    >
      {categoriesWith(category).map((value) => (
        <ion-select-option key={value} value={value}>
          {categoryLabel(value) ?? translate('OTHER')}
        </ion-select-option>
      ))}
    </ion-select>
  </ion-item>
);

export function renderTimingStyle({ category, timingStyle }: CustomWorkoutDraft, offered: string[], change: Change) {
  const value = timingStyle || 'standard';
  // The draft's own style shows also where no workout of the library has it.
  const styles = [...new Set([...offered, value])];
  return (
    <ion-item>
      <ion-select
        label={translate('TIMING_SETTINGS')}
        interface="popover"
        value={value}
        disabled={category === 'yoga'}
        onIonChange={({ detail }) => change({ timingStyle: detail.value })}
      >
        {styles.map((style) => (
          <ion-select-option key={style} value={style}>
            {timingStyleLabel(style)}
          </ion-select-option>
        ))}
      </ion-select>
    </ion-item>
  );
}

export function renderAllowances(draft: CustomWorkoutDraft, change: Change) {
  const possible = getCategoryAllowances(draft.category);
  const toggles = [
    ['allowWarmup', translate('WARM_UPS_ALLOWED')],
    ['allowShuffle', translate('SHUFFLE_ALLOWED')],
    ['allowRestBreaks', translate('REST_BREAKS_ALLOWED')],
  ] as const;
  return toggles.map(([allowance, label]) => (
    <ion-item class="allowance">
      <ion-toggle
        checked={draft[allowance]}
        disabled={!possible[allowance]}
        onIonChange={({ detail }) => change({ [allowance]: detail.checked })}
      >
        <ion-label class="ion-text-wrap">
          {label}
          {!possible[allowance] && <p>{translate('DISABLED_ON_THIS_WORKOUT')}</p>}
        </ion-label>
      </ion-toggle>
    </ion-item>
  ));
}
