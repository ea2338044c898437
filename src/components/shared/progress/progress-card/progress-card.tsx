import { type FunctionalComponent, h } from '@stencil/core';
import { type CardColor, editDailyStepGoal, getCautionCardClass } from '../../../../global/goals/step-goal';
import { distanceUnitKey } from '../../../../global/steps/distances';
import { formatNumber } from '../../../../global/translations/numbers';
import { translate } from '../../../../global/translations/translate';
import { DEFAULT_USER_DOC, type UserProfile } from '../../../../global/user-doc/user-doc';
import type { RootState } from '../../../../reducers/root-state';

/** One figure of a card. */
export interface ProgressColumn {
  icon: string;
  caption: string;
  /** Without one, two dashes say that nothing measures it. */
  figure?: number;
  /** Written behind the figure. */
  outOf?: number;
  /** Without one the icon stands alone. */
  ring?: { value: number; maxValue: number };
  /** What a tap does. */
  editGoal?: () => void;
}

/** Older profiles lack the goals. */
export interface GoalOwner {
  profile: Partial<UserProfile>;
  stepSource: string | null | undefined;
}

export const DEFAULT_GOALS = DEFAULT_USER_DOC.profile;

export const selectGoalOwner = ({ user }: RootState): GoalOwner => ({
  profile: user.profile,
  stepSource: user.account.stepSource,
});

export const minutesColumn = (minutes: number, goal?: number): ProgressColumn => ({
  icon: 'workouts-orange',
  caption: translate('MINUTES', 2),
  figure: Math.round(minutes),
  ring: goal === undefined ? undefined : { value: Math.round(minutes), maxValue: goal },
});

/** One day against its share of the member's goals. The distance is in the member's unit. */
export function dayColumns(
  { minutes, distance, steps }: { minutes: number; distance: number; steps: number },
  { profile, stepSource }: GoalOwner,
): ProgressColumn[] {
  const stepGoal = profile.dailyStepGoal || DEFAULT_GOALS.dailyStepGoal;
  // Distance has no goal of its own.
  const ring = { value: steps, maxValue: stepGoal };
  return [
    minutesColumn(minutes, (profile.workoutMinutesGoal || DEFAULT_GOALS.workoutMinutesGoal) / 7),
    { icon: 'walk-sharp-orange', caption: translate(distanceUnitKey(profile.distanceUnit)), figure: distance, ring },
    {
      icon: 'steps-orange',
      caption: translate('STEPS'),
      figure: stepSource ? steps : undefined,
      ring,
      editGoal: () => editDailyStepGoal(stepSource, stepGoal),
    },
  ];
}

interface ProgressCardProps {
  heading?: string;
  note?: string;
  columns: ProgressColumn[];
  color: CardColor;
  /** The whole card opens another page: it shows an arrow, and its columns take no taps of their own. */
  leadsOn?: boolean;
  /** The figures aren't known yet, nor what counts the steps: zeros would say that the member has done nothing. */
  isLoading?: boolean;
}

function renderColumn(column: ProgressColumn, { color, leadsOn, isLoading }: ProgressCardProps) {
  const { icon, caption, figure, outOf, ring, editGoal } = column;
  const isSourceMissing = figure === undefined && !isLoading;
  const parts = [
    <kv-progress-cards-arc
      icon={icon}
      value={ring?.value}
      maxValue={ring?.maxValue}
      isMonthlyCard={!ring}
      connectStepsIcon={isSourceMissing ? getCautionCardClass(undefined, color) : undefined}
    />,
    <span class={{ 'kv-figure': true, 'is-loading': Boolean(isLoading) }}>
      {figure === undefined ? '- -' : <kv-animate-number number={figure} />}
      {outOf !== undefined && <span class="goal">/{formatNumber(outOf)}</span>}
    </span>,
    <span class="caption">{caption}</span>,
    isSourceMissing && <span class="kv-visually-hidden">{translate('NEEDS_ATTENTION')}</span>,
  ];
  return editGoal && !leadsOn ? (
    <button type="button" class="column" disabled={isLoading} onClick={editGoal}>
      {parts}
    </button>
  ) : (
    <div class="column">{parts}</div>
  );
}

/** The look that the cards of the day, the week and the month share. */
export const ProgressCard: FunctionalComponent<ProgressCardProps> = (card) => (
  <div class={`kv-progress-card ${card.color}`}>
    <div class="head">
      <h2>{card.heading}</h2>
      {card.leadsOn ? <ion-icon name="chevron-forward" aria-hidden="true" /> : <span class="note">{card.note}</span>}
    </div>
    {card.columns.map((column) => renderColumn(column, card))}
  </div>
);
