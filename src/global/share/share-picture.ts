import { Capacitor } from '@capacitor/core';
import { Directory, Filesystem } from '@capacitor/filesystem';
import { Share } from '@capacitor/share';
import { translate } from '../translations/translate';
import { download } from './download-or-share';
import { toDataUrl } from './embed';
import { svgToPng } from './svg-to-png';

const FILE_NAME = 'share-kavora.png';

/** Hands a drawing to the phone's share sheet as a picture, or saves it where there is none. */
export async function convertAndShareSVG(svg: SVGSVGElement): Promise<void> {
  const png = await svgToPng(svg);
  // A browser has a file system for the plugin too, but no other application can read it.
  if (!Capacitor.isNativePlatform()) return download(png, FILE_NAME);
  try {
    const [, data] = (await toDataUrl(png)).split('base64,');
    const { uri } = await Filesystem.writeFile({ path: FILE_NAME, data, directory: Directory.Cache });
    await Share.share({ url: uri, title: translate('SHARE_KAVORA') });
  } catch (error) {
    console.error('picture not shared', error);
    download(png, FILE_NAME);
  }
}
