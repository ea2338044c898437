import { collection, doc, type Query, type QueryConstraint, query, type Unsubscribe } from 'firebase/firestore';
import { firestoreDb } from '../cloud/firebase';
import { type Failed, listenToAll, logFailure } from '../cloud/listen-to';

// A framed page has no database: there every source is missing, and nothing is read or written.

/** Hears a listener's answers. Where no `failed` is given, a failure comes here too, with an empty answer. */
export type Answered<Answer> = (answer: Answer, error?: unknown) => void;

type Part = 'challengeMembers' | 'challengeGroups' | 'organizationStats';

export const challengeDoc = (id?: string | null) =>
  firestoreDb && id ? doc(firestoreDb, 'challenges', id) : undefined;

export const challengePartDoc = (challengeId: string | null | undefined, part: Part, id?: string | null) =>
  firestoreDb && challengeId && id ? doc(firestoreDb, 'challenges', challengeId, part, id) : undefined;

export const challengesWhere = (...conditions: QueryConstraint[]) =>
  firestoreDb && query(collection(firestoreDb, 'challenges'), ...conditions);

export const challengePartsWhere = (
  challengeId: string | null | undefined,
  part: Part,
  ...conditions: QueryConstraint[]
) =>
  firestoreDb && challengeId
    ? query(collection(firestoreDb, 'challenges', challengeId, part), ...conditions)
    : undefined;

export const answerFailureWith =
  <Answer>(nothing: Answer, callback: Answered<Answer>): Failed =>
  (error) => {
    logFailure(error);
    callback(nothing, error);
  };

/**
 * Answers with the whole list or not at all: the one member whom a device happens to have would lead every ranking. The
 * name tells the query from others below "challenges".
 */
export const listenToList = <Item>(
  name: string,
  list: Query | undefined,
  callback: Answered<Item[]>,
  failed: Failed = answerFailureWith<Item[]>([], callback),
): Unsubscribe | undefined => listenToAll<Item>(`challenges/${name}`, list, (items) => callback(items), failed);
