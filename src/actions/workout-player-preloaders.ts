import { Capacitor } from '@capacitor/core';
import { platform } from '../global/environment/environment';
import { KavoraMobile } from '../global/native/kavora-mobile';
import type { AssetPreloader, WorkoutPlayerOptions } from '../packages/workout-engine';
import { currentPlayer } from './workout-player-instance';

/** Loads a file through the phone. Where the phone keeps no copy, the page says whether it has one. */
const preloader =
  (
    load: (options: { paths: string[] }) => Promise<{ paths: string }>,
    toLocation = (path: string) => path,
  ): AssetPreloader =>
  async (url) => {
    const { paths } = await load({ paths: [url] });
    const [path] = JSON.parse(paths) as (string | null)[];
    return path ? toLocation(path) : currentPlayer()?.preloadWebAsset(url);
  };

/** How the phone loads a workout's files ahead; the web has no need of it. */
export function createNativePreloaders(): WorkoutPlayerOptions['preload'] {
  if (platform === 'web') return undefined;
  return {
    audio: preloader((options) => KavoraMobile.preloadAudio(options)),
    video: preloader((options) => KavoraMobile.preloadVideo(options), Capacitor.convertFileSrc),
    image: preloader((options) => KavoraMobile.preloadImage(options), Capacitor.convertFileSrc),
  };
}
