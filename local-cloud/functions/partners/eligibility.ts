import { grantAccess } from '../../access/grant-access';
import { joinOrganization } from '../../access/join-organization';
import { isSameText, type Redeemable, redeemAccess, takenBy } from '../../access/redeem';
import { callable, openCallable } from '../cloud-function';

/** A line of an organisation's eligibility file: eligibilityFiles/{id}. */
interface EligibilityEntry extends Redeemable {
  orgId: string;
  uniqueId: string;
  firstName: string;
  lastName: string;
  email?: string;
}

/** Finds the entry with this id or address, and this name, in the file of the landing page's organisation. */
export const verifyEligibilityFileSignup = openCallable(async (data, caller, { firestore }) => {
  const landingPages = await firestore
    .collection('eligibilityFileOrgs')
    .where('eligibilityFileLandingPagePath', '==', String(data.bucketSource))
    .get();
  if (landingPages.empty) return {};
  const entries = await firestore
    .collection('eligibilityFiles')
    .where('orgId', '==', landingPages.docs[0].get('orgId'))
    .get();
  const match = entries.docs.find((entry) => {
    const { uniqueId, email, firstName, lastName, deleted } = entry.data() as EligibilityEntry;
    const isNamed = isSameText(data.uniqueIdSearch, uniqueId) || isSameText(data.uniqueIdSearch, email);
    // The link that the portal hands out carries the last name alone.
    return (
      !deleted && isNamed && [`${firstName} ${lastName}`, lastName].some((name) => isSameText(data.fullName, name))
    );
  });
  if (!match) return {};
  // Colleagues know each other's ids and names. The address is only for the form of a new account.
  const entry = match.data() as EligibilityEntry;
  const redeemedByUid = takenBy(entry, caller?.uid);
  return { eligibilityDoc: redeemedByUid ? { id: match.id, redeemedByUid } : { id: match.id, email: entry.email } };
});

export const applyEligibilityFileAccessToUser = callable(async ({ eligibilityFileUid }, { uid }, cloud) => ({
  success: await redeemAccess<EligibilityEntry>(cloud.firestore, 'eligibilityFiles', eligibilityFileUid, uid, (entry) =>
    grantAccess(cloud, uid, () => joinOrganization(cloud, uid, entry)),
  ),
}));
