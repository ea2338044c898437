import { set } from 'idb-keyval';

// A browser without room accepts what is put into its database and drops it a moment later. The sign-in would end by
// itself, and the copy of the cloud's documents would let none in or out, though the network is there.

const KEY = 'kv:device-full';

/** As the last start found it. Kept in the page's own storage, which has room of its own and answers at once. */
const wasFull = remembered();

function remembered(): boolean {
  try {
    return localStorage.getItem(KEY) !== null;
  } catch {
    return false;
  }
}

/** Whether this page goes without the browser's database. */
export const isDeviceFull = (): boolean => wasFull;

/** Looks whether there is room. When there is none any more, the page starts anew, before anybody has done much on it. */
export async function lookForRoom(): Promise<void> {
  try {
    await set('room', Date.now());
    localStorage.removeItem(KEY);
  } catch (error) {
    if ((error as DOMException | null)?.name !== 'QuotaExceededError' || wasFull) return;
    localStorage.setItem(KEY, 'true');
    location.reload();
  }
}
