/*
 * Turns a workout or studio class into a row of detail cards: difficulty, equipment, goals, focus
 * area and timing. Difficulty and equipment are drawn even before the workout arrives, while the
 * others depend on its data. The equipment card is exported too, so it can stand alone with its
 * own list, and the timing card branches on whether the item is a class.
 */
import { type FunctionalComponent, h } from '@stencil/core';
import { bodyFocusLabel, equipmentLabel, goalLabel } from '../../../../global/translations/labels';
import { translate } from '../../../../global/translations/translate';
import { collectEquipment, workoutDifficulty } from '../../../../global/workouts/workout-facts';
import type { ContentWorkout, StudioWorkout } from '../../../../packages/kv-api';
import { getTimingStyle, lengthKind } from '../../../../packages/workout-engine';
import { DetailCard, DifficultyCard, renderEquipmentIcons, toFetch } from '../kv-detail-cards/detail-card';

type Workout = Partial<ContentWorkout & StudioWorkout>;

/**
 * Pairs each key of the recommended amounts with its translation key. The order here is the order
 * of the lines on the card.
 */
const LEVELS = [
  ['beginner', 'BEGINNER'],
  ['intermediate', 'INTERMEDIATE'],
  ['advanced', 'ADVANCED'],
] as const;

/** What a workout or a studio class is like. Without one, the cards that every workout has keep their place. */
export const WorkoutDetails: FunctionalComponent<{ workout?: Workout }> = ({ workout }) => {
  const { goals = [], subCategory, dataType } = workout ?? {};
  return (
    <kv-detail-cards>
      <DifficultyCard difficulty={workout && workoutDifficulty(workout)} />
      <EquipmentDetailsCard equipment={collectEquipment(workout?.exercises, workout?.equipmentTypes)} />
      {goals.length > 0 && (
        <DetailCard heading={translate('GOOD_FOR')} class="lines">
          {goals.map((goal) => (
            <span>{goalLabel(goal)}</span>
          ))}
        </DetailCard>
      )}
      {(subCategory || dataType === 'studioWorkouts') && (
        <DetailCard heading={translate('FOCUS_AREAS')}>{bodyFocusLabel(subCategory ?? 'full')}</DetailCard>
      )}
      {workout && renderTiming(workout)}
    </kv-detail-cards>
  );
};

interface EquipmentProps {
  equipment: string[];
  /** It helps, but one can do without. */
  optional?: boolean;
  class?: string;
}

/**
 * Whatever isn't named here, such as the class, passes through to the card. The tooltip names the
 * pieces, using the raw value where a label is missing, and says NONE for an empty list.
 */
export const EquipmentDetailsCard: FunctionalComponent<EquipmentProps> = ({ equipment, optional, ...look }) => {
  const pieces = toFetch(equipment);
  return (
    <DetailCard
      heading={translate(optional ? 'RECOMMENDED_EQUIPMENT' : 'EQUIPMENT')}
      tooltip={pieces.map((piece) => equipmentLabel(piece) ?? piece).join(', ') || translate('NONE')}
      {...look}
    >
      {renderEquipmentIcons(pieces)}
    </DetailCard>
  );
};

function renderTiming(workout: Workout) {
  const { dataType, length, recommendedWorkoutLengths, recommendedCircuits } = workout;
  if (dataType === 'studioWorkouts') {
    // A class whose length is missing or 0 gets no timing card.
    if (!length) return null;
    return (
      <DetailCard heading={translate('WORKOUT_TIME')} class="full-width">
        {translate('SMART_MINUTE', length)}
      </DetailCard>
    );
  }

  // The workout's timing style decides which recommendation is read: lengths in minutes or a
  // number of rounds. The other is ignored, even if it is the only one filled in.
  const { unit: countedIn } = lengthKind(getTimingStyle(workout));
  const [amounts, unit] =
    countedIn === 'minutes' ? [recommendedWorkoutLengths, 'MINUTES'] : [recommendedCircuits, 'ROUND'];
  if (!amounts) return null;
  // Levels without an amount, or with 0, are left out. Rounds of 2 for beginner and 4 for advanced
  // give two lines and none for intermediate.
  return (
    <DetailCard heading={translate('RECOMMENDED_TIMING')} class="full-width lines">
      {LEVELS.filter(([level]) => amounts[level]).map(([level, label]) => (
        <span>{`${translate(label)}: ${amounts[level]} ${translate(unit, amounts[level])}`}</span>
      ))}
    </DetailCard>
  );
}
