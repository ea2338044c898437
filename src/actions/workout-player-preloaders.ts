import { Capacitor } from '@capacitor/core';
import { platform } from '../global/environment/environment';
import { KavoraMobile } from '../global/native/kavora-mobile';
import type { AssetPreloader, WorkoutPlayerOptions } from '../packages/workout-engine';
import { currentPlayer } from './workout-player-instance';

/** Loads a file through the phone, or into the page where the phone keeps no copy. */
const preloader =
  (load: (options: { paths: string[] }) => Promise<{ paths: string }>, toLocation: (path: string) => string) =>
  async (url: string): Promise<string | undefined> => {
    const { paths } = await load({ paths: [url] });
    const [path] = JSON.parse(paths) as (string | null)[];
    return path ? toLocation(path) : currentPlayer()?.preloadWebAsset(url);
  };

/** How the phone loads a workout's files ahead; the web has no need of it. */
export function createNativePreloaders(): WorkoutPlayerOptions['preload'] {
  if (platform === 'web') return undefined;
  return {
    audio: preloader(
      (options) => KavoraMobile.preloadAudio(options),
      (path) => path,
    ) as AssetPreloader,
    video: preloader((options) => KavoraMobile.preloadVideo(options), Capacitor.convertFileSrc) as AssetPreloader,
    image: preloader((options) => KavoraMobile.preloadImage(options), Capacitor.convertFileSrc) as AssetPreloader,
  };
}
