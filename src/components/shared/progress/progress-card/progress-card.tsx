import { type FunctionalComponent, h } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import { DEFAULT_USER_DOC } from '../../../../global/user-doc/user-doc';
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
}

/** Older profiles lack the goals. */
export const selectGoals = ({ user: { profile, account } }: RootState) => ({
  weeklyGoal: profile.weeklyGoal || DEFAULT_USER_DOC.profile.weeklyGoal,
  dailyStepGoal: profile.dailyStepGoal || DEFAULT_USER_DOC.profile.dailyStepGoal,
  workoutMinutesGoal: profile.workoutMinutesGoal ?? DEFAULT_USER_DOC.profile.workoutMinutesGoal,
  stepSource: account.stepSource,
});

export const minutesColumn = (minutes: number, goal?: number): ProgressColumn => ({
  icon: 'workouts-orange',
  caption: translate('MINUTES', 2),
  figure: Math.round(minutes),
  ring: goal === undefined ? undefined : { value: Math.round(minutes), maxValue: goal },
});

const renderColumn = ({ icon, caption, figure, outOf, ring }: ProgressColumn) => (
  <div class="column">
    <kv-progress-cards-arc
      icon={icon}
      value={ring?.value}
      maxValue={ring?.maxValue}
      isMonthlyCard={!ring}
      connectStepsIcon={figure === undefined ? 'caution-dark' : undefined}
    />
    <p class="kv-figure">
      {figure === undefined ? '- -' : <kv-animate-number number={figure} />}
      {outOf !== undefined && <span class="goal">/{outOf.toLocaleString()}</span>}
    </p>
    <p class="caption">{caption}</p>
  </div>
);

interface ProgressCardProps {
  heading: string;
  columns: ProgressColumn[];
  /** Shows an arrow: a tap on the card opens another page. */
  leadsOn: boolean;
}

/** The look that the cards of the day, the week and the month share. */
export const ProgressCard: FunctionalComponent<ProgressCardProps> = ({ heading, columns, leadsOn }) => (
  <div class="kv-progress-card">
    <h2>
      {heading}
      {leadsOn && <ion-icon name="chevron-forward" aria-hidden="true" />}
    </h2>
    {columns.map(renderColumn)}
  </div>
);
