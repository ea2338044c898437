import { getDocs, type Query } from 'firebase/firestore';
import { UnknownOffline } from './listen-to';

/** Reads a query's documents once. Offline, finding none in the cache says nothing about them, so it rejects. */
export async function readQuery<Item>(query: Query): Promise<Item[]> {
  const { docs, metadata } = await getDocs(query);
  if (metadata.fromCache && !docs.length) throw new UnknownOffline('not on this device');
  return docs.map((found) => found.data() as Item);
}
