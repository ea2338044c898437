/*
 * Splits the documents into batches of at most 500, so 1,200 become 500, 500 and 200. They are
 * committed side by side, and one that fails doesn't undo the others.
 */
import type { Firestore } from 'firebase-admin/firestore';

const WRITES_A_BATCH = 500;

/** Writes documents by their path, many at once. */
export async function writeDocuments(
  firestore: Firestore,
  documents: Map<string, object>,
  { merge = false } = {},
): Promise<void> {
  const entries = [...documents];
  const batches = Array.from({ length: Math.ceil(entries.length / WRITES_A_BATCH) }, (_, index) => {
    const batch = firestore.batch();
    for (const [path, fields] of entries.slice(index * WRITES_A_BATCH, (index + 1) * WRITES_A_BATCH)) {
      batch.set(firestore.doc(path), fields, { merge });
    }
    return batch.commit();
  });
  await Promise.all(batches);
}
