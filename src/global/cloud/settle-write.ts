/** Long enough for a slow connection, short enough for somebody who waits. */
const PATIENCE_MS = 4000;

/**
 * Waits for the cloud to confirm a write. Offline no answer ever comes, so after a while the write is left to the local
 * cache, which sends it later, and the screen goes on. A refused write rejects.
 */
export function settleWrite(write: Promise<unknown>): Promise<'written' | 'pending'> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => resolve('pending'), PATIENCE_MS);
    write.then(() => resolve('written'), reject).finally(() => clearTimeout(timer));
  });
}
