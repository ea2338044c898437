/*
 * Renders one row of a member ranking: place, name, amount and, under some conditions, a bar
 * toward the goal. The caller decides the order and passes the position as the index, from which
 * the place and the colour follow. The amount depends on the chosen statistic, while the bar is
 * computed from the challenge and the member alone.
 */
import { Component, h, Prop } from '@stencil/core';
import type { Challenge } from '../../../../../global/challenges/challenge';
import { getProgressSegmentColor } from '../../../../../global/challenges/challenge-colors';
import type { ChallengeMember } from '../../../../../global/challenges/challenge-participants';
import { getChallengeCompletedAmount, getMemberChallengeStats } from '../../../../../global/challenges/challenge-stats';
import { type ChallengeType, challengeUnitKey } from '../../../../../global/challenges/challenge-types';
import { getCurrentUid } from '../../../../../global/cloud/current-uid';
import { translate } from '../../../../../global/translations/translate';
import { renderChallengePacer } from '../../challenge-pacer';
import { fullName, renderAmount, renderPlace } from '../stat-row';

/** A member's place in a ranking. */
@Component({ tag: 'kv-stat-row-member', styleUrl: '../figures.css' })
export class KvStatRowMember {
  /** The place, from 0. */
  @Prop() index = 0;

  @Prop() challenge!: Challenge;

  @Prop() memberWithStats!: ChallengeMember;

  /** Which of the member's amounts is shown. */
  @Prop() statType?: ChallengeType;

  /** A dot in the colour of the member's ring. */
  @Prop() showColors = false;

  /** A bar toward the goal, where the amount is what the challenge counts. */
  @Prop() showPacer = true;

  render() {
    const { challenge, index, memberWithStats: member, statType } = this;
    const unit = challenge.challengeDistanceUnit;
    // The same unit goes into the amount and into its label below, so the two have to change
    // together.
    const amount = getChallengeCompletedAmount(member, statType, unit);
    // The colour belongs to the place, not to the person: a member who moves up takes on another
    // one. The row's style and the bar share it.
    const color = getProgressSegmentColor(index);
    const isMine = member.uid === getCurrentUid();
    // The bar's figures take no account of statType. In a challenge that counts steps, a row
    // showing distance would otherwise stand above a bar about steps.
    const hasPacer = this.showPacer && statType === challenge.challengeType;
    return (
      <div class={{ 'kv-stat-row': true, mine: isMine, paced: hasPacer }} style={{ '--row-color': color }}>
        {renderPlace(index, amount)}
        <span class="name">
          {this.showColors && <span class="dot" />}
          {isMine ? translate('MY_STATS') : fullName(member)}
        </span>
        {renderAmount(amount, challengeUnitKey(statType, unit), index)}
        {hasPacer && renderChallengePacer(challenge, getMemberChallengeStats(challenge, member), color)}
      </div>
    );
  }
}
