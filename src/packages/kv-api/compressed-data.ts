import { decompressSync } from 'fflate';

/** Inflates zlib and gzip streams alike. */
export const inflateText = (bytes: Uint8Array): string => new TextDecoder().decode(decompressSync(bytes));

export const decodeBase64 = (text: string): Uint8Array => Uint8Array.from(atob(text), (char) => char.charCodeAt(0));

/** The inflated text behind an address. */
export async function fetchCompressedText(url: string, signal?: AbortSignal): Promise<string> {
  const response = await fetch(url, { signal });
  if (!response.ok) throw new Error(`Failed to fetch: ${response.statusText}`);
  const bytes = new Uint8Array(await response.arrayBuffer());
  console.debug('Compressed Data Size:', bytes.length);
  return inflateText(bytes);
}

/** The compressed JSON behind an address, or nothing when it can't be had. */
export async function fetchCompressedJson<Data>(url: string): Promise<Data | undefined> {
  try {
    return JSON.parse(await fetchCompressedText(url));
  } catch (error) {
    console.error('Error decompressing JSON:', error);
    return undefined;
  }
}
