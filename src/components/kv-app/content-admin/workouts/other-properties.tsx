/** The section that workouts and studio workouts share. It shows what is stored and reports changes. */
import { h } from '@stencil/core';
import type { WorkoutDoc } from '../../../../global/content-administration/workout-doc';
import { bodyFocusLabel } from '../../../../global/translations/labels';
import { translate } from '../../../../global/translations/translate';
import { presentAlert } from '../../../../global/ui/alert';
import {
  bodyPartKeys,
  careAreaKeys,
  difficultyLevels,
  equipmentKeys,
  externalActivityKeys,
  goalKeys,
  workoutCategoryKeys,
} from '../../../../packages/kv-api';
import { asOptions } from '../kit/editor-parts';
import { ChoicesRow, FormSection, LinkRow, NumberRow, SelectField, TextRow, TickRow } from '../kit/fields';

/** A choice that was made from an older record names it. */
export type WorkoutChange = (fields: WorkoutDoc, madeFrom?: WorkoutDoc) => void;

/**
 * Stored as written here. An area without a translated label is shown by its key.
 */
const FOCUS_AREAS = ['full', 'upper', 'lower', 'core', 'back', 'butt'];

/**
 * Pairs of stored value and label. `Object.entries` keeps the written order because none of the
 * keys is a plain integer; such a key would move to the front.
 */
const AGES = Object.entries({
  any: 'Any',
  'grade-pre-k-2': 'Pre-K to 2nd Grade',
  'grade-3-5': '3rd to 5th Grade',
  'grade-6-8': '6th to 8th Grade',
  'grade-9-12': '9th to 12th Grade',
  '50-plus': '50+',
});

/**
 * One entry for each list of keys, used both for the derived and for the chosen rows. `as const`
 * keeps the field names literal, so that the compiler can check `doc[field]`. `color` matters only
 * to derived rows, `options` only to chosen ones.
 */
const CHIP_ROWS = [
  { label: 'Equipment Types', field: 'equipmentTypes', options: equipmentKeys, color: 'success' },
  { label: 'Avoidance Areas', field: 'avoidanceAreas', options: careAreaKeys, color: 'danger' },
  { label: 'Body Parts', field: 'bodyParts', options: bodyPartKeys, color: 'primary' },
  { label: 'Care Areas', field: 'careAreas', options: careAreaKeys, color: 'secondary' },
] as const;

type ChipRow = (typeof CHIP_ROWS)[number];

/**
 * Has no `onChange`, because these lists follow from the exercises. A list that isn't stored
 * leaves the row with its label alone.
 */
const renderDerivedRow = ({ label, field, color }: ChipRow, doc: WorkoutDoc) => (
  <ion-item key={label} class="derived-list">
    <ion-label class="ion-text-wrap">
      {label} <em class="kv-quiet">Auto-populated from exercises</em>
      <ul>
        {doc[field]?.map((value) => (
          <li class={`ion-color-${color}`}>{value}</li>
        ))}
      </ul>
    </ion-label>
  </ion-item>
);

/** A studio workout has no exercises to take the lists from. */
function renderChosenRow({ label, field, options }: ChipRow, doc: WorkoutDoc, change: WorkoutChange) {
  // The ticks start from the list in `doc`. `values` falls back to an empty array, so confirming
  // without a choice reports an empty list and not undefined.
  const choose = async () => {
    const { role, values = [] } = await presentAlert<string[]>({
      header: label,
      inputs: options.map((value) => ({ type: 'checkbox', label: value, value, checked: doc[field]?.includes(value) })),
      buttons: [
        { text: translate('CANCEL'), role: 'cancel' },
        { text: translate('OK'), role: 'confirm' },
      ],
    });
    // Cancelling or dismissing changes nothing. `doc` goes along because the ticks were made from
    // it, and the editor may hold a newer record by the time the alert closes.
    if (role === 'confirm') change({ [field]: values }, doc);
  };
  // The note tells "never set" from "set to nothing": undefined gives no note, `[]` joins to an
  // empty string and so gives "None", and two values are shown with a comma between them.
  return (
    <LinkRow label={label} note={doc[field] && (doc[field].join(', ') || 'None')} onClick={choose}>
      <ion-icon slot="end" name="pencil" size="small" aria-hidden="true" />
    </LinkRow>
  );
}

/**
 * `isStudio` decides one thing only: whether the four lists can be chosen by hand or are merely
 * shown.
 */
export function renderOtherPropertiesInput(doc: WorkoutDoc, change: WorkoutChange, isStudio = false) {
  // Ties a row to one field. `bind('difficulty')` gives the stored difficulty as `value` and an
  // `onChange` that reports `{ difficulty: value }`.
  const bind = <Field extends keyof WorkoutDoc>(field: Field) => ({
    value: doc[field],
    onChange: (value: WorkoutDoc[Field]) => change({ [field]: value }),
  });
  // The activity weight isn't bound like its neighbours, because a cleared number arrives as
  // undefined and has to be reported as 0.
  return (
    <FormSection title="Other Properties">
      <SelectField label="Category" options={asOptions<string>(workoutCategoryKeys)} {...bind('category')} />
      <SelectField
        label="Sub-Category / Focus Areas"
        options={FOCUS_AREAS.map((area) => [area, bodyFocusLabel(area) ?? area])}
        {...bind('subCategory')}
      />
      <SelectField label="Difficulty" options={asOptions(difficultyLevels)} {...bind('difficulty')} />
      <TickRow label="Low Impact" {...bind('lowImpact')} />
      <SelectField label="Activity Key" options={asOptions(externalActivityKeys)} {...bind('activityKey')} />
      <NumberRow
        label="Activity Weight"
        value={doc.activityWeight}
        onChange={(activityWeight = 0) => change({ activityWeight })}
      />
      <TextRow label="Google Activity" {...bind('googleActivity')} />
      <TextRow label="Activity MFP" {...bind('activityMFP')} />
      <TextRow label="Apple Activity HK" {...bind('appleActivityHK')} />
      {CHIP_ROWS.map((row) => (isStudio ? renderChosenRow(row, doc, change) : renderDerivedRow(row, doc)))}
      <NumberRow label="Recommended Length (legacy)" value={doc.recommendedLength} disabled />
      <ChoicesRow label="Goals" options={asOptions(goalKeys)} {...bind('goals')} />
      <SelectField
        label="Classification"
        options={[
          ['standard', 'Standard'],
          ['kids', 'Kids'],
        ]}
        {...bind('classification')}
      />
      <SelectField label="Recommended Age" options={AGES} {...bind('recommendedAge')} />
    </FormSection>
  );
}
