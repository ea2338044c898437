/*
 * Renders the switches for what members may change and the recommended amounts for each level. It
 * keeps no state: values come from `doc`, and each edit goes out through `change`. The category
 * limits the switches, while the timing style decides which of the two sets of amounts counts for
 * members.
 */
import { h } from '@stencil/core';
import type { WorkoutDoc } from '../../../../global/content-administration/workout-doc';
import { translate } from '../../../../global/translations/translate';
import { getCategoryAllowances, type WorkoutAllowances } from '../../../../packages/kv-api';
import { getTimingStyle, lengthKind } from '../../../../packages/workout-engine';
import { FormSection, NumberRow, RowGroup, TickRow } from '../kit/fields';
import type { WorkoutChange } from './other-properties';

const LEVELS = ['beginner', 'intermediate', 'advanced'] as const;

/** What members may change in a workout, and how long it is at each level. */
export function renderTimingRecommendations(doc: WorkoutDoc, change: WorkoutChange) {
  // What the category rules out is shown as a disabled switch with a note, whatever the document
  // has stored for it.
  const possible = getCategoryAllowances(doc.category);

  const renderAllowance = (label: string, field: keyof WorkoutAllowances) => (
    <TickRow
      isSwitch
      label={label}
      note={!possible[field] && translate('DISABLED_ON_THIS_WORKOUT')}
      disabled={!possible[field]}
      value={doc[field]}
      onChange={(isAllowed) => change({ [field]: isAllowed })}
    />
  );

  const { category, slug, timingStyle } = doc;
  // The unit in which members count this workout. The amounts in the other unit get a notice but
  // can still be edited.
  const { unit: countedIn } = lengthKind(getTimingStyle({ category, slug, timingStyle }));

  // A change reports the whole object, so the other levels have to be copied in: with `{ beginner:
  // 10 }` stored, entering 20 for intermediate reports `{ beginner: 10, intermediate: 20 }`. A
  // cleared field reports nothing, so the stored amount stays.
  const renderLevels = (
    title: string,
    field: 'recommendedWorkoutLengths' | 'recommendedCircuits',
    unit: typeof countedIn,
  ) => (
    <fieldset class="levels">
      <legend>{title}</legend>
      {unit !== countedIn && <p class="kv-quiet">Not shown: members count this workout in {countedIn}.</p>}
      <RowGroup>
        {LEVELS.map((level) => (
          <NumberRow
            isWhole
            label={level}
            placeholder="Not set"
            value={doc[field]?.[level]}
            onChange={(amount) => amount !== undefined && change({ [field]: { ...doc[field], [level]: amount } })}
          />
        ))}
      </RowGroup>
    </fieldset>
  );

  return (
    <FormSection title="Timing Recommendations">
      {renderAllowance(translate('WARM_UPS_ALLOWED'), 'allowWarmup')}
      {renderAllowance(translate('SHUFFLE_ALLOWED'), 'allowShuffle')}
      {renderAllowance(translate('REST_BREAKS_ALLOWED'), 'allowRestBreaks')}
      {renderLevels('Recommended Minutes', 'recommendedWorkoutLengths', 'minutes')}
      {renderLevels('Recommended Circuits', 'recommendedCircuits', 'rounds')}
    </FormSection>
  );
}
