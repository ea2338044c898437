import { Capacitor } from '@capacitor/core';
import { translate } from '../translations/translate';
import { toDataUrl } from './embed';

/** Safari reads a download's address a while after the click. */
const DOWNLOAD_LIFETIME_MS = 60_000;

/** A double tap asks for the same file again. Pictures share a name, but not their size. */
const DOUBLE_TAP_MS = 1000;
let last = { name: '', size: 0, at: 0 };

export function download(file: Blob, name: string): void {
  const { size } = file;
  const isSame = name === last.name && size === last.size;
  const isRepeated = isSame && performance.now() - last.at < DOUBLE_TAP_MS;
  last = { name, size, at: performance.now() };
  if (isRepeated) return;
  const href = URL.createObjectURL(file);
  Object.assign(document.createElement('a'), { href, download: name }).click();
  setTimeout(() => URL.revokeObjectURL(href), DOWNLOAD_LIFETIME_MS);
}

/** Hands a report to the phone's share sheet, with `text` beside it. In a browser, or when that fails, it is downloaded. */
export async function downloadOrShare(file: Blob, name: string, text: string): Promise<void> {
  if (!Capacitor.isNativePlatform()) return download(file, name);
  try {
    const [{ Directory, Filesystem }, { Share }] = await Promise.all([
      import('@capacitor/filesystem'),
      import('@capacitor/share'),
    ]);
    // Names hold dates, whose slashes would make folders.
    const path = name.replace(/[/\\]/g, '_');
    const [, data] = (await toDataUrl(file)).split('base64,');
    const { uri } = await Filesystem.writeFile({ path, data, directory: Directory.Cache });
    await Share.share({ title: path, dialogTitle: path, text, files: [uri] });
  } catch (error) {
    console.error('file not shared', error);
    download(file, name);
  }
}

export const downloadOrSharePdf = (pdf: Blob, name: string): Promise<void> =>
  downloadOrShare(pdf, name.endsWith('.pdf') ? name : `${name}.pdf`, translate('HERE_IS_YOUR_SUMMARY'));

/** `name` has its extension already. */
export const downloadOrShareImage = async (url: string, name: string): Promise<void> =>
  downloadOrShare(await (await fetch(url)).blob(), name, translate('HERE_IS_YOUR_IMAGE'));
