import { appStore } from '../../stores/app-store';
import type { WriteOptions } from '../cloud/settle-write';
import { presentModal } from '../ui/modals';
import type { Challenge } from './challenge';
import type { ChallengePerson, ChallengeTeam } from './challenge-participants';
import { isTeamDeleted } from './challenge-teams';
import { addChallengeMembers, removeChallengeMembers } from './manage-participants';

function notAmong(people: ChallengePerson[], others: ChallengePerson[]): ChallengePerson[] {
  const uids = new Set(others.map(({ uid }) => uid));
  return people.filter(({ uid }) => !uids.has(uid));
}

export const diffChallengeMembers = (current: ChallengePerson[], selected: ChallengePerson[]) => ({
  addMembers: notAmong(selected, current),
  removeMembers: notAmong(current, selected),
});

/** Answers whether nothing was refused. Of a refusal the administrator has been told. */
export async function updateChallengeMembers(
  addMembers: ChallengePerson[],
  removeMembers: ChallengePerson[],
  { id, orgId }: Challenge,
  team?: Pick<ChallengeTeam, 'id'>,
  options?: WriteOptions,
): Promise<boolean> {
  if (!id) return false;
  const leaving = removeMembers.map(({ uid }) => uid);
  const outcomes = await Promise.all([
    addChallengeMembers(addMembers, id, orgId, team?.id, options),
    removeChallengeMembers(leaving, id, options),
  ]);
  return !outcomes.includes('failed');
}

/**
 * Whether a challenge's organisation keeps its members from its administrators. Staff edit any challenge, while the
 * portal may still hold the organisation that they visited last.
 */
export const hidesMembers = (orgId?: string | null, portal = appStore.getState()?.portal): boolean =>
  portal?.org.id === orgId && Boolean(portal?.orgError || portal?.org.hideAllMemberData);

/** Opens the member picker for a challenge or one of its teams, and writes the difference. Who is left out leaves the challenge. Hidden members can't be picked. */
export async function editChallengeMembers(
  current: ChallengePerson[],
  org: { id?: string | null },
  challenge: Challenge,
  team?: Pick<ChallengeTeam, 'id' | 'name'>,
  options?: WriteOptions,
): Promise<void> {
  if (!org.id || !challenge.id || hidesMembers(org.id)) return;
  const picked = await presentModal<{ selectedMembers: ChallengePerson[] }>(
    'kv-select-members-page',
    {
      orgId: org.id,
      selectedMembers: current,
      selectGroupAllowed: true,
      ...(team && { headerTitle: team.name, maxMemberCount: challenge.maxTeamSize ?? undefined }),
    },
    { cssClass: 'kv-large-modal' },
  );
  if (!picked) return;
  // Its new members would stand in no team.
  if (team && (await isTeamDeleted(challenge.id, team.id))) {
    options?.onRefused?.();
    return;
  }
  const { addMembers, removeMembers } = diffChallengeMembers(current, picked.selectedMembers);
  await updateChallengeMembers(addMembers, removeMembers, challenge, team, options);
}
