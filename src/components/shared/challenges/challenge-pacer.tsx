import { h } from '@stencil/core';
import type { Challenge } from '../../../global/challenges/challenge';
import { shareOfGoal } from '../../../global/challenges/challenge-rankings';
import { type ChallengeStats, paceToward } from '../../../global/challenges/challenge-stats';
import { PacerProgressBar } from './pacer-progress-bar/pacer-progress-bar';

/**
 * A bar toward the goal, which waits while there are no figures. The marker shows only while the challenge runs, and
 * where there is a goal.
 */
export function renderChallengePacer(
  challenge: Challenge,
  stats: ChallengeStats | undefined,
  progress: string,
  background = 'var(--color-kv-grey-2)',
) {
  const time = paceToward(stats?.expectedAmount, challenge);
  return (
    <PacerProgressBar
      progress={stats && shareOfGoal(stats.completedAmount, stats.expectedAmount)}
      pacer={time > 0 && time <= 1 ? time : undefined}
      colors={{ progress, background }}
    />
  );
}
