/** A form section for each kind of criterion, and what a new one starts as. */
import { h } from '@stencil/core';
import {
  BODY_PART_KEYS,
  COUNT_THRESHOLD_KEYS,
  type CoachingCriterion,
  MEASURED_BODY_PARTS,
  measureFor,
  measuresOf,
  POSITION_KEYS,
  type PositionCriterion,
  type RepCriterion,
  SIDED_BODY_PART_KEYS,
} from '../../../../../packages/pose-library';
import { FormSection, NumberRow, RowGroup, SelectField, TickRow } from '../../kit/fields';

/**
 * The edit page puts this very object into the list of every rep criterion it adds. An edit
 * therefore has to replace it with a changed copy, as a change in place would show in later
 * additions too.
 */
export const NEW_REP_CRITERION: RepCriterion = {
  bodyPart: 'knee',
  dataKey: 'angle',
  thresholdA: 0,
  thresholdB: 0,
  positionA: 'up',
  positionB: 'down',
  countThreshold: 'a',
};

/**
 * The position section has no field for `dataKey`, so a criterion begun here keeps 'angle'
 * whichever body part is chosen in that form.
 */
export const NEW_POSITION_CRITERION: PositionCriterion = {
  bodyPart: 'knee',
  dataKey: 'angle',
  threshold: 0,
  type: 'max',
};

/**
 * All three levels are present from the start. The nested `goals` object is shared between
 * additions like the rest, so it too must be replaced and not written to.
 */
export const NEW_COACHING_CRITERION: CoachingCriterion = {
  coachArea: 'back',
  dataKey: 'angle',
  goals: { beginner: 0, intermediate: 0, advanced: 0 },
  type: 'max',
};

/**
 * Takes only the fields that differ. A nested value such as `goals` counts as one field and has to
 * be passed whole.
 */
type Change<Criterion> = (fields: Partial<Criterion>) => void;

/**
 * The written type keeps 'max' and 'min' as literals. Inferred as plain strings, the chosen value
 * would not fit the `type` of a criterion.
 */
const LIMIT_TYPES: ['max' | 'min', string][] = [
  ['max', 'Max'],
  ['min', 'Min'],
];

/**
 * Offered for each coach area alike, whether or not the area has the measure; the note at the end
 * of the section tells when another one is read.
 */
const COACHED_MEASURES = ['angle', 'angleFromHorizontal', 'angleFromVertical', 'heightCurrent'];

/**
 * `as const` keeps the levels as literal keys, so that they can index `goals` with type checks.
 * The fields appear in this order.
 */
const GOALS = [
  ['beginner', 'Goal (Beginner)'],
  ['intermediate', 'Goal (Intermediate)'],
  ['advanced', 'Goal (Advanced)'],
] as const;

/**
 * Each value is its own label: 'knee' becomes ['knee', 'knee']. The type parameter ties the list
 * to the callback, so a caller gets back the same narrow type that it passed in.
 */
const renderChoice = <Value extends string>(
  label: string,
  values: readonly Value[],
  value: Value,
  onChange: (value: Value) => void,
) => (
  <SelectField label={label} options={values.map((each) => [each, each] as const)} value={value} onChange={onChange} />
);

/** An emptied field stands for 0. */
const renderNumber = (label: string, value: number | undefined, onChange: (value: number) => void) => (
  <NumberRow isSigned label={label} value={value} onChange={(typed) => onChange(typed ?? 0)} />
);

/** Says so where the camera will read something else than the criterion names, or nothing. */
function renderMeasureNote(part: string, dataKey: string) {
  // May differ from `dataKey`. If it were 'angle' where the criterion names 'heightCurrent', the
  // note would say that the part has no heightCurrent, so its angle is measured.
  const measure = measureFor(part, dataKey);
  // Asked separately, because a part without measures needs the other sentence, and needs it even
  // if `measure` happened to equal `dataKey`.
  const isMeasured = measuresOf(part).length > 0;
  if (isMeasured && measure === dataKey) return null;
  return (
    <ion-item key="note">
      <ion-icon slot="start" name="information-circle-outline" aria-hidden="true" />
      <ion-label class="ion-text-wrap">
        {isMeasured
          ? `${part} has no ${dataKey}, so its ${measure} is measured.`
          : `The camera does not measure ${part}.`}
      </ion-label>
    </ion-item>
  );
}

/**
 * Choosing another body part changes `bodyPart` alone. The list of measures follows at the next
 * drawing, but `dataKey` keeps its old value, which the new part may lack; the note then says what
 * is measured instead.
 */
export const renderRepCriterion = (criterion: RepCriterion, change: Change<RepCriterion>) => (
  <FormSection title="Rep Criteria">
    <RowGroup>
      {renderChoice('Body Part', MEASURED_BODY_PARTS, criterion.bodyPart, (bodyPart) => change({ bodyPart }))}
      {renderChoice('What to measure', measuresOf(criterion.bodyPart), criterion.dataKey, (dataKey) =>
        change({ dataKey }),
      )}
    </RowGroup>
    <RowGroup>
      {renderNumber('Threshold A', criterion.thresholdA, (thresholdA) => change({ thresholdA }))}
      {renderChoice<string>('A position', POSITION_KEYS, criterion.positionA, (positionA) => change({ positionA }))}
    </RowGroup>
    <RowGroup>
      {renderNumber('Threshold B', criterion.thresholdB, (thresholdB) => change({ thresholdB }))}
      {renderChoice<string>('B position', POSITION_KEYS, criterion.positionB, (positionB) => change({ positionB }))}
    </RowGroup>
    {renderChoice('Count at what threshold?', COUNT_THRESHOLD_KEYS, criterion.countThreshold, (countThreshold) =>
      change({ countThreshold }),
    )}
    <TickRow
      label="Count left/right separately?"
      value={criterion.countSidesSeparately}
      onChange={(countSidesSeparately) => change({ countSidesSeparately })}
    />
    {renderMeasureNote(criterion.bodyPart, criterion.dataKey)}
  </FormSection>
);

/**
 * The parts come from BODY_PART_KEYS and not from MEASURED_BODY_PARTS as in the rep section, so
 * the note here also has to serve a part that the camera does not measure.
 */
export const renderPositionCriterion = (criterion: PositionCriterion, change: Change<PositionCriterion>) => (
  <FormSection title="Position Criteria">
    <RowGroup>
      {renderChoice('Body Part', BODY_PART_KEYS, criterion.bodyPart, (bodyPart) => change({ bodyPart }))}
      {renderNumber('Threshold', criterion.threshold, (threshold) => change({ threshold }))}
      <SelectField label="type" options={LIMIT_TYPES} value={criterion.type} onChange={(type) => change({ type })} />
    </RowGroup>
    {renderMeasureNote(criterion.bodyPart, criterion.dataKey)}
  </FormSection>
);

/**
 * Each goal field hands over a whole new `goals`: with 0, 0, 0 and 90 typed for intermediate, it
 * passes beginner 0, intermediate 90, advanced 0. Without the spread the other two levels would be
 * lost. Where a criterion has no `goals` yet, the spread adds nothing and the object starts with
 * the one typed level.
 */
export const renderCoachingCriterion = (criterion: CoachingCriterion, change: Change<CoachingCriterion>) => (
  <FormSection title="Coaching Criteria">
    <RowGroup>
      {renderChoice('Coach Area', SIDED_BODY_PART_KEYS, criterion.coachArea, (coachArea) => change({ coachArea }))}
      {renderChoice('What to measure?', COACHED_MEASURES, criterion.dataKey, (dataKey) => change({ dataKey }))}
    </RowGroup>
    <RowGroup>
      {GOALS.map(([level, label]) =>
        renderNumber(label, criterion.goals?.[level], (goal) =>
          change({ goals: { ...criterion.goals, [level]: goal } }),
        ),
      )}
    </RowGroup>
    <SelectField label="Type" options={LIMIT_TYPES} value={criterion.type} onChange={(type) => change({ type })} />
    {renderMeasureNote(criterion.coachArea, criterion.dataKey)}
  </FormSection>
);
