import { AppLauncher } from '@capacitor/app-launcher';
import { Capacitor } from '@capacitor/core';
import { openInAppBrowser } from '../../../global/environment/environment';
import type { MusicPlaylist } from '../../../global/music/music-records';

/** Opens a playlist in its service's app, or on the service's site where the app is missing. */
export async function launchPlaylist(playlist: MusicPlaylist): Promise<void> {
  const isOpen = await openInApp(playlist).catch(() => false);
  if (!isOpen) await openInAppBrowser(playlist.launchDefault);
}

async function openInApp({ launchiOS, launchAndroid }: MusicPlaylist): Promise<boolean> {
  const platform = Capacitor.getPlatform();
  if (platform === 'web') return false;
  if (platform === 'ios' && !(await AppLauncher.canOpenUrl({ url: launchiOS })).value) return false;
  // Android tells of a missing app by failing, or by this answer.
  const { completed } = await AppLauncher.openUrl({ url: platform === 'ios' ? launchiOS : launchAndroid });
  return completed;
}
