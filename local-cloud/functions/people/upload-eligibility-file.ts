/*
 * Merges an uploaded list of people into eligibilityFiles. The organisation is found by the bucket
 * that the file came from, and the caller must manage its members. All rows are checked before the
 * first write; then each is matched by its id to a stored entry, which is updated in place, or
 * gets a new document.
 */
import { writeDocuments } from '../../documents';
import { callable, Refusal } from '../cloud-function';
import { managesMembers } from './manages-members';

/** Adds the file's people to the organisation's list, and corrects those whose id is on it. Nobody is taken off. */
export const uploadEligibilityFileFromApp = callable(async ({ csvJson, bucketSource }, caller, { firestore }) => {
  const owners = await firestore
    .collection('organizations')
    .where('eligibilityFileGcsBucket', '==', String(bucketSource))
    .get();
  // More than one organisation may name this bucket; the first that the caller manages is taken.
  const orgId = owners.docs.find((org) => managesMembers(caller, org.id, org.data()))?.id;
  if (!orgId) throw new Refusal('permission-denied', 'You don’t administer the organization of this file.');
  const people = readPeople(csvJson);

  const entries = firestore.collection('eligibilityFiles');
  const stored = await entries.where('orgId', '==', orgId).get();
  // Ids are compared in lower case, so a row with "AB12" updates the entry stored as "ab12" and
  // adds no second one.
  const known = new Map(stored.docs.map((entry) => [String(entry.get('uniqueId')).toLowerCase(), entry]));
  const documents = people.map((person): [string, object] => {
    const entry = known.get(person.uniqueId.toLowerCase());
    // Setting the flag to false also brings back an entry that was marked as deleted.
    return [(entry?.ref ?? entries.doc()).path, { ...person, orgId, bucketSource, deleted: false }];
  });
  // Merged, so that who has signed up stays on record.
  await writeDocuments(firestore, new Map(documents), { merge: true });
  return { rows: people.length };
});

function readPeople(csvJson: unknown) {
  if (!Array.isArray(csvJson) || !csvJson.length) throw new Refusal('invalid-argument', 'The file lists nobody.');
  const ids = new Set<string>();
  return csvJson.map((row, index) => {
    const cell = (header: string) => String(row?.[header] ?? '').trim();
    const person = {
      firstName: cell('First Name'),
      lastName: cell('Last Name'),
      email: cell('Email'),
      uniqueId: cell('Employee ID'),
    };
    // A header that doesn't match leaves its cell empty in every row, so a wrong template already
    // fails at row 1.
    if (!person.uniqueId || !person.lastName) {
      throw new Refusal(
        'invalid-argument',
        `Row ${index + 1} needs a "Last Name" and an "Employee ID". Do the headers match the template?`,
      );
    }
    if (ids.has(person.uniqueId.toLowerCase()))
      throw new Refusal('invalid-argument', `The Employee ID ${person.uniqueId} is listed twice.`);
    ids.add(person.uniqueId.toLowerCase());
    return person;
  });
}
