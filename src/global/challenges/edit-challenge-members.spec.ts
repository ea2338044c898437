/*
 * Runs the real `editChallengeMembers` with the picker, the team lookup and the writes replaced,
 * to check that a team deleted while the picker was open gets no new members.
 */
import { expect, it, vi } from 'vitest';
import type { Challenge } from './challenge';
import { isTeamDeleted } from './challenge-teams';
import { editChallengeMembers } from './edit-challenge-members';
import { addChallengeMembers } from './manage-participants';

// Ann is picked while the current list is empty, so she is the whole difference to add.
vi.mock('../ui/modals', () => ({ presentModal: async () => ({ selectedMembers: [{ uid: 'ann' }] }) }));
vi.mock('./challenge-teams', () => ({ isTeamDeleted: vi.fn() }));
vi.mock('./manage-participants', () => ({ addChallengeMembers: vi.fn(), removeChallengeMembers: vi.fn() }));

it.each([
  [false, 1, 0],
  [true, 0, 1],
])('adds to a team unless a colleague has deleted it meanwhile (%s)', async (isDeleted, added, refused) => {
  // Both rows share the mocks, so calls from the first would count in the second.
  vi.clearAllMocks();
  vi.mocked(isTeamDeleted).mockResolvedValue(isDeleted);
  const onRefused = vi.fn();
  const challenge = { id: 'may', orgId: 'acme' } as Challenge;
  await editChallengeMembers([], { id: 'acme' }, challenge, { id: 'otters', name: 'Otters' }, { onRefused });
  expect(addChallengeMembers).toHaveBeenCalledTimes(added);
  expect(onRefused).toHaveBeenCalledTimes(refused);
});
