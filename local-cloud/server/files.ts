import { readFile, stat } from 'node:fs/promises';
import { join, resolve, sep } from 'node:path';

/** Reads a file below the folder. Null when there is none, or when the path leads out of the folder. */
export async function readFileInside(folder: string, path: string): Promise<Buffer | null> {
  const root = resolve(folder);
  const file = join(root, path);
  if (!file.startsWith(root + sep)) return null;
  const info = await stat(file).catch(() => null);
  return info?.isFile() ? readFile(file) : null;
}
