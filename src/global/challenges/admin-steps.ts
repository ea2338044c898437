import { challengeSegmentState } from '../../stores/challenge-segment';
import { translate } from '../translations/translate';
import { confirmAction } from '../ui/alert';
import { whileLoading } from '../ui/loading';
import { presentStackModal } from '../ui/modals';
import { type Challenge, challengeHasEnded, type StoredChallenge } from './challenge';
import { deleteChallenge, isChallengeDeleted, saveChallenge, updateChallenge } from './challenge-documents';
import { removeChallengeFromUsers } from './manage-participants';
import { type ChallengeOwner, getBlankDraft, getChallengeCopy } from './new-challenge';
import { defaultDates } from './planned-days';

// What administrators and staff do with a whole challenge.

const EDITOR_LOOK = { cssClass: 'kv-large-modal', backdropDismiss: false };

export const newChallenge = (): Promise<void> =>
  presentStackModal('kv-choose-example-challenge-page', undefined, EDITOR_LOOK);

export const editChallenge = (challenge: Challenge = getBlankDraft()): Promise<void> =>
  presentStackModal('kv-edit-challenge-modal', { challenge }, EDITOR_LOOK);

export async function saveAndEditChallenge(challenge: Challenge): Promise<void> {
  const saved = await whileLoading(() => saveChallenge(challenge));
  if (saved) await editChallenge(saved);
}

export const copyAndEditChallenge = (challenge: Challenge, org: ChallengeOwner): Promise<void> =>
  saveAndEditChallenge(getChallengeCopy(challenge, org));

export async function confirmEndChallenge(id: string): Promise<void> {
  const question = { subHeader: translate('CONFIRM_END_CHALLENGE'), confirm: translate('END_CHALLENGE') };
  if (!(await confirmAction(question)) || (await isChallengeDeleted(id))) return;
  const outcome = await whileLoading(async () => {
    await removeChallengeFromUsers(id);
    return updateChallenge({ id, state: 'ended' });
  });
  if (outcome !== 'failed') challengeSegmentState.activeSegment = 'ended';
}

/** A copy keeps the days of last year's challenge. */
export const confirmPublishPastChallenge = (): Promise<boolean> =>
  confirmAction({
    subHeader: translate('CONFIRM_PUBLISH_PAST_CHALLENGE'),
    confirm: translate('PUBLISH_CHALLENGE'),
  });

export async function confirmPublishChallenge(challenge: StoredChallenge): Promise<void> {
  const { id } = challenge;
  const dates = defaultDates(challenge);
  const isPast = challengeHasEnded({ ...challenge, ...dates });
  const question = { subHeader: translate('CONFIRM_PUBLISH_CHALLENGE'), confirm: translate('PUBLISH_CHALLENGE') };
  const isWanted = await (isPast ? confirmPublishPastChallenge() : confirmAction(question));
  if (!isWanted || (await isChallengeDeleted(id))) return;
  if ((await updateChallenge({ id, ...dates, state: 'published' })) === 'failed') return;
  challengeSegmentState.activeSegment = isPast ? 'ended' : 'published';
}

export async function confirmDeleteChallenge({ id }: StoredChallenge): Promise<void> {
  const question = {
    subHeader: translate('CONFIRM_DELETE_CHALLENGE'),
    confirm: translate('DELETE'),
    isDestructive: true,
  };
  if (!(await confirmAction(question))) return;
  await whileLoading(() => deleteChallenge(id));
}
