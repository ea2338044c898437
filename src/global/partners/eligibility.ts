import { collection, limit, query, where } from 'firebase/firestore';
import { callCloudFunction, callUntilAnswered } from '../cloud/call-cloud-function';
import { firestoreDb } from '../cloud/firebase';
import { readFromCloudOrDevice } from '../cloud/read';

/** What visitors may know of an organisation that gives access to everybody on a list: eligibilityFileOrgs/{id}. */
export interface EligibilityFileOrg {
  orgName?: string;
  /** Also names its logo and its file. */
  eligibilityFileLandingPagePath?: string;
  orgId?: string;
  verificationTypes?: string[];
}

/** The entry of the file that a visitor matched. */
export interface EligibilityFileRecord {
  /** Absent when nothing matched. */
  id?: string;
  redeemedByUid?: string;
  email?: string;
}

/** An empty record for an organisation that nobody knows. */
export async function findEligibilityFileOrg(pathOrOrgId: string): Promise<EligibilityFileOrg> {
  if (!firestoreDb) return {};
  const orgs = collection(firestoreDb, 'eligibilityFileOrgs');
  for (const field of ['eligibilityFileLandingPagePath', 'orgId']) {
    const matches = query(orgs, where(field, '==', pathOrOrgId), limit(1));
    const [org] = await readFromCloudOrDevice<EligibilityFileOrg>(matches);
    if (org) return org;
  }
  return {};
}

/** The text key of what identifies a member in the organisation's file. */
export function identifierLabel({ verificationTypes }: EligibilityFileOrg): string {
  if (verificationTypes?.includes('companyEmail')) return 'COMPANY_EMAIL';
  return verificationTypes?.includes('email') ? 'EMPLOYEE_ID_OR_EMAIL' : 'EMPLOYEE_ID';
}

export async function verifyEligibility(request: {
  fullName: string;
  uniqueIdSearch: string;
  bucketSource?: string;
}): Promise<EligibilityFileRecord> {
  const answer = await callCloudFunction<{ eligibilityDoc?: EligibilityFileRecord }>(
    'verifyEligibilityFileSignup',
    request,
  );
  return answer?.eligibilityDoc ?? {};
}

/** Gives the signed-in member the entry's access. A refusal rejects. */
export async function applyEligibility({ id }: EligibilityFileRecord): Promise<void> {
  const answer = await callUntilAnswered<{ success: boolean }>('applyEligibilityFileAccessToUser', {
    eligibilityFileUid: id,
  });
  if (!answer?.success) throw new Error('The entry was not redeemed.');
}
