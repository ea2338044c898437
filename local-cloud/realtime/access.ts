import type { Caller } from '../caller';
import { segmentsOf } from './database-tree';

/** Version numbers and asset listings: the content client reads them before anybody has signed in. */
const isPublished = (node: string) => node === 'assets' || /dataVersions$/i.test(node);

/** Members reach `<collection>/<their uid>`, staff everything; published nodes are for everybody to read. */
export function mayAccess(caller: Caller | null, path: string, isWrite: boolean): boolean {
  if (caller?.isStaff) return true;
  const [node = '', owner] = segmentsOf(path);
  return isPublished(node) ? !isWrite : caller !== null && owner === caller.uid;
}
