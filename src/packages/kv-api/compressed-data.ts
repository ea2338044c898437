import { decompressSync } from 'fflate';
import { fetchOnce } from './early-requests';

/** Inflates zlib and gzip streams alike. */
export const inflateText = (bytes: Uint8Array): string => new TextDecoder().decode(decompressSync(bytes));

export const decodeBase64 = (text: string): Uint8Array => Uint8Array.from(atob(text), (char) => char.charCodeAt(0));

/** The compressed JSON behind an address, or nothing when it can't be had. */
export async function fetchCompressedJson(url: string, signal?: AbortSignal): Promise<unknown> {
  try {
    const response = await fetchOnce(url, signal);
    if (!response.ok) throw new Error(`Failed to fetch: ${response.statusText}`);
    const bytes = new Uint8Array(await response.arrayBuffer());
    console.debug('Compressed Data Size:', bytes.length);
    return JSON.parse(inflateText(bytes));
  } catch (error) {
    if (!signal?.aborted) console.error('Error decompressing JSON:', error);
    return undefined;
  }
}
