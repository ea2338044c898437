/** The last version that browsers may hold, and a digest of what it was made from. */
export interface KnownVersion {
  version: number;
  /** Null when staff published it: their documents are gone after a restart, so the next start makes another build. */
  digest: string | null;
}

/**
 * The version of content at a start. It stays while the content is the same, so a browser downloads nothing again, and
 * it never falls, or a browser would keep a build that no longer exists. Without a memory it follows from the files'
 * time in whole seconds, which lies above the versions of an older clone.
 */
export function versionAtStart(known: KnownVersion | undefined, digest: string, fileTimeMs: number): number {
  const fromFiles = Math.floor(fileTimeMs / 1000);
  if (!known) return fromFiles;
  return known.digest === digest ? known.version : Math.max(fromFiles, known.version + 1);
}
