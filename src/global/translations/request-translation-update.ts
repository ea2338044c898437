import { firebaseAuth } from '../cloud/firebase';
import { serviceAddresses } from '../deployment/deployment';

/**
 * Asks the backend to translate a content document, or one field of it. A failure comes back as the result, not as an
 * exception: test what you get.
 */
export async function requestTranslationUpdate(
  docId: string,
  docCollection: string,
  docKey?: string | null,
  languages?: readonly string[],
): Promise<unknown> {
  const query = new URLSearchParams({ docId, docCollection });
  if (docKey) query.set('docKey', docKey);
  if (languages?.length) query.set('languages', languages.join(','));

  try {
    // Only staff may have texts overwritten.
    const token = await firebaseAuth?.currentUser?.getIdToken();
    const headers = token ? { Authorization: `Bearer ${token}` } : undefined;
    const response = await fetch(`${serviceAddresses.cloudFunctions}/updateTranslations?${query}`, { headers });
    console.debug('Response Status: ', response.status);
    if (!response.ok) throw new Error(`Error ${response.status}: ${await response.text()}`);
    const answer: unknown = await response.json();
    console.debug('Success:', answer);
    return answer;
  } catch (error) {
    console.error('Fetch error:', error);
    return error;
  }
}
