import { onTestFinished } from 'vitest';
import { openPage } from './browser';
import { createMember, services } from './members';

/** Staff work at a desk. */
export const openAsStaff = async (path: string) =>
  openPage({
    member: await createMember({ claims: { kavoraAdmin: true } }),
    path,
    viewport: { width: 1280, height: 800 },
  });

/** A content document that is gone again after the test. */
export async function storeContent(dataType: string, fields: object) {
  const document = services.firestore.collection(dataType).doc();
  await document.set({ customKeys: ['kavora'], ...fields });
  onTestFinished(() => services.firestore.recursiveDelete(document));
  return document;
}
