/*
 * Builds the titled panels of rows: a ranking of members, a ranking of teams, the teams' figures
 * beside their rings, and the latest workouts. Nothing here holds state: the caller passes the
 * chosen figure along with a callback, and renders again after a choice. Ranking functions put the
 * entries in order first, and the position in their result becomes the index from which a row
 * derives its place. The panels for team figures and for workouts return null when they have
 * nothing to show.
 */
import { type FunctionalComponent, h } from '@stencil/core';
import { type Challenge, requiresTeamChoice } from '../../../../global/challenges/challenge';
import type {
  ChallengeFigures,
  ChallengeMember,
  ChallengeTeam,
} from '../../../../global/challenges/challenge-participants';
import {
  getTeamRings,
  rankMembers,
  rankTeams,
  type TeamFigure,
} from '../../../../global/challenges/challenge-rankings';
import { CHALLENGE_TYPES, type ChallengeType } from '../../../../global/challenges/challenge-types';
import { relativeTimeFromNow } from '../../../../global/translations/dates';
import { translate } from '../../../../global/translations/translate';
import { Select } from '../../inputs/select';
import { FlameNumberSvg } from '../../sharing/flame-number/flame-number';
import { fullName } from './stat-row';

// The blocks of rows on the pages of a challenge and of a team. Whoever shows one adds figures.css to their styles.

const WORKOUT_STATS: ChallengeType[] = ['minutes', 'activeDays', 'workouts', 'collection'];
const STEP_STATS: ChallengeType[] = ['distance', 'steps'];

/**
 * One object for all renders, so the select gets the same reference each time.
 */
const OPTIONS_LOOK = { cssClass: 'kv-figure-options' };

/**
 * The rows arrive as children, the second argument of a functional component. The title is also
 * the key, so two panels side by side need different titles.
 */
const Panel: FunctionalComponent<{ title: string; select?: unknown }> = ({ title, select }, rows) => (
  <section key={title} class="kv-challenge-panel">
    <header>
      <h2>{title}</h2>
      {select}
    </header>
    {rows}
  </section>
);

/**
 * The type parameter ties the value, the options and the callback to one set of figures, so a
 * select for teams can't report a member statistic.
 */
const renderFigureSelect = <Figure extends string>(
  value: Figure | undefined,
  options: [Figure, string][],
  choose: (figure: Figure) => void,
) => (
  <Select
    aria-label={translate('CHANGE_STAT_TYPE')}
    interfaceOptions={OPTIONS_LOOK}
    value={value}
    options={options}
    onChange={choose}
  />
);

/**
 * Except for members and onStatType, these props are spread onto each row. A prop added here
 * reaches the rows too, unless it is taken out first.
 */
interface MemberRankingProps {
  challenge: Challenge;
  members: ChallengeMember[];
  statType?: ChallengeType;
  onStatType: (statType: ChallengeType) => void;
  showPacer: boolean;
}

/**
 * A challenge in the 'workouts' format offers the workout statistics, and one in another format
 * distance and steps. The members are ranked again by the chosen statistic on each render, so a
 * row's index is its place for that statistic and not a fixed property of the member. The virtual
 * scroll gets the whole ranked list and a function that renders a single item.
 */
export const MemberRanking: FunctionalComponent<MemberRankingProps> = ({ members, onStatType, ...row }) => {
  const { challenge, statType } = row;
  const stats = challenge.challengeFormat === 'workouts' ? WORKOUT_STATS : STEP_STATS;
  const options = stats.map<[ChallengeType, string]>((type) => [type, translate(CHALLENGE_TYPES[type].texts.total, 2)]);
  return (
    <Panel title={translate('LEADERBOARD')} select={renderFigureSelect(statType, options, onStatType)}>
      <kv-virtual-scroll
        items={rankMembers(challenge, members, statType)}
        renderItem={(member: ChallengeMember, index) => (
          <kv-stat-row-member {...row} index={index} memberWithStats={member} showColors />
        )}
      />
    </Panel>
  );
};

/** The teams of a challenge, as one viewer sees them. */
interface ShownTeams {
  challenge: Challenge;
  teams: ChallengeTeam[];
  myChallengeGroupId?: string | null;
  /** Their rows open their pages. */
  showTeamMembers: boolean;
}

/**
 * The figure decides three things together: what the select shows, how the teams are ranked, and
 * whether the rows show averages. Passing a different one to any of them would show places that
 * don't fit the amounts.
 */
export function renderTeamLeaderboard(
  { teams, ...row }: ShownTeams,
  figure: TeamFigure,
  choose: (figure: TeamFigure) => void,
) {
  const options: [TeamFigure, string][] = [
    ['average', translate('TEAM_AVERAGE')],
    ['total', translate('TEAM_TOTAL')],
  ];
  // Keys are team ids, not places, so a row's element stays with its team when the ranking
  // changes.
  return (
    <Panel title={translate('TEAM', 2)} select={renderFigureSelect(figure, options, choose)}>
      {rankTeams(row.challenge, teams, figure).map((team, index) => (
        <kv-stat-row-team
          {...row}
          key={team.id}
          index={index}
          teamStats={team}
          ranked
          showAverages={figure === 'average'}
        />
      ))}
    </Panel>
  );
}

/** Doubles as the legend of the teams' rings, which stand in another order. */
export function renderTeamStats({ teams, ...row }: ShownTeams) {
  // No panel appears without teams, nor where the challenge and its teams call for no choice of
  // team.
  if (!teams.length || !requiresTeamChoice(row.challenge, teams)) return null;
  // Colours are looked up by team id because the index here is the place by average. A team
  // without a ring gets undefined, and its row then falls back to the colour of its place.
  const ringColors = new Map(getTeamRings(row.challenge, teams).map(({ id, color }) => [id, color]));
  return (
    <Panel title={translate('TEAM_STATS')}>
      {rankTeams(row.challenge, teams, 'average').map((team, index) => (
        <kv-stat-row-team {...row} key={team.id} index={index} teamStats={team} color={ringColors.get(team.id)} />
      ))}
    </Panel>
  );
}

/** Of the whole challenge, or of one of its teams. */
export function renderRecentChallengeWorkouts(challenge: Challenge, { lastTen }: ChallengeFigures = challenge) {
  // Without a second argument the challenge's own lastTen is used. The list is copied before
  // sorting, since sort works in place and would reorder the caller's data. The newest comes
  // first: timestamps 1000 and 3000 are shown as 3000, 1000.
  if (challenge.challengeFormat === 'steps' || !lastTen?.length) return null;
  return (
    <Panel title={translate('RECENT_WORKOUTS')}>
      {[...lastTen]
        .sort((a, b) => b.timestampMillis - a.timestampMillis)
        .map((activity) => (
          <div class="kv-stat-row">
            <FlameNumberSvg attrs={{ class: 'flame' }} />
            <span class="name">{fullName(activity)}</span>
            <small>{relativeTimeFromNow(activity.timestampMillis)}</small>
          </div>
        ))}
    </Panel>
  );
}
