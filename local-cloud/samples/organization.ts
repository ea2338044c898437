/*
 * Writes one company with two members and its administrator. The organisation, its member entries
 * and the administrator's entry are separate documents that refer to each other by id, so a
 * changed uid or organisation id has to change in all of them.
 */
import type { Cloud } from '../cloud';
import { writeDocuments } from '../documents';
import { SAMPLE_ORGANIZATION } from '../members/sample-members';

/** The company that Olivia administers and Robin works for. */
export const seedOrganization = ({ firestore }: Cloud) => writeDocuments(firestore, organizationDocuments());

function organizationDocuments(): Map<string, object> {
  // Also the prefix of the member paths, which puts the members below their company.
  const organization = `organizations/${SAMPLE_ORGANIZATION}`;
  // The figures must agree by hand: 2 seats activated for Robin and Olivia, and 50 - 2 = 48 left.
  // A third member would need both numbers changed.
  return new Map<string, object>([
    [
      organization,
      {
        id: SAMPLE_ORGANIZATION,
        name: 'Riverside Works',
        owner: 'olivia',
        editors: [],
        adminSeatLimit: 3,
        orgType: 'company',
        totalAvailableRedemptions: 50,
        totalActivatedRedemptions: 2,
        totalRedemptionsLeft: 48,
      },
    ],
    [
      `${organization}/members/robin`,
      { uid: 'robin', firstName: 'Robin', lastName: 'Rivers', email: 'robin@kavora.example', groups: [] },
    ],
    [
      `${organization}/members/olivia`,
      { uid: 'olivia', firstName: 'Olivia', lastName: 'Owens', email: 'olivia@kavora.example', groups: [] },
    ],
    [
      'orgAdmins/olivia',
      { orgIds: [SAMPLE_ORGANIZATION], firstName: 'Olivia', lastName: 'Owens', email: 'olivia@kavora.example' },
    ],
  ]);
}
