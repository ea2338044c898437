import { decompressSync } from 'fflate';
import { fetchOnce } from './early-requests';
import { PATIENCE, within } from './patience';

/** Inflates zlib and gzip streams alike. */
export const inflateText = (bytes: Uint8Array): string => new TextDecoder().decode(decompressSync(bytes));

export const decodeBase64 = (text: string): Uint8Array => Uint8Array.from(atob(text), (char) => char.charCodeAt(0));

/** The compressed JSON behind an address, or nothing when it can't be had. */
export async function fetchCompressedJson(url: string, signal?: AbortSignal): Promise<unknown> {
  try {
    const response = await within(PATIENCE.silence, fetchOnce(url, signal));
    if (!response?.ok) throw new Error(`Failed to fetch: ${response?.statusText ?? 'no answer'}`);
    const bytes = await readBody(response);
    console.debug('Compressed Data Size:', bytes.length);
    return JSON.parse(inflateText(bytes));
  } catch (error) {
    if (!signal?.aborted) console.error('Error decompressing JSON:', error);
    return undefined;
  }
}

/** A slow download may take its time. One from which nothing comes any more would be waited for for ever. */
async function readBody(response: Response): Promise<Uint8Array> {
  const reader = response.body!.getReader();
  const pieces: Uint8Array<ArrayBuffer>[] = [];
  for (;;) {
    const piece = await within(PATIENCE.silence, reader.read());
    if (piece?.done) return new Uint8Array(await new Blob(pieces).arrayBuffer());
    if (!piece) {
      void reader.cancel();
      throw new Error('the download stands still');
    }
    pieces.push(piece.value);
  }
}
