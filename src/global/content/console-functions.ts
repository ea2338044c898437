import { ContentCacheStore } from '../../packages/kv-api';

/** For support and developers: what to call as `fns.…` in the browser's console. */

/** The builds that the device holds, with their versions. */
export async function storedContentVersions(): Promise<Record<string, string | undefined>> {
  const keys = (await ContentCacheStore.keys()).filter((key) => key.endsWith(':version'));
  const versions = await Promise.all(keys.map((key) => ContentCacheStore.getItem<string>(key)));
  return Object.fromEntries(keys.map((key, position) => [key.replace(/:version$/, ''), versions[position]]));
}

/** Forgets all downloaded content; the next start downloads it again. */
export function clearStoredContent(): Promise<void> {
  return ContentCacheStore.clear();
}
