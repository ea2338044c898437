/*
 * Renders the participant section with the cloud, the teams and the dialogs replaced by mocks, and
 * chooses a type by sending the radio group's ionChange event. The shared teams and answer objects
 * steer what the mocks do in each test. The tests cover a late write, a failed write, a challenge
 * that gets its id afterwards, and the question before teams are emptied. Results arrive
 * asynchronously, hence the polling.
 */
import { beforeEach, expect, h, it, render } from '@stencil/vitest';
import { vi } from 'vitest';
import type { Challenge, StoredChallenge } from '../../../../../global/challenges/challenge';
import type { WriteOptions } from '../../../../../global/cloud/settle-write';
import { appStore } from '../../../../../stores/app-store';
import { configureAppStore } from '../../../../../stores/configure-app-store';
import './kv-challenge-participant-management';

/**
 * Hoisted because vi.mock is moved above the imports, and its factory could not reach an ordinary
 * constant declared here.
 */
const { addChallengeMembers } = vi.hoisted(() => ({ addChallengeMembers: vi.fn() }));
vi.mock('../../../../../global/challenges/manage-participants', () => ({
  addChallengeMembers,
  removeChallengeMembers: vi.fn(),
}));
/**
 * The mocks read these objects when they are called, so a test can change an answer at any moment,
 * even after rendering.
 */
const { teams, answer } = vi.hoisted(() => ({ teams: [] as object[], answer: { isYes: false, isOffline: false } }));
vi.mock('../../../../../global/challenges/challenge-teams', () => ({
  // Reports synchronously and once, either the teams or a failure, unlike a real listener that
  // keeps reporting.
  listenChallengeTeams: (_id: string, report: (teams: object[]) => void, failed: (error: unknown) => void) =>
    answer.isOffline ? failed('offline') : report(teams),
  mayHaveTeams: async () => teams.length > 0,
  isTeamDeleted: vi.fn(),
}));
vi.mock('../../../../../global/ui/alert', () => ({ confirmAction: async () => answer.isYes }));
// Runs the work straight away and passes its result on, so no loading indicator is involved.
vi.mock('../../../../../global/ui/loading', () => ({ whileLoading: (work: () => unknown) => work() }));
vi.mock('../../../../../global/organizations/org-members', () => ({ getOrgMembers: async () => [{ uid: 'ann' }] }));

beforeEach(async () => {
  vi.clearAllMocks();
  // Emptied in place, because the mocks hold on to this very array.
  teams.length = 0;
  answer.isOffline = false;
  appStore.setStore(await configureAppStore());
});

it('says that everybody is still to be added until the cloud has them, however late', async () => {
  const challenge = { id: 'spring', orgId: 'works', state: 'draft' } as StoredChallenge;
  // The write is accepted but not confirmed yet, which is the state that the pending note stands
  // for.
  addChallengeMembers.mockResolvedValue('pending');
  const { root } = await render(<kv-challenge-participant-management challenge={challenge} />);
  const group = root.querySelector('ion-radio-group')!;
  group.dispatchEvent(new CustomEvent('ionChange', { detail: { value: 'ORGANIZATION' } }));
  await expect.poll(() => root.textContent).toContain('ALL_MEMBERS_PENDING');
  // The options are the last argument of addChallengeMembers. Calling onWritten by hand plays the
  // confirmation that comes late.
  const { onWritten } = addChallengeMembers.mock.calls[0].at(-1) as WriteOptions;
  onWritten?.();
  await expect.poll(() => root.textContent).not.toContain('ALL_MEMBERS_PENDING');
});

it('says that nobody was added also where the challenge itself can’t be read', async () => {
  // Makes the listener for teams fail as well, so that the failed read and the failed write
  // compete for the same place. The alert must win.
  answer.isOffline = true;
  addChallengeMembers.mockRejectedValue('offline');
  const challenge = { id: 'spring', orgId: 'works', state: 'draft' } as StoredChallenge;
  const { root } = await render(<kv-challenge-participant-management challenge={challenge} />);
  root
    .querySelector('ion-radio-group')!
    .dispatchEvent(new CustomEvent('ionChange', { detail: { value: 'ORGANIZATION' } }));
  await expect.poll(() => root.querySelector('[role=alert]')?.textContent).toContain('ADD_ALL_MEMBERS_FAILED');
});

it('adds nobody to a challenge without a document, and everybody as soon as the page has stored it', async () => {
  const challenge = { id: null, orgId: 'works', state: 'draft' } as Challenge;
  const { root } = await render(<kv-challenge-participant-management challenge={challenge} />);
  // Plays the parent page, which takes over the announced challenge. It listens once, as the test
  // needs just the first announcement.
  root.addEventListener('challengeChanged', (event) => Object.assign(challenge, (event as CustomEvent).detail), {
    once: true,
  });
  root
    .querySelector('ion-radio-group')!
    .dispatchEvent(new CustomEvent('ionChange', { detail: { value: 'ORGANIZATION' } }));
  await expect.poll(() => challenge.participantManagementType).toBe('ORGANIZATION');
  // The type is already announced here, but without an id there is no document to add anybody to.
  expect(addChallengeMembers).not.toHaveBeenCalled();
  // A new object is assigned, because the component's watcher runs when the prop's value changes.
  // The id goes from null to 'spring', which starts the adding.
  Object.assign(root, { challenge: { ...challenge, id: 'spring' } });
  await expect
    .poll(() => addChallengeMembers.mock.calls[0]?.slice(0, 3))
    .toEqual([[{ uid: 'ann' }], 'spring', 'works']);
});

it('empties no team unasked', async () => {
  teams.push({ id: 'otters', name: 'Otters' });
  const challenge = { id: 'spring', orgId: 'works', participantManagementType: 'TEAM_VS_TEAM' } as StoredChallenge;
  const { root } = await render(<kv-challenge-participant-management challenge={challenge} />);
  const group = root.querySelector('ion-radio-group')!;
  // Sets the group's value before sending the event, as a real choice would. Otherwise the test
  // could not see that the component puts the old value back.
  const choose = () => {
    group.value = 'ORGANIZATION';
    group.dispatchEvent(new CustomEvent('ionChange', { detail: { value: 'ORGANIZATION' } }));
  };
  choose();
  // A refusal returns the group to the type that the challenge still has, and nobody is added.
  await expect.poll(() => group.value).toBe('TEAM_VS_TEAM');
  expect(addChallengeMembers).not.toHaveBeenCalled();

  // The same choice again, now with a yes, must lead to exactly one call.
  answer.isYes = true;
  choose();
  await expect.poll(() => addChallengeMembers.mock.calls.length).toBe(1);
});
