/*
 * Lists challenges by segment and keeps each listing up to date. An organisation's own challenges
 * come from one query, public ones from listeners on the banner ids, and a third scope merges the
 * two. Firestore can only match stored states and days, so segmentOf decides again on the device
 * which list a challenge belongs in. The shorter listings for staff and examples go straight to
 * listenToList, and the order of the examples is written back in one batch.
 */
import { and, limit, or, orderBy, query, type Unsubscribe, where, writeBatch } from 'firebase/firestore';
import type { ChallengeSegment } from '../../stores/challenge-segment';
import { renewedDaily } from '../clock/clock';
import { todayDayKey } from '../clock/days';
import { getCurrentUid } from '../cloud/current-uid';
import { firestoreDb } from '../cloud/firebase';
import type { Failed } from '../cloud/listen-to';
import { readFromCloudOrDevice } from '../cloud/read';
import { settleWrite, type WriteOutcome } from '../cloud/settle-write';
import { getBannerChallengeIds } from './banner-documents';
import { type Challenge, challengeHasEnded, type StoredChallenge } from './challenge';
import {
  type Answered,
  answerFailureWith,
  challengeDoc,
  challengePartDoc,
  challengesWhere,
  listenToList,
} from './challenge-sources';
import { listenChallenge } from './read-challenge';

export const CHALLENGE_SCOPES = [
  'MY_CHALLENGES',
  'ORGANIZATION_CHALLENGES',
  'PUBLIC_CHALLENGES',
  'ALL_CHALLENGES',
] as const;

export type ChallengeScope = (typeof CHALLENGE_SCOPES)[number];

type Listed = Answered<StoredChallenge[]>;

/**
 * Caps the organisation query, the recent list and the banner ids separately, so the merged scope
 * can show up to 40.
 */
const LIST_LENGTH = 20;

/** The one list that a challenge is in; a deleted one is in none. What was never published is not past, whatever its days. */
export function segmentOf(challenge: Challenge): ChallengeSegment | undefined {
  const { state } = challenge;
  if (state === 'deleted') return undefined;
  return state === 'published' && challengeHasEnded(challenge) ? 'ended' : state;
}

/** Lists an organisation's challenges of one segment, anew each day. Every listing is released by itself, and is silent from then on. */
export const listenChallenges = (...listing: Parameters<typeof listenSegment>): Unsubscribe =>
  renewedDaily(() => listenSegment(...listing));

/**
 * ALL_CHALLENGES comes back here with ORGANIZATION_CHALLENGES for its own half, so the detour ends
 * after one round. Unless the caller passes `failed`, a failure reaches the callback as an empty
 * list with the error.
 */
function listenSegment(
  segment: ChallengeSegment,
  orgId: string,
  scope: ChallengeScope,
  callback: Listed,
  failed: Failed = answerFailureWith([], callback),
): Unsubscribe | undefined {
  if (scope === 'PUBLIC_CHALLENGES') return listenPublicChallenges(segment, orgId, callback, failed);
  if (scope === 'ALL_CHALLENGES') return listenAllChallenges(segment, orgId, callback, failed);
  // The query for "published" matches the state alone, so a challenge whose days are over still
  // arrives and is dropped by the filter.
  return listenToList<StoredChallenge>(
    [scope, orgId, segment].join('/'),
    ownChallenges(segment, orgId, scope === 'MY_CHALLENGES' ? getCurrentUid() : undefined),
    (found) => callback(found.filter((challenge) => segmentOf(challenge) === segment)),
    failed,
  );
}

function ownChallenges(segment: ChallengeSegment, orgId: string, creator?: string) {
  const all = challengesWhere();
  // A published challenge counts as over only from the day after its end date: one that ends today
  // fails the strict comparison. Today's key is fixed when the query is built, which is why the
  // listing has to be renewed daily.
  const isOver = or(
    where('state', '==', 'ended'),
    and(where('state', '==', 'published'), where('challengeEndDate', '<', todayDayKey())),
  );
  const conditions = and(
    where('orgId', '==', orgId),
    ...(creator ? [where('createdByUid', '==', creator)] : []),
    segment === 'ended' ? isOver : where('state', '==', segment),
  );
  const latestFirst = orderBy(segment === 'ended' ? 'challengeEndDate' : 'challengeStartDate', 'desc');
  return all && query(all, conditions, latestFirst, limit(LIST_LENGTH));
}

function listenAllChallenges(segment: ChallengeSegment, orgId: string, callback: Listed, failed: Failed): Unsubscribe {
  // Nothing is reported until both halves have answered; after that each new answer of either half
  // reports the merged list. With own [A, B] and offered [B, C] the result is A, B, C, where B
  // sits in its first place but is the offered record.
  const lists: { own?: StoredChallenge[]; offered?: StoredChallenge[] } = {};
  const hear = (name: keyof typeof lists) => (challenges: StoredChallenge[]) => {
    lists[name] = challenges;
    if (!lists.own || !lists.offered) return;
    // A public challenge of the organisation's own keeps its place, with the organisation's figures.
    callback([...new Map([...lists.own, ...lists.offered].map((challenge) => [challenge.id, challenge])).values()]);
  };
  // Both halves get the caller's `failed`, so a failure isn't mistaken for an empty half.
  const stopOwn = listenSegment(segment, orgId, 'ORGANIZATION_CHALLENGES', hear('own'), failed);
  const stopOffered = listenPublicChallenges(segment, orgId, hear('offered'), failed);
  return () => {
    stopOwn?.();
    stopOffered();
  };
}

/** The challenges of the banners, each read by its id, with the organisation's own figures in place of everybody's. */
export function listenPublicChallenges(
  segment: ChallengeSegment,
  orgId: string | null | undefined,
  callback: Listed,
  failed: Failed = answerFailureWith([], callback),
): Unsubscribe {
  // Holds promises, not records, so that an id counts as answered at once, while its figures are
  // still being read.
  const answers = new Map<string, Promise<StoredChallenge | null>>();
  let stops: (Unsubscribe | undefined)[] = [];
  let isReleased = false;
  let latestReport = 0;

  async function report() {
    // Reading figures takes time, so reports can overtake each other. If report 1 finishes after
    // report 2 has begun, its number no longer equals latestReport and it is dropped, so an older
    // list never replaces a newer one.
    const thisReport = ++latestReport;
    const challenges = (await Promise.all(answers.values())).filter((challenge) => challenge !== null);
    if (isReleased || thisReport !== latestReport) return;
    callback(challenges.sort((a, b) => (b.challengeStartDate ?? '').localeCompare(a.challengeStartDate ?? '')));
  }

  function follow(ids: string[]) {
    // The listing may be released before the banner ids arrive; then no listener must start, as
    // nobody would stop it.
    if (isReleased) return;
    const hear = (id: string) => (challenge: StoredChallenge | null) => {
      const isListed = challenge && segmentOf(challenge) === segment;
      // A challenge that is missing or in another segment is stored as null, not skipped: it still
      // has to count as an answer, or the list would wait for it for ever. It can come back with a
      // later answer.
      answers.set(id, isListed ? withFiguresOf(orgId, challenge) : Promise.resolve(null));
      // The first report waits until every id has answered. Later answers replace their entry, the
      // size stays the same, and each one reports again.
      if (answers.size === ids.length) report().catch(fail);
    };
    stops = ids.map((id) => listenChallenge(id, hear(id), failed));
    // Without ids no listener would ever answer, so the empty list is reported here.
    if (!ids.length) callback([]);
  }

  const fail: Failed = (error) => isReleased || failed(error);
  getBannerChallengeIds().then((ids) => follow(ids.slice(0, LIST_LENGTH)), fail);
  return () => {
    isReleased = true;
    for (const stop of stops) stop?.();
  };
}

async function withFiguresOf(orgId: string | null | undefined, challenge: StoredChallenge): Promise<StoredChallenge> {
  // The figures are read once for each answer of the challenge and not followed, so a change in
  // them alone shows only with the challenge's next answer.
  const figures = challengePartDoc(challenge.id, 'organizationStats', orgId);
  if (!figures || !challenge.public) return challenge;
  // An organisation has no figures until one of its members has joined.
  return { ...challenge, memberCount: 0, ...(await readFromCloudOrDevice<Partial<StoredChallenge>>(figures)) };
}

/** For staff: of every organisation and in every state. */
export const listenRecentChallenges = (callback: Listed, failed?: Failed) =>
  listenToList('recent', challengesWhere(orderBy('challengeStartDate', 'desc'), limit(LIST_LENGTH)), callback, failed);

/**
 * Ordering by archiveAsExampleOrder leaves out documents that lack the field, so an example needs
 * a number to appear at all.
 */
export const listenExampleChallenges = (callback: Listed, failed?: Failed) =>
  listenToList<StoredChallenge>(
    'examples',
    challengesWhere(where('archiveAsExample', '==', true), orderBy('archiveAsExampleOrder'), limit(100)),
    (examples, error) =>
      callback(
        examples.filter(({ state }) => state !== 'deleted'),
        error,
      ),
    failed,
  );

/**
 * Numbers the examples from 1 in the given order: ['b', 'a'] stores 1 for b and 2 for a. The batch
 * is applied as a whole, so one refused update leaves the old order in place.
 */
export async function saveExampleOrder(ids: string[]): Promise<WriteOutcome> {
  if (!firestoreDb) return undefined;
  const batch = writeBatch(firestoreDb);
  for (const [index, id] of ids.entries()) {
    const example = challengeDoc(id);
    if (example) batch.update(example, { archiveAsExampleOrder: index + 1 });
  }
  return settleWrite(batch.commit());
}
