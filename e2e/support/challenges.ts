import { randomUUID } from 'node:crypto';
import { writeDocuments } from '../../local-cloud/documents';
import type { CountedMember } from '../../local-cloud/effects/challenge-figures';
import { challengeDocuments, challengeWith, dayIn } from '../../local-cloud/samples/challenge-documents';
import type { Challenge, StoredChallenge } from '../../src/global/challenges/challenge';
import { services } from './members';

export { dayIn };

interface Participants {
  /** Those who have an account get the pin, and the cloud counts their logs. The others keep the figures given here. */
  members?: (Partial<CountedMember> & { uid: string })[];
  /** Names by id. Ids must be unique across challenges. */
  teams?: Record<string, string>;
}

/** Stores a challenge: published, running and of 150 minutes each, unless the fields say otherwise. */
export async function createChallenge(
  fields: Partial<Challenge> = {},
  { members = [], teams }: Participants = {},
): Promise<StoredChallenge> {
  const { firestore } = services;
  const challenge = challengeWith({ ...fields, id: fields.id ?? randomUUID() });
  const person = {
    firstName: 'Pat',
    lastName: 'Doe',
    challengeGroupId: null,
    orgId: challenge.orgId ?? null,
    deleted: false,
  };
  const memberships = members.map((member) => ({ ...person, ...member }));
  await writeDocuments(firestore, new Map(challengeDocuments(challenge, memberships, teams)));

  const accounts = memberships.filter(({ deleted }) => !deleted).map(({ uid }) => firestore.doc(`users/${uid}`));
  const challenges = { [challenge.id]: { challengeId: challenge.id, joinedOnTimeStampMillis: Date.now() } };
  const found = accounts.length ? await firestore.getAll(...accounts) : [];
  await Promise.all(found.filter(({ exists }) => exists).map(({ ref }) => ref.set({ challenges }, { merge: true })));
  return challenge;
}
