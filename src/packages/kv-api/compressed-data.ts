import { fetchOnce } from './early-requests';
import { PATIENCE, within } from './patience';

const GZIP = 0x1f;

/** Inflates zlib and gzip streams alike, beside the page's own work where the browser can. */
export async function inflateText(bytes: Uint8Array<ArrayBuffer>): Promise<string> {
  if (!('DecompressionStream' in globalThis)) {
    const { decompressSync } = await import('fflate');
    return new TextDecoder().decode(decompressSync(bytes));
  }
  const inflating = new DecompressionStream(bytes[0] === GZIP ? 'gzip' : 'deflate');
  return new Response(new Blob([bytes]).stream().pipeThrough(inflating)).text();
}

export const decodeBase64 = (text: string): Uint8Array<ArrayBuffer> =>
  Uint8Array.from(atob(text), (char) => char.charCodeAt(0));

/** Data with the JSON from which it was read. */
export interface Json {
  data: unknown;
  text: string;
}

/** The compressed JSON behind an address, or nothing when it can't be had. */
export async function fetchCompressedJson(url: string, signal?: AbortSignal): Promise<Json | undefined> {
  try {
    const response = await within(PATIENCE.silence, fetchOnce(url, signal));
    if (!response?.ok) throw new Error(`Failed to fetch: ${response?.statusText ?? 'no answer'}`);
    const bytes = await readBody(response);
    console.debug('Compressed Data Size:', bytes.length);
    const text = await inflateText(bytes);
    return { data: JSON.parse(text), text };
  } catch (error) {
    if (!signal?.aborted) console.error('Error decompressing JSON:', error);
    return undefined;
  }
}

/** A slow download may take its time. One from which nothing comes any more would be waited for for ever. */
async function readBody(response: Response): Promise<Uint8Array<ArrayBuffer>> {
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
