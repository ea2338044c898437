import type { Caller } from '../caller';
import { segmentsOf } from './database-tree';

/** Version numbers and asset listings: the content client reads them before anybody has signed in. */
const isPublished = ([first]: string[]) => first === 'assets' || /dataVersions$/i.test(first ?? '');

/** Members reach what lies under their own uid, staff everything; published nodes are for everybody to read. */
export function mayAccess(caller: Caller | null, path: string, isWrite: boolean): boolean {
  const segments = segmentsOf(path);
  if (isPublished(segments) && !isWrite) return true;
  if (!caller) return false;
  // The uid stands first, or below the name of a collection.
  return caller.isStaff || segments.slice(0, 2).includes(caller.uid);
}
