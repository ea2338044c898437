import { getCurrentUid } from '../cloud/current-uid';
import { firebaseAuth, firestoreDb } from '../cloud/firebase';
import { serviceAddresses } from '../deployment/deployment';
import { requestJson } from '../http/request-json';

/** Marks the member in the support team's tool, so that they can write to everybody with the same tag. */
export async function tagSupportContact(tags: string[]): Promise<void> {
  const uid = getCurrentUid();
  if (!uid || !firestoreDb) return;
  await Promise.all(
    tags.map(async (tag) => {
      const url = `${serviceAddresses.cloudFunctions}/intercomAddTagToContact?${new URLSearchParams({ uid, tag })}`;
      try {
        const headers = { Authorization: `Bearer ${await firebaseAuth?.currentUser?.getIdToken()}` };
        await requestJson({ method: 'POST', url, headers });
      } catch (error) {
        console.error('error tagging user in intercom', error);
      }
    }),
  );
}
