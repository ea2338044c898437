/*
 * Builds the notices of a challenge page from its ChallengeView. Each render function gives a
 * falsy value when its condition fails, so a caller can place the result in JSX without a check of
 * its own. An action is a pair of label and handler.
 */
import { h } from '@stencil/core';
import { challengeHasEnded, challengeTitle, isChallengeInviteVisible } from '../../../global/challenges/challenge';
import { confirmDeclineChallengeInvite, confirmUnpinChallenge } from '../../../global/challenges/challenge-options';
import { challengeUnitKey } from '../../../global/challenges/challenge-types';
import { getCurrentUid } from '../../../global/cloud/current-uid';
import { trackSupportEvent } from '../../../global/support-chat/support-chat';
import { translate } from '../../../global/translations/translate';
import { showShareSvgModal } from '../../../global/ui/modals';
import { roundToTenth } from '../../../global/utils/numbers';
import { Notice } from '../../shared/challenges/notice/notice';
import type { ChallengeView } from './challenge-view';

/**
 * Only someone who has joined gets the unpin action; others see the notice without one.
 */
export const renderEndedNotice = ({ challenge, hasJoined }: ChallengeView) =>
  challengeHasEnded(challenge) && (
    <Notice
      color="danger"
      icon="flag"
      title={translate('CHALLENGE_ENDED')}
      text={translate('CHALLENGE_ENDED_DESC')}
      action={hasJoined ? [translate('UNPIN'), () => confirmUnpinChallenge(challenge.id)] : undefined}
    />
  );

/**
 * An open invitation alone is not enough: canJoin is tested first, so a viewer who cannot join is
 * not asked to decline.
 */
export const renderDeclineNotice = ({ challenge, canJoin }: ChallengeView) =>
  canJoin &&
  isChallengeInviteVisible(challenge, getCurrentUid()) && (
    <Notice
      color="primary"
      icon="mail-open"
      title={translate('NOT_INTERESTED_QUESTION')}
      text={translate('DECLINE_CHALLENGE_INVITE_DESC')}
      action={[translate('DECLINE'), () => confirmDeclineChallengeInvite(challenge.id)]}
    />
  );

export const renderCompletedNotice = (view: ChallengeView) =>
  view.isCompleted && (
    <Notice
      color="success"
      icon="ribbon"
      title={translate('CHALLENGE_COMPLETED')}
      text={translate('CHALLENGE_COMPLETED_DESC')}
      action={[translate('SHARE'), () => shareCompletedChallenge(view)]}
    />
  );

/**
 * The picture's minutes field takes ready-made text, so it can carry the completed amount in
 * whichever unit the challenge counts. An empty image address becomes null, as an absent one does.
 */
function shareCompletedChallenge({ challenge, myStats }: ChallengeView) {
  const unit = translate(challengeUnitKey(challenge.challengeType, challenge.challengeDistanceUnit), 2);
  void showShareSvgModal('kv-completed-workout-svg', {
    justCompleted: translate('I_JUST_COMPLETED'),
    workoutName: challengeTitle(challenge),
    calories: 0,
    minutes: `${roundToTenth(myStats.completedAmount)} ${unit}`,
    endWorkoutPhoto: challenge.backgroundImageUrl || null,
  });
  // Sent without waiting for the modal, so it counts the attempt and not a finished share.
  trackSupportEvent('attemped_to_share_completed_challenge');
}
