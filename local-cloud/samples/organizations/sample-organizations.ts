/*
 * Describes the sample organisations as data: their settings, groups, people and how far back
 * their activity goes. Accounts are people who can sign in, while colleagues are generated to fill
 * the lists. Dates are worked out when the module loads, and other modules share the ids exported
 * here to tie assignments, invites and claims to the right organisation.
 */
import { subDays } from 'date-fns';
import type { OrgMember } from '../../../src/global/organizations/org-members';
import { SAMPLE_ORGANIZATION } from '../../members/sample-members';
import { colleagues } from './colleagues';
import type { OrganizationState } from './organization-documents';

export const SAMPLE_SCHOOL = 'sample-school';
/**
 * The order counts: colleagues alternate between the two by index, and assignments go to the first
 * unless they say otherwise.
 */
export const SAMPLE_CLASSES = ['sample-class-7a', 'sample-class-8b'];
/**
 * Serves as uid, as owner of the school and as owner of both classes, so these can't drift apart.
 */
const SAMPLE_TEACHER = 'teacher';
const SAMPLE_STUDENT = 'student';
/**
 * Teams are given out by position. Colleague 1 is in sales alone, colleagues 0 and 13 are in
 * support as a second team, and 9, 19 and 29 are in none. Colleague 26 matches support twice but
 * is listed there once.
 */
export const SAMPLE_TEAMS = ['sample-engineering', 'sample-sales', 'sample-support'];
/**
 * Seeding compares against this id to give the school's account its curriculumOnly claim.
 */
export const CURRICULUM_SCHOOL = 'sample-curriculum';

/**
 * The members are split in two because only accounts go through sign-up; both lists are joined
 * again when the documents are built.
 */
export interface SampleOrganization extends Omit<OrganizationState, 'members'> {
  /** Those who can sign in, as uid@kavora.example. */
  accounts: OrgMember[];
  /**
   * Their position in the list decides their activity, so reordering them changes who trains how
   * often.
   */
  colleagues: OrgMember[];
  /** How far back the colleagues' logs reach. */
  activeDays?: number;
}

/**
 * Without groups, the person belongs to the organisation but to none of its teams or classes.
 */
const account = (uid: string, firstName: string, lastName: string, groups: string[] = []): OrgMember => ({
  uid,
  firstName,
  lastName,
  email: `${uid}@kavora.example`,
  groups,
});

/** Most are in one team, a few in two or in none. */
const teamsOf = (index: number) =>
  index % 10 === 9 ? [] : SAMPLE_TEAMS.filter((_, team) => team === index % 3 || (index % 13 === 0 && team === 2));

/**
 * Serves as both the expiration and the last refresh of the expired company, so its figures stop
 * on the day its contract did.
 */
const CONTRACT_END = subDays(Date.now(), 45).getTime();

/**
 * Seats that aren't set fall back to 60, so Riverside Works with its 3 accounts and 37 colleagues
 * has 20 left, while Northgate Logistics fills all 160. Harper owns two organisations and edits a
 * third but has one account, listed under the bank, as each account is seeded for the organisation
 * that lists it. Without activeDays, colleagues have no workout logs.
 */
export const SAMPLE_ORGANIZATIONS: SampleOrganization[] = [
  {
    id: SAMPLE_ORGANIZATION,
    fields: {
      name: 'Riverside Works',
      owner: 'olivia',
      editors: ['eddie', 'harper'],
      adminSeatLimit: 4,
      lastStatRefresh: Date.now(),
      accessCode: 'RIVERSIDE',
      eligibilityFileLandingPagePath: 'riverside',
      eligibilityFileGcsBucket: 'riverside',
    },
    groups: [
      { id: SAMPLE_TEAMS[0], name: 'Engineering', ownerUids: ['eddie'] },
      { id: SAMPLE_TEAMS[1], name: 'Sales' },
      { id: SAMPLE_TEAMS[2], name: 'Support' },
      { id: 'sample-newcomers', name: 'Newcomers' },
    ],
    accounts: [
      account('olivia', 'Olivia', 'Owens'),
      account('robin', 'Robin', 'Rivers'),
      account('eddie', 'Eddie', 'Evans', [SAMPLE_TEAMS[0]]),
    ],
    colleagues: colleagues('riverside', 37, teamsOf),
    activeDays: 120,
  },
  {
    id: 'sample-private',
    fields: { name: 'Hollow Oak Bank', owner: 'harper', hideAllMemberData: true, totalAvailableRedemptions: 10 },
    accounts: [account('harper', 'Harper', 'Hill')],
    colleagues: colleagues('hollow-oak', 7),
    activeDays: 30,
  },
  {
    id: 'sample-large',
    fields: { name: 'Northgate Logistics', owner: 'harper', totalAvailableRedemptions: 160 },
    accounts: [],
    colleagues: colleagues('northgate', 160),
    activeDays: 4,
  },
  {
    id: SAMPLE_SCHOOL,
    fields: { name: 'Maple Grove School', owner: SAMPLE_TEACHER, orgType: 'education' },
    groups: [
      { id: SAMPLE_CLASSES[0], name: 'Class 7a', ownerUids: [SAMPLE_TEACHER] },
      { id: SAMPLE_CLASSES[1], name: 'Class 8b', ownerUids: [SAMPLE_TEACHER] },
    ],
    accounts: [
      account(SAMPLE_TEACHER, 'Tara', 'Tate'),
      account(SAMPLE_STUDENT, 'Stevie', 'Stone', [SAMPLE_CLASSES[0]]),
    ],
    colleagues: colleagues('maple-grove', 12, (index) => [SAMPLE_CLASSES[index % 2]]),
    activeDays: 21,
  },
  {
    id: CURRICULUM_SCHOOL,
    fields: { name: 'Birch Lane Primary', owner: 'curriculum', orgType: 'education' },
    accounts: [account('curriculum', 'Cory', 'Cole')],
    colleagues: colleagues('birch-lane', 3),
  },
  {
    id: 'sample-expired',
    fields: {
      name: 'Old Mill Press',
      totalAvailableRedemptions: 25,
      expiration: CONTRACT_END,
      lastStatRefresh: CONTRACT_END,
    },
    accounts: [],
    colleagues: colleagues('old-mill', 4),
  },
];
