import { cloudStorage } from './firebase';

export interface StorageEntry {
  /** The path inside the assets bucket. */
  fullPath: string;
  name: string;
}

/** The files of a folder of the assets bucket, and the folders directly inside it. A framed page finds none. */
export async function listStorageFolder(path: string): Promise<{ items: StorageEntry[]; prefixes: StorageEntry[] }> {
  if (!cloudStorage) return { items: [], prefixes: [] };
  const [storage, { listAll, ref }] = await Promise.all([cloudStorage(), import('firebase/storage')]);
  return listAll(ref(storage, path));
}
