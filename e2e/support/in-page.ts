import type { Page } from 'playwright';
import type { TestMember } from './members';

/** Opens an address without loading the page anew, as a link from outside would, whatever lies over the page. */
export const leadTo = (page: Page, path: string) =>
  page.locator('ion-router').evaluate((router: HTMLIonRouterElement, to) => router.push(to), path);

/** The member's document has come, with access, settings and organisation. Ask once the first page stands. */
export const memberArrived = (page: Page) =>
  page.waitForFunction(() => localStorage.getItem('CapacitorStorage.kv:state')?.includes('"userLoaded":true'));

/**
 * Screens go on before the cloud has a write, and loading the page anew would lose it. Writes arrive in their order, so
 * what is missing after this one was never sent.
 */
export const writesArrived = (page: Page, { uid }: Pick<TestMember, 'uid'>) =>
  page.evaluate(`createDoc('users/${uid}/collections/last-write', {})`);
