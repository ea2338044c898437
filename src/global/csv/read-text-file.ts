/**
 * The text of a file that somebody chose. Spreadsheets save UTF-8, UTF-16 ("Unicode text"), or as plain "CSV" the old
 * encoding of their system, which the file doesn't name.
 */
export async function readTextFile(file: Blob): Promise<string> {
  const bytes = new Uint8Array(await file.arrayBuffer());
  return new TextDecoder(encodingOf(bytes)).decode(bytes);
}

function encodingOf(bytes: Uint8Array): string {
  const mark = bytes[0] * 256 + bytes[1];
  if (mark === 0xfffe) return 'utf-16le';
  if (mark === 0xfeff) return 'utf-16be';
  try {
    new TextDecoder('utf-8', { fatal: true }).decode(bytes);
    return 'utf-8';
  } catch {
    return isFromOldMac(bytes) ? 'macintosh' : 'windows-1252';
  }
}

/** There ä, ö and ü lie where Windows has the rare Š, š and Ÿ, and Windows has all its letters above them. */
const isFromOldMac = (bytes: Uint8Array): boolean =>
  [0x8a, 0x9a, 0x9f].some((umlaut) => bytes.includes(umlaut)) && !bytes.some((byte) => byte >= 0xc0);
