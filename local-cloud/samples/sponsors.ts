/*
 * Stores the ways in which somebody else pays for a visitor: employers, insurers, invites, partner
 * keys and codes. Small builders return lists of path and document, which are merged and written
 * in one go. Where a way in can be used up, a used example stands next to an open one. One member
 * who already has access through an employer is made at the end.
 */
import { randomUUID } from 'node:crypto';
import type { Cloud } from '../cloud';
import { writeDocuments } from '../documents';
import { SAMPLE_ORGANIZATION, SAMPLE_PASSWORD } from '../members/sample-members';
import { seedMember } from '../members/seed-member';

type Documents = [path: string, fields: object][];

/** What the used entries name as their member. */
const redeemedByUid = 'a-former-member';

/** An organisation with a landing page. Its entries' ids are all that redeems them, so nobody may guess one. */
function employer(path: string, name: string, verificationTypes: string[]): Documents {
  // Toni's account below names 'coralmere-organization', so a change of this pattern has to be
  // made there too.
  const orgId = `${path}-organization`;
  const entry = (uniqueId: string, firstName: string, lastName: string) => ({
    orgId,
    bucketSource: path,
    deleted: false,
    uniqueId,
    firstName,
    lastName,
    email: `${firstName.toLowerCase()}@${path}.example`,
  });
  // Casey's entry is open and Dana's is redeemed. Their random ids differ at each run, so seeding
  // again into the same store adds new entries instead of replacing the old ones.
  return [
    [
      `organizations/${orgId}`,
      { id: orgId, name, orgType: 'company', eligibilityFileLandingPagePath: path, eligibilityFileGcsBucket: path },
    ],
    [`eligibilityFileOrgs/${orgId}`, { orgId, orgName: name, eligibilityFileLandingPagePath: path, verificationTypes }],
    [`eligibilityFiles/${randomUUID()}`, entry('1001', 'Casey', 'Moor')],
    [`eligibilityFiles/${randomUUID()}`, { ...entry('1002', 'Dana', 'Reed'), redeemedByUid }],
  ];
}

function insurer(insurerName: string, prefix: string): Documents {
  // The source is the name in lower case: Pimlow gives 'pimlow', and with the prefix 'P' its two
  // memberships are P1001, still open, and P1002, redeemed.
  const membership = { source: insurerName.toLowerCase(), insurerName };
  return [
    [`insurerMemberships/${randomUUID()}`, { ...membership, uniqueId: `${prefix}1001`, lastName: 'Moor' }],
    [
      `insurerMemberships/${randomUUID()}`,
      { ...membership, uniqueId: `${prefix}1002`, lastName: 'Reed', redeemedByUid },
    ],
  ];
}

/**
 * These invites belong to the sample organisation, not to the employers above. The id is both the
 * path and a field.
 */
const invite = (id: string, firstName: string, lastName: string, email: string): Documents[number] => [
  `invites/${id}`,
  {
    id,
    orgId: SAMPLE_ORGANIZATION,
    orgName: 'Riverside Works',
    firstName,
    lastName,
    email,
    groups: [],
    locale: 'en',
    invitedByUid: 'olivia',
    invitedByName: 'Olivia Owens',
    createdOn: Date.now(),
  },
];

/**
 * The key is the document's name and part of the enrollment id: 'new' gives 'enrollment-new'.
 */
const soleraKey = (key: string, given_name: string, email: string): Documents[number] => [
  `soleraKeys/${key}`,
  { user: { given_name, email, enrollmentId: `enrollment-${key}`, programId: 'movement' } },
];

/** Everything that lets a visitor in at somebody else's cost. The README lists it. */
export async function seedSponsors(cloud: Cloud): Promise<void> {
  // The two builders for employers and insurers return several documents and are spread; the
  // others return a single pair.
  const documents: Documents = [
    ...employer('coralmere', 'Coralmere', ['email']),
    ...employer('brevant', 'Brevant', ['companyEmail']),
    ...insurer('Pimlow', 'P'),
    ...insurer('Zorvan', 'Z'),
    invite('sample-new', 'Noor', 'Hale', 'noor@kavora.example'),
    invite('sample-known', 'Sam', '', 'sam@kavora.example'),
    soleraKey('new', 'Sol', 'sol@kavora.example'),
    soleraKey('known', 'Fresh', 'fresh@kavora.example'),
    ['accessCodes/LAKESIDE', { sponsor: 'Lakeside Club', seats: 1000, redeemedBy: [] }],
    ['tvCodes/123456', { createdOn: Date.now() }],
  ];
  // Awaited before Toni is made, so the organisation that her account names is already stored.
  await writeDocuments(cloud.firestore, new Map(documents));
  // Her status is written out in full, with the organisation as its source and the employer's name
  // as the one to display.
  await seedMember(cloud, 'toni@kavora.example', SAMPLE_PASSWORD, {
    uid: 'toni',
    firstName: 'Toni',
    userDoc: {
      account: { orgId: 'coralmere-organization' },
      currentAccountStatus: {
        subscription_status: 'active',
        subscription_translation_id: 'KAVORA_PREMIUM',
        is_active_subscriber: true,
        source: 'organization',
        display_source: 'Coralmere',
      },
    },
  });
}
