import type { Locator, Page } from 'playwright';
import { onTestFinished } from 'vitest';
import type { KvApi } from '../../src/packages/kv-api';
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

/**
 * Journeys publish to beta or prod, where the members of other journeys never look. The local page serves alpha to
 * every account, and goes back to it with each change of the member's document.
 */
export const moveTo = (page: Page, environment: 'beta' | 'prod') =>
  page.evaluate((wanted) => {
    const { kvApi } = window as unknown as { kvApi: KvApi };
    const change = kvApi.changeEnvironment.bind(kvApi);
    kvApi.changeEnvironment = () => change(wanted);
    return change(wanted);
  }, environment);

export async function dragRow(editor: Locator, from: number, to: number) {
  const { mouse } = editor.page();
  const handles = editor.locator('ion-reorder');
  await handles.nth(from).hover();
  await mouse.down();
  const { x, y } = (await handles.nth(to).boundingBox())!;
  await mouse.move(x, y, { steps: 5 });
  await mouse.up();
}
