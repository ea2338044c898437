import { Capacitor } from '@capacitor/core';
import { Directory, Filesystem } from '@capacitor/filesystem';
import { Share } from '@capacitor/share';
import { toDataUrl } from './embed';
import { svgToPng } from './svg-to-png';

const FILE_NAME = 'share-kavora.png';

/** Safari reads a download's address a while after the click. */
const DOWNLOAD_LIFETIME_MS = 60_000;

/** Hands a drawing to the phone's share sheet as a picture, or saves it where there is none. */
export async function convertAndShareSVG(svg: SVGSVGElement): Promise<void> {
  const png = await svgToPng(svg);
  // A browser has a file system for the plugin too, but no other application can read it.
  if (!Capacitor.isNativePlatform()) return download(png);
  try {
    const [, data] = (await toDataUrl(png)).split('base64,');
    const { uri } = await Filesystem.writeFile({ path: FILE_NAME, data, directory: Directory.Cache });
    await Share.share({ url: uri, title: 'Share Kavora' });
  } catch (error) {
    console.error('picture not shared', error);
    download(png);
  }
}

function download(png: Blob) {
  const href = URL.createObjectURL(png);
  Object.assign(document.createElement('a'), { href, download: FILE_NAME }).click();
  setTimeout(() => URL.revokeObjectURL(href), DOWNLOAD_LIFETIME_MS);
}
