/*
 * Covers joining a challenge, alone or through a team, and the naming, searching and ranking of
 * teams. Reading the stored challenge, writing the membership, alerts and analytics are replaced
 * by mocks, so the joining tests steer the first two by their answers and judge the result by the
 * calls that follow. The tests on teams need no mocks and work on plain values.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { trackEvent } from '../analytics/analytics';
import { tagSupportContact } from '../support-chat/tag-support-contact';
import { translate } from '../translations/translate';
import { showAlert } from '../ui/alert';
import type { Challenge, StoredChallenge } from './challenge';
import { joinChallengeAsMember } from './challenge-members';
import type { ChallengeMember, ChallengeTeam } from './challenge-participants';
import { getTeamRings, rankTeams } from './challenge-rankings';
import { enterChallenge, joinChallenge, teamLinkOutcome } from './join-challenge';
import { getChallengeNow } from './read-challenge';
import { searchTeamsFilter, teamNameProblem } from './team-names';

vi.mock('../analytics/analytics', () => ({ trackEvent: vi.fn() }));
vi.mock('../support-chat/tag-support-contact', () => ({ tagSupportContact: vi.fn() }));
vi.mock('../ui/alert', () => ({ showAlert: vi.fn() }));
// Runs the work at once and hands back its result, so that what is awaited inside still reaches
// the caller.
vi.mock('../ui/loading', () => ({ whileLoading: (work: () => unknown) => work() }));
vi.mock('./read-challenge', () => ({ getChallengeNow: vi.fn() }));
vi.mock('./challenge-members', () => ({ joinChallengeAsMember: vi.fn() }));
vi.mock('./challenge-options', () => ({ openChallengeManageTeamsModal: vi.fn() }));

/**
 * The figures matter below: a team is full at 4 members, and a goal of 50 minutes each gives a
 * team of 4 a ring of 200.
 */
const CHALLENGE: StoredChallenge = {
  id: 'may',
  state: 'published',
  orgId: 'acme',
  challengeType: 'minutes',
  perMemberMinutesGoal: 50,
  maxTeamSize: 4,
  showGroupStats: true,
  intercomTags: ['may'],
};

const team = (id: string, fields?: Partial<ChallengeTeam>): ChallengeTeam => ({
  id,
  name: id,
  deleted: false,
  ...fields,
});

describe('joining', () => {
  beforeEach(() => {
    // Clearing forgets the calls but keeps the answers that were set. Without the two lines after
    // it, the refusal or the ended challenge of one test would carry over into the next.
    vi.clearAllMocks();
    vi.mocked(joinChallengeAsMember).mockResolvedValue('written');
    vi.mocked(getChallengeNow).mockResolvedValue(CHALLENGE);
  });

  it('is reported without the names and ids of other people', async () => {
    const lastTen = [{ firstName: 'Somebody', lastName: 'Else', timestampMillis: 1 }];
    // The three added fields hold names or ids of other people; the expected event equals the
    // fixture without them.
    await joinChallenge({ ...CHALLENGE, lastTen, hideChallengeInvite: ['decliner'], createdByUid: 'admin' }, []);
    expect(trackEvent).toHaveBeenCalledExactlyOnceWith('joined_challenge', { challengeId: 'may', ...CHALLENGE });
  });

  it('gives the support tags to those who join through a team too', async () => {
    // Only the id is passed in, so the tags have to come from the stored challenge. The expected
    // value is its list of tags, which merely happens to read like its id.
    await enterChallenge('may', team('otters'));
    expect(tagSupportContact).toHaveBeenCalledExactlyOnceWith(['may']);
  });

  it('neither welcomes, reports nor tags a member who was refused', async () => {
    vi.mocked(joinChallengeAsMember).mockResolvedValue('failed');
    await joinChallenge(CHALLENGE, []);
    for (const call of [showAlert, trackEvent, tagSupportContact]) expect(call).not.toHaveBeenCalled();
  });

  it('goes by what is stored, not by a page that was left open', async () => {
    // The copy handed to joinChallenge still says published, while the stored one has ended.
    vi.mocked(getChallengeNow).mockResolvedValue({ ...CHALLENGE, state: 'ended' });
    await joinChallenge(CHALLENGE, []);
    expect(joinChallengeAsMember).not.toHaveBeenCalled();
    expect(showAlert).toHaveBeenCalledExactlyOnceWith(translate('CHALLENGE_ENDED'), translate('CHALLENGE_ENDED_DESC'));
  });

  // A team of 4 is full for a member of the herons but not for one who is already in the otters.
  // The last row is full as well and still answers closed, so a challenge that can't be joined
  // outweighs a full team. Being public doesn't open a team to another organisation.
  it.each<[string, Partial<Challenge>, number, string, string | undefined]>([
    ['joins', {}, 3, 'acme', 'herons'],
    ['full', {}, 4, 'acme', 'herons'],
    ['joins', {}, 4, 'acme', 'otters'],
    ['closed', { public: true }, 0, 'other', undefined],
    ['closed', { state: 'draft' }, 0, 'acme', undefined],
    ['closed', { state: 'ended' }, 4, 'acme', undefined],
  ])('by a team’s link %s: %o, %i in it, from %s and %s', (outcome, fields, memberCount, orgId, challengeGroupId) => {
    const membership = { challengeGroupId } as ChallengeMember;
    expect(teamLinkOutcome({ ...CHALLENGE, ...fields }, team('otters', { memberCount }), orgId, membership)).toBe(
      outcome,
    );
  });
});

describe('teams', () => {
  // Name and id have nothing in common, so a search for one can't succeed by way of the other.
  const SHARKS = team('x7Kq', { name: 'Blue Sharks' });

  it.each([
    ['  ', undefined],
    [' a ', translate('TEAM_NAME_TOO_SHORT')],
    ['a'.repeat(50), undefined],
    ['a'.repeat(51), translate('TEAM_NAME_TOO_LONG')],
    [' blue SHARKS ', translate('JOIN_EXISTING_TEAM')],
  ])('the name "%s" has the problem: %s', (name, problem) => {
    // A stored team may lack a name. It must neither break the comparison nor count as a match.
    const { name: _name, ...nameless } = team('old');
    expect(teamNameProblem(name, [nameless as ChallengeTeam, SHARKS])).toBe(problem);
  });

  it('are found by a part of the name or id, in any case', () => {
    const searches = ['', 'shark', 'BLUE', '7Kq', 'red'];
    // An empty search finds every team, so only "red" is left over.
    expect(searches.filter((text) => !searchTeamsFilter(SHARKS, text))).toEqual(['red']);
  });

  // The pair has 60 / 2 and the crowd 120 / 4 minutes, both 30 on average, so they keep the order
  // of the list. By total the crowd leads with 120 to 60. Its ring comes first because it has the
  // most members.
  it('rank by average or total, equals in their order, while their rings go by size', () => {
    const teams = [
      team('pair', { memberCount: 2, totalMinutes: 60 }),
      team('empty'),
      team('crowd', { memberCount: 4, totalMinutes: 120 }),
    ];
    const ids = (list: { id: string }[]) => list.map(({ id }) => id).join();
    expect(ids(rankTeams(CHALLENGE, teams, 'average'))).toBe('pair,crowd,empty');
    expect(ids(rankTeams(CHALLENGE, teams, 'total'))).toBe('crowd,pair,empty');
    expect(getTeamRings(CHALLENGE, teams)[0]).toMatchObject({ id: 'crowd', portion: 120, total: 200 });
    expect(getTeamRings({ ...CHALLENGE, showGroupStats: false }, teams)).toEqual([]);
  });
});
