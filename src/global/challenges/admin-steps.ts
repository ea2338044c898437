import { appStore } from '../../stores/app-store';
import { challengeSegmentState } from '../../stores/challenge-segment';
import { getOrgMembers } from '../organizations/org-members';
import { showToast } from '../toast/toast';
import { translate } from '../translations/translate';
import { confirmAction } from '../ui/alert';
import { whileLoading } from '../ui/loading';
import { presentStackModal } from '../ui/modals';
import { type Challenge, challengeHasEnded, type StoredChallenge } from './challenge';
import { deleteChallenge, moveChallenge, saveChallenge } from './challenge-documents';
import { hidesMembers } from './edit-challenge-members';
import { addChallengeMembers, removeChallengeFromUsers } from './manage-participants';
import { type ChallengeOwner, getBlankDraft, getChallengeCopy } from './new-challenge';

// What administrators and staff do with a whole challenge.

const EDITOR_LOOK = { cssClass: 'kv-large-modal', backdropDismiss: false };

export const newChallenge = (): Promise<void> =>
  presentStackModal('kv-choose-example-challenge-page', undefined, EDITOR_LOOK);

export const editChallenge = (challenge: Challenge = getBlankDraft()): Promise<void> =>
  presentStackModal('kv-edit-challenge-modal', { challenge }, EDITOR_LOOK);

export async function saveAndEditChallenge(challenge: Challenge): Promise<void> {
  const saved = await whileLoading(() => saveWithEverybody(challenge));
  if (!saved) return;
  // Published like this, everybody would join without a team.
  if (saved.participantManagementType === 'TEAM_VS_TEAM') {
    void showToast({ message: translate('COPY_HAS_NO_TEAMS'), color: 'dark', duration: 6000 });
  }
  await editChallenge(saved);
}

/** A copy for all members has none of them yet, and in the editor that choice is made already: nothing would add them. */
async function saveWithEverybody(challenge: Challenge): Promise<Challenge | undefined> {
  const { orgId, participantManagementType } = challenge;
  const addsAll = orgId && participantManagementType === 'ORGANIZATION' && !hidesMembers(orgId);
  // Read first: without a network nothing is saved, in place of a copy without anybody.
  const everybody = addsAll ? await getOrgMembers(orgId) : [];
  const saved = await saveChallenge(challenge);
  // A large organisation takes a while, which nobody waits for under the cover.
  if (saved?.id) void addChallengeMembers(everybody, saved.id, orgId);
  return saved;
}

export const copyAndEditChallenge = (challenge: Challenge, org: ChallengeOwner): Promise<void> =>
  saveAndEditChallenge(getChallengeCopy(challenge, org, appStore.getState()?.auth.kavoraAdmin));

export async function confirmEndChallenge(id: string): Promise<void> {
  const question = { subHeader: translate('CONFIRM_END_CHALLENGE'), confirm: translate('END_CHALLENGE') };
  if (!(await confirmAction(question))) return;
  const prepare = () => removeChallengeFromUsers(id);
  const outcome = await whileLoading(() => moveChallenge(id, { from: 'published', to: 'ended', prepare }));
  if (hasMoved(outcome)) challengeSegmentState.activeSegment = 'ended';
}

const hasMoved = (outcome: Awaited<ReturnType<typeof moveChallenge>>) => outcome === 'written' || outcome === 'pending';

/** A copy keeps the days of last year's challenge. */
export const confirmPublishPastChallenge = (): Promise<boolean> =>
  confirmAction({
    subHeader: translate('CONFIRM_PUBLISH_PAST_CHALLENGE'),
    confirm: translate('PUBLISH_CHALLENGE'),
  });

export async function confirmPublishChallenge(draft: StoredChallenge): Promise<void> {
  const isPast = challengeHasEnded(draft);
  const question = { subHeader: translate('CONFIRM_PUBLISH_CHALLENGE'), confirm: translate('PUBLISH_CHALLENGE') };
  if (!(await (isPast ? confirmPublishPastChallenge() : confirmAction(question)))) return;
  const outcome = await moveChallenge(draft.id, { from: 'draft', to: 'published' });
  if (hasMoved(outcome)) challengeSegmentState.activeSegment = isPast ? 'ended' : 'published';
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
