/*
 * Renders one team's row, either with its total against the goal or with its size and the average
 * for each member. All figures come from a single stats object computed from the challenge and the
 * team. The flags choose which of them appear, whether the place or a plain marker leads the row,
 * and whether the row can be tapped.
 */
import { Component, h, Prop } from '@stencil/core';
import type { Challenge } from '../../../../../global/challenges/challenge';
import { getTeamColor } from '../../../../../global/challenges/challenge-colors';
import type { ChallengeTeam } from '../../../../../global/challenges/challenge-participants';
import { getTeamChallengeStats } from '../../../../../global/challenges/challenge-stats';
import { challengePerMemberKey, challengeUnitKey } from '../../../../../global/challenges/challenge-types';
import { openChallengeGroupPage } from '../../../../../global/challenges/team-dialogs';
import { formatNumber } from '../../../../../global/translations/numbers';
import { translate } from '../../../../../global/translations/translate';
import { renderChallengePacer } from '../../challenge-pacer';
import { renderAmount, renderPlace } from '../stat-row';

/** A team with what it has done, in all or for each member. */
@Component({ tag: 'kv-stat-row-team', styleUrl: '../figures.css' })
export class KvStatRowTeam {
  /** The place, from 0. */
  @Prop() index = 0;

  @Prop() challenge!: Challenge;

  @Prop() teamStats!: ChallengeTeam;

  /** The viewer's team. */
  @Prop() myChallengeGroupId?: string | null;

  /** Shows the place, not the colour. */
  @Prop() ranked = false;

  /**
   * Switches two parts of the row at once: the small line under the name and the large amount at
   * the end. Both have to tell of the same figure.
   */
  @Prop() showAverages = false;

  /** In place of the colour that belongs to the place. */
  @Prop() color?: string;

  @Prop() showPacer = false;

  /** A tap opens the team's page. */
  @Prop() showTeamMembers = true;

  render() {
    const { challenge, index, teamStats: team, showAverages, showTeamMembers } = this;
    const stats = getTeamChallengeStats(challenge, team);
    // The place is rendered with completedAmount even when averages are shown, so a medal depends
    // on the team's total being above 0.
    const { completedAmount, expectedAmount, perGroupMemberAverage } = stats;
    const unitKey = challengeUnitKey(challenge.challengeType, challenge.challengeDistanceUnit);
    // A caller may look the colour up and find none. An undefined or null colour falls back to the
    // one for the place, but an empty string would be kept.
    const color = this.color ?? getTeamColor(index);
    // A viewer without a team has null or undefined here, which equals no team's id, so no row is
    // marked.
    const isMine = team.id === this.myChallengeGroupId;
    // A team without a count is shown with 0 members. The number is also passed to the
    // translation, which words the label by it.
    const size = team.memberCount ?? 0;
    // Only a row that leads somewhere is a real button, which can be focused and pressed with the
    // keyboard. The div gets no click handler either.
    const Row = showTeamMembers ? 'button' : 'div';
    return (
      <Row
        class={{ 'kv-stat-row': true, mine: isMine }}
        style={{ '--row-color': color }}
        onClick={showTeamMembers ? () => openChallengeGroupPage(challenge, team) : undefined}
      >
        {this.ranked ? renderPlace(index, completedAmount) : <span class="marker" />}
        <span>
          <span class="name">{isMine ? `${team.name} (${translate('MY_TEAM')})` : team.name}</span>
          <small>
            {showAverages
              ? `${size} ${translate('GROUP_MEMBERS', size)}`
              : `${formatNumber(completedAmount)} / ${formatNumber(expectedAmount)} ${translate(unitKey, 2)}`}
          </small>
        </span>
        {showAverages
          ? renderAmount(perGroupMemberAverage, challengePerMemberKey(challenge), index)
          : renderAmount(completedAmount, unitKey, index)}
        {this.showPacer && renderChallengePacer(challenge, stats, color)}
      </Row>
    );
  }
}
