import { isDeepStrictEqual } from 'node:util';
import { type DocumentSnapshot, FieldValue, type Firestore } from 'firebase-admin/firestore';
import type { Challenge } from '../../src/global/challenges/challenge';
import { isRecord } from '../../src/global/utils/records';
import type { WorkoutLog } from '../../src/global/workout-logs/workout-log';
import { type CountedMember, groupFigures, memberFigures, withoutGains } from './challenge-figures';
import { readCreditedLogs } from './credited-logs';
import { type DocumentChange, type Effect, parentOf } from './effect';
import { inTurn } from './in-turn';
import { organizationOf } from './member-row';
import type { MemberLogs } from './member-totals';

/** What decides which logs count for a challenge. */
const COUNTING_RULES = [
  'state',
  'challengeStartDate',
  'challengeEndDate',
  'challengeFormat',
  'workoutSlugs',
  'countOnlyFeaturedWorkouts',
];

const whenMoved = ({ ref, before, after }: DocumentChange): string[] =>
  after && organizationOf(before) !== organizationOf(after) ? [ref.id] : [];

const whenChanged =
  (...fields: string[]) =>
  ({ ref, before, after }: DocumentChange): string[] =>
    after && fields.some((field) => !isDeepStrictEqual(before?.[field], after[field])) ? [ref.id] : [];

/** Takes out what is undefined. Writing what is there already would wake every listener, and these effects again. */
async function store(document: DocumentSnapshot, figures: object) {
  const fields = Object.entries(figures);
  if (fields.every(([field, value]) => isDeepStrictEqual(document.get(field), value))) return;
  const written = Object.fromEntries(fields.map(([field, value]) => [field, value ?? FieldValue.delete()]));
  await document.ref.set(written, { mergeFields: Object.keys(written) });
}

const HOUR_MS = 60 * 60 * 1000;

/** From the last day's beginning in Greenwich to its end everywhere, and a day for what is logged or synced the morning after. */
const LAST_DAY_MS = (36 + 24) * HOUR_MS;

/** From then on the results stay as they are. */
const isCounting = ({ state, challengeEndDate }: Challenge) =>
  state === 'published' && (!challengeEndDate || Date.now() < Date.parse(challengeEndDate) + LAST_DAY_MS);

function countedFigures(challenge: Challenge, { workoutLogs, learningLibraryLogs, stepLogs }: MemberLogs) {
  // What a member did while they were elsewhere is nothing for colleagues, also once they are back.
  const isForColleagues = ({ orgId }: WorkoutLog) => challenge.public || (orgId ?? null) === (challenge.orgId ?? null);
  return {
    // Steps that were counted while an administrator tried them out are gone again.
    totalSteps: undefined,
    totalDistanceMeters: undefined,
    ...memberFigures(challenge, {
      workoutLogs: workoutLogs.filter(isForColleagues),
      learningLibraryLogs: learningLibraryLogs.filter(isForColleagues),
      stepLogs,
    }),
  };
}

/**
 * An administrator can write anybody into a challenge, but pins it only for the organisation's members: so nothing of
 * a member is counted without the pin.
 */
function pinsOf(member: DocumentSnapshot): object {
  // Members write the field themselves, and one who writes a text there must not end everybody's recount.
  const pins: unknown = member.get('challenges');
  return isRecord(pins) ? pins : {};
}

/** Who has left the organisation can't leave its challenges any more, and what they do is nothing for former colleagues. */
const mayShow = (member: DocumentSnapshot, challenge: Challenge): boolean =>
  Boolean(challenge.public) || (challenge.orgId ?? null) === organizationOf(member.data());

/** A public challenge goes on for them, and each organisation sees its own members there: now they are another's. */
const placeIn = (challenge: Challenge, member: DocumentSnapshot) =>
  challenge.public && { orgId: organizationOf(member.data()) ?? challenge.orgId ?? null };

async function countMember(firestore: Firestore, uid: string) {
  const member = await firestore.doc(`users/${uid}`).get();
  const pins = pinsOf(member);
  if (!Object.keys(pins).length) return;
  // As the member was read: who leaves the organisation in this moment would lose there all that they did.
  const { memberships, ...logs } = await readCreditedLogs(firestore, uid, organizationOf(member.data()));
  const count = async (id: string) => {
    const reference = firestore.doc(`challenges/${id}`);
    const [stored, entry] = await firestore.getAll(reference, reference.collection('challengeMembers').doc(uid));
    const challenge = { ...stored.data(), id } as Challenge;
    if (!isCounting(challenge) || !mayShow(member, challenge)) return;
    await store(entry, { ...countedFigures(challenge, logs), ...placeIn(challenge, member) });
  };
  await Promise.all(memberships.challengeIds.filter((id) => id in pins).map(count));
}

/** Keeps a member's figures in their challenges in step with the logs. */
export const countChallengeMember: Effect = {
  watches: {
    workoutLogs: parentOf,
    learningLibraryLogs: parentOf,
    stepLogs: parentOf,
    users: (change) => [...whenChanged('challenges')(change), ...whenMoved(change)],
    challengeMembers: whenChanged('deleted'),
  },
  update: ({ firestore }, uid) => inTurn(uid, () => countMember(firestore, uid)),
};

/**
 * Counts everybody anew when a challenge is published, or its days or workouts change, also when it is over by its new
 * days: what was done after them counts no more, not even for those who have unpinned it since or left the organisation.
 * By the challenge and the pins as they are at the start: it may end, and lose its pins, while the members are counted.
 */
export const recountChallenge: Effect = {
  watches: { challenges: whenChanged(...COUNTING_RULES) },

  async update({ firestore }, id) {
    const reference = firestore.doc(`challenges/${id}`);
    const [stored, members] = await Promise.all([
      reference.get(),
      reference.collection('challengeMembers').where('deleted', '==', false).get(),
    ]);
    const challenge = { ...stored.data(), id } as Challenge;
    if (challenge.state !== 'published' || members.empty) return;
    const accounts = await firestore.getAll(...members.docs.map((member) => firestore.doc(`users/${member.id}`)));
    const count = async ({ ref }: DocumentSnapshot, account: DocumentSnapshot) => {
      const member = await ref.get();
      // A deleted account has taken its logs along.
      if (!member.exists || !account.exists) return;
      const logs = await readCreditedLogs(
        firestore,
        member.id,
        challenge.public ? undefined : (challenge.orgId ?? null),
      );
      const figures = countedFigures(challenge, logs);
      const takesPart = id in pinsOf(account) && mayShow(account, challenge);
      await store(member, takesPart ? figures : withoutGains(figures, member.data()));
    };
    await Promise.all(
      members.docs.map((member, index) => {
        const countInTurn = () => inTurn(member.id, () => count(member, accounts[index]));
        return (
          countInTurn()
            // As in `updateInTurn`; and one member's failure is no reason to leave the others uncounted.
            .catch(countInTurn)
            .catch((error) => console.error(`${member.ref.path} is not counted:`, error))
        );
      }),
    );
  },
};

/** Adds the members' documents up: for the challenge, each team and, where it is public, each organisation. */
export const keepChallengeTotals: Effect = {
  watches: {
    challengeMembers: parentOf,
    challengeGroups: (change) => (change.before ? [] : parentOf(change)),
    challenges: whenChanged('public'),
  },

  async update({ firestore }, id) {
    const reference = firestore.doc(`challenges/${id}`);
    const [challenge, memberDocs, teams] = await Promise.all([
      reference.get(),
      reference.collection('challengeMembers').get(),
      reference.collection('challengeGroups').get(),
    ]);
    if (!challenge.exists) return;
    const members = memberDocs.docs.map((member) => member.data() as CountedMember);
    const figuresBy = (field: 'challengeGroupId' | 'orgId', value: string) =>
      groupFigures(members.filter((member) => member[field] === value));

    const organizations = reference.collection('organizationStats');
    const counted = challenge.get('public') ? await organizations.listDocuments() : undefined;
    // One whose last member moved on is counted once more, down to nothing.
    const orgIds = counted ? [...counted.map(({ id }) => id), ...members.flatMap(({ orgId }) => orgId || [])] : [];
    await Promise.all([
      store(challenge, groupFigures(members)),
      ...teams.docs.map((team) => store(team, figuresBy('challengeGroupId', team.id))),
      ...[...new Set(orgIds)].map(async (orgId) =>
        store(await organizations.doc(orgId).get(), figuresBy('orgId', orgId)),
      ),
    ]);
  },
};
