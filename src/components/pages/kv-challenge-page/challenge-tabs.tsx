/*
 * Draws the bodies of the details and progress tabs from a ChallengeView that the caller has
 * already worked out, so the rights of the viewer are read from it and not decided again. Both
 * tabs return a list of nodes, in which a false or missing entry draws nothing. The details tab
 * leads with the description or a sentence about the goal, then the workouts and the notices. The
 * progress tab puts the rings and cards after the notices, followed by team figures and workouts.
 */
import { h } from '@stencil/core';
import { challengeTitle } from '../../../global/challenges/challenge';
import { getChallengeAccentColor, getChallengeBaseColor } from '../../../global/challenges/challenge-colors';
import { formatChallengeDateRange } from '../../../global/challenges/challenge-days';
import { getTeamRings, ringOf } from '../../../global/challenges/challenge-rankings';
import { getChallengeTotalStats, paceToward } from '../../../global/challenges/challenge-stats';
import { challengeUnitKey, requiresConnectedSteps } from '../../../global/challenges/challenge-types';
import { kvApi } from '../../../global/content/content-client';
import { htmlHasText } from '../../../global/html/html-text';
import type { Language } from '../../../global/translations/languages';
import { formatNumber } from '../../../global/translations/numbers';
import { translate } from '../../../global/translations/translate';
import { renderRecentChallengeWorkouts, renderTeamStats } from '../../shared/challenges/figures/panels';
import { PrivateChallengeNotice } from '../../shared/challenges/notice/notice';
import { renderCompletedNotice, renderDeclineNotice, renderEndedNotice } from './challenge-notices';
import type { ChallengeView } from './challenge-view';
import { renderChallengeWorkouts } from './challenge-workouts';

function goalSentence({ challenge, myStats: { expectedAmount } }: ChallengeView): string {
  // Without an expected amount, 2 serves as the count for the unit, and the goal is that unit with
  // no number before it. With 50, the goal is the formatted 50, a space and the unit for 50.
  const unit = translate(
    challengeUnitKey(challenge.challengeType, challenge.challengeDistanceUnit),
    expectedAmount || 2,
  );
  const goal = expectedAmount ? `${formatNumber(expectedAmount)} ${unit}` : unit;
  const days = formatChallengeDateRange(challenge.challengeStartDate, challenge.challengeEndDate);
  const title = challengeTitle(challenge);
  return translate(days ? 'CHALLENGE_GOAL_SENTENCE_DATED' : 'CHALLENGE_GOAL_SENTENCE', { title, goal, days });
}

export function renderDetailsTab(view: ChallengeView) {
  const description = view.challenge.description?.[kvApi.language as Language];
  // The two checks that use this are separate: a description made of markup without text still
  // goes to the viewer element, and the goal sentence then follows it.
  const hasText = htmlHasText(description);
  return [
    description && <quill-viewer key="description" quillHtml={description} />,
    !hasText && <p class="goal">{goalSentence(view)}</p>,
    renderChallengeWorkouts(view),
    view.canShow ? [renderEndedNotice(view), renderDeclineNotice(view)] : <PrivateChallengeNotice />,
  ];
}

function renderFigures(
  { challenge, teams, membership, myStats, showsLeaderboard }: ChallengeView,
  lacksSteps: boolean,
) {
  const totals = getChallengeTotalStats(challenge);
  // The viewer's ring needs both a membership and a goal other than 0. Rings that don't apply stay
  // in the list as undefined, ahead of those of the teams.
  const rings = [
    membership && myStats.expectedAmount ? ringOf(membership.uid, myStats, getChallengeBaseColor()) : undefined,
    challenge.showTotalStats ? ringOf(challenge.id, totals, getChallengeAccentColor()) : undefined,
    ...getTeamRings(challenge, teams),
  ];
  // The pacer is measured against the viewer's own goal, or the group's when there is none: with 0
  // and 400 it is the pace toward 400.
  return (
    <div key="figures" class="figures">
      <kv-rings rings={rings} pacerComplete={paceToward(myStats.expectedAmount || totals.expectedAmount, challenge)} />
      <div class="cards">
        {lacksSteps && (
          <ion-button key="sync" expand="block" fill="outline" href="/settings" routerDirection="back">
            <ion-icon slot="start" name="sync" aria-hidden="true" />
            {translate('SYNC_YOUR_STEPS_AND_WORKOUTS')}
          </ion-button>
        )}
        {membership && (
          <challenge-progress-card
            key="mine"
            challenge={challenge}
            myProgress
            progressCardHeader={translate('MY_PROGRESS')}
            progressAmount={myStats.completedAmount}
            totalGoalAmount={myStats.expectedAmount}
          />
        )}
        {showsLeaderboard && (
          <challenge-progress-card
            key="everybody"
            challenge={challenge}
            progressCardHeader={translate('GROUP_TOTALS')}
            progressAmount={totals.completedAmount}
            totalGoalAmount={totals.expectedAmount}
          />
        )}
      </div>
    </div>
  );
}

export function renderProgressTab(view: ChallengeView, hasStepSource: boolean) {
  const { challenge, membership } = view;
  // Somebody without a membership isn't asked to connect a source of steps, nor is a member whose
  // type of challenge can do without one.
  const lacksSteps = Boolean(membership) && !hasStepSource && requiresConnectedSteps(challenge.challengeType);
  return [
    renderEndedNotice(view),
    renderCompletedNotice(view),
    renderFigures(view, lacksSteps),
    renderTeamStats(view.shownTeams),
    renderChallengeWorkouts(view),
    challenge.showLastTenWorkouts && renderRecentChallengeWorkouts(challenge),
  ];
}
