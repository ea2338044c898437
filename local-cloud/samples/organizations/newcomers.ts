/*
 * Builds the documents of people who have not joined Olivia's company yet, along with one
 * eligibility entry that Robin has used. Two small builders supply the common fields and return a
 * path with its document; the list then adds what makes each case different. Nothing is written
 * here: the caller merges the list with its other documents.
 */
import type { Invite } from '../../../src/global/organizations/invite';
import { logStamp } from '../../members/sample-logs';
import { SAMPLE_ORGANIZATION as orgId } from '../../members/sample-members';
import type { Documents } from './organization-documents';
import { SAMPLE_TEAMS } from './sample-organizations';

function invite(firstName: string, lastName: string, emailStatus: string, fields?: Partial<Invite>): Documents[number] {
  // Both the id and the address come from the first name, so two invites with the same first name
  // would share one path.
  const name = firstName.toLowerCase();
  // The length of the name stands in for a date, which spreads the invites out: Ines gives 4,
  // Arthur 6.
  const sent = logStamp(firstName.length).timestampMillis;
  // The extra fields are spread last, so they may add a role or an error and may also replace a
  // default such as the empty groups.
  const stored: Invite = {
    id: `sample-${name}`,
    orgId,
    orgName: 'Riverside Works',
    firstName,
    lastName,
    email: `${name}@riverside.example`,
    groups: [],
    locale: 'en',
    invitedByUid: 'olivia',
    invitedByName: 'Olivia Owens',
    createdOn: sent,
    lastEmailSent: sent,
    emailStatus,
    ...fields,
  };
  // Takes the id from the finished invite, so path and id match even if the extra fields set
  // another one.
  return [`invites/${stored.id}`, stored];
}

/**
 * The given fields win over the defaults, which is how R1005 becomes deleted. R1004 has empty
 * names and no email, and the redeemedByUid on R1003 marks it as used.
 */
const eligible = (uniqueId: string, fields: object): Documents[number] => [
  `eligibilityFiles/sample-${uniqueId}`,
  { orgId, bucketSource: 'riverside', deleted: false, uniqueId, ...fields },
];

/** Those who may still join Olivia's company: invites in every state, its eligibility file and its code. */
export const newcomerDocuments = (): Documents => [
  invite('Ines', 'Ibarra', 'delivered', { groups: [SAMPLE_TEAMS[1]] }),
  invite('Arthur', 'Amsel', 'delivered', { role: 'editor' }),
  invite('Tomas', 'Teller', 'failed-temporary', { error: 'The mailbox is full.' }),
  invite('Pia', 'Prentice', 'failed-permanent', { error: 'There is no such mailbox.' }),
  invite('Ulla', 'Unger', 'unsubscribed'),
  invite('Carl', 'Croft', 'complained', { groups: [SAMPLE_TEAMS[0]] }),
  eligible('R1001', { firstName: 'Casey', lastName: 'Moor', email: 'casey@riverside.example' }),
  eligible('R1002', { firstName: 'Lou', lastName: 'Berger', email: 'lou@riverside.example' }),
  eligible('R1003', { firstName: 'Robin', lastName: 'Rivers', email: 'robin@kavora.example', redeemedByUid: 'robin' }),
  eligible('R1004', { firstName: '', lastName: '' }),
  eligible('R1005', { firstName: 'Gale', lastName: 'Gone', deleted: true }),
  ['eligibilityFileOrgs/riverside', { orgId, orgName: 'Riverside Works', eligibilityFileLandingPagePath: 'riverside' }],
  ['accessCodes/RIVERSIDE', { sponsor: 'Riverside Works', orgId, seats: 15, redeemedBy: [] }],
];
