/*
 * Shows an amount with its unit and, where there is a goal, the goal's text and a ring. The
 * myProgress flag switches goal unit, icon and ring colour together, so one component serves both
 * the member's own figures and the shared ones. The ring works out the percentage itself from the
 * amount and goal it is given.
 */
import { Component, Host, h, Prop } from '@stencil/core';
import type { Challenge } from '../../../../../global/challenges/challenge';
import { getChallengeAccentColor, getChallengeBaseColor } from '../../../../../global/challenges/challenge-colors';
import {
  challengePerMemberKey,
  challengeUnitKey,
  getChallengeTypeIcon,
} from '../../../../../global/challenges/challenge-types';
import { formatNumber } from '../../../../../global/translations/numbers';
import { translate } from '../../../../../global/translations/translate';

/** An amount beside its goal: the member's own in blue, everybody's in orange, like their rings. */
@Component({ tag: 'challenge-progress-card', styleUrls: ['../figures.css', 'challenge-progress-card.css'] })
export class ChallengeProgressCard {
  /**
   * Required: rendering reads its type and distance unit without a check.
   */
  @Prop() challenge!: Challenge;

  @Prop() progressCardHeader = '';

  @Prop() progressAmount = 0;

  /** 0 for none. */
  @Prop() totalGoalAmount = 0;

  /** The amount is the member's own, and the goal that of each member. */
  @Prop() myProgress = false;

  render() {
    const { challenge, myProgress, progressAmount, totalGoalAmount: goal } = this;
    const unitKey = challengeUnitKey(challenge.challengeType, challenge.challengeDistanceUnit);
    // A personal goal takes the per-member wording for its own number. A shared goal takes the
    // plain unit, asked for with a count of 2 whatever its size.
    const goalUnit = myProgress ? translate(challengePerMemberKey(challenge), goal) : translate(unitKey, 2);
    // The suffix is part of the file name, so each challenge type's icon needs both a blue and an
    // orange SVG in the assets.
    const icon = `${getChallengeTypeIcon(challenge.challengeType)}-${myProgress ? 'blue' : 'orange'}`;
    return (
      <Host class="kv-challenge-panel">
        <div>
          <h2>{this.progressCardHeader}</h2>
          <p class="done">
            <img src={`/assets/icons/${icon}.svg`} alt="" />
            <kv-animate-number class="kv-figure" number={progressAmount} />
            {translate(unitKey, progressAmount)}
          </p>
          {goal > 0 && <p>{`${translate('GOAL')}: ${formatNumber(goal)} ${goalUnit}`}</p>}
        </div>
        {goal > 0 && (
          <challenge-progress-card-arc
            color={myProgress ? getChallengeBaseColor() : getChallengeAccentColor()}
            value={progressAmount}
            maxValue={goal}
          />
        )}
      </Host>
    );
  }
}
