/*
 * Turns the sample organisations into stored documents and accounts. All documents are computed in
 * memory first, because the assignments draw their minutes from the colleagues' logs. Documents
 * and accounts are then written side by side, and the administrators are updated once both are in
 * place.
 */
import type { Cloud } from '../../cloud';
import { writeDocuments } from '../../documents';
import { keepAdministrators } from '../../effects/keep-administrators';
import { SAMPLE_MEMBERS, SAMPLE_PASSWORD } from '../../members/sample-members';
import { activeSubscription, seedMember } from '../../members/seed-member';
import { assignmentDocuments, withAssignmentIds } from './assignments';
import { colleagueDocuments, sampleActivity } from './colleagues';
import { newcomerDocuments } from './newcomers';
import { organizationDocuments } from './organization-documents';
import { CURRICULUM_SCHOOL, SAMPLE_ORGANIZATIONS, type SampleOrganization } from './sample-organizations';

/** The companies and schools that the README lists. */
export async function seedOrganizations(cloud: Cloud): Promise<void> {
  // What remains in `organization` is the id, fields and groups, which organizationDocuments takes
  // together with the joined members.
  const documents = SAMPLE_ORGANIZATIONS.flatMap(({ accounts, colleagues, activeDays = 0, ...organization }) => {
    // Made once per organisation, as it picks the released content that all of its colleagues
    // share.
    const activityOf = sampleActivity(cloud.content, activeDays);
    return [
      ...organizationDocuments({ ...organization, members: [...accounts, ...colleagues] }),
      ...colleagues.flatMap((colleague, index) => {
        const activity = activityOf(index);
        // The ids have to be on the logs before the documents are built, since assignmentDocuments
        // later reads the logs from there.
        const workoutLogs = withAssignmentIds(activity.workoutLogs, colleague.groups);
        return colleagueDocuments(organization.id, colleague, { ...activity, workoutLogs });
      }),
    ];
  });
  // Entries added later replace earlier ones with the same path.
  await Promise.all([
    writeDocuments(cloud.firestore, new Map([...documents, ...newcomerDocuments(), ...assignmentDocuments(documents)])),
    ...SAMPLE_ORGANIZATIONS.flatMap((organization) => seedAccounts(cloud, organization)),
  ]);
  const accounts = SAMPLE_ORGANIZATIONS.flatMap((organization) => organization.accounts);
  // Runs for every account, including those that seedAccounts passes over because they are sample
  // members already.
  await Promise.all(accounts.map(({ uid }) => keepAdministrators.update(cloud, uid)));
}

/**
 * An account whose address is among the sample members is skipped, so it isn't made twice. The
 * others get an active subscription and are tied to the organisation that lists them.
 */
const seedAccounts = (cloud: Cloud, { id: orgId, accounts }: SampleOrganization) =>
  accounts
    .filter(({ email }) => !SAMPLE_MEMBERS.some((seeded) => seeded.email === email))
    .map(({ uid, email, firstName, lastName, groups }) =>
      seedMember(cloud, String(email), SAMPLE_PASSWORD, {
        uid,
        firstName: String(firstName),
        lastName: String(lastName),
        claims: orgId === CURRICULUM_SCHOOL ? { curriculumOnly: [orgId] } : {},
        userDoc: { currentAccountStatus: activeSubscription(), account: { orgId, groups } },
      }),
    );
