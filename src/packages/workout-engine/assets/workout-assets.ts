import type { WorkoutSettings } from '../records';
import type { WorkoutConfig } from '../workout-config';
import { type AssetCache, ImageAssets, UrlAssets, VideoAssets } from './asset-cache';
import { LoadQueue } from './load-queue';
import { VoiceAudioAssets } from './voice-audio-assets';

type MediaType = 'audio' | 'video' | 'image' | 'url';

const MEDIA_TYPES: Record<string, MediaType> = { mp3: 'audio', mp4: 'video', jpg: 'image', png: 'image' };

/** The media files of one workout. */
export class WorkoutAssets {
  audio: VoiceAudioAssets;
  video: VideoAssets;
  image: ImageAssets;
  url: UrlAssets;
  /** Every file waits here for its turn. */
  queue = new LoadQueue();

  constructor(
    public config: WorkoutConfig,
    public workoutSettings: WorkoutSettings,
  ) {
    this.audio = new VoiceAudioAssets(config, () => this.workoutSettings);
    this.video = new VideoAssets(config.assetsBaseUrl, config.videoType);
    this.image = new ImageAssets(config.assetsBaseUrl);
    this.url = new UrlAssets(config.assetsBaseUrl);
    for (const cache of this.caches) cache.queue = this.queue;
  }

  /** Grows whenever some file can be played from another place than before. */
  get version() {
    return this.caches.reduce((sum, cache) => sum + cache.version, 0);
  }

  getMediaType(url: string): MediaType {
    return MEDIA_TYPES[url.slice(url.lastIndexOf('.') + 1)] ?? 'url';
  }

  preloadAsset(url: string) {
    const type = this.getMediaType(url);
    return this[type].preload(url, type === 'url' ? undefined : this.config.preload?.[type]);
  }

  /** The files that every workout needs. Missing ones play from the network, so a failure is no reason to stop. */
  async preloadDefaults() {
    try {
      await Promise.all(this.defaultUrls.map((url) => this.preloadAsset(url)));
    } catch (error) {
      console.error(error, "couldn't load default assets");
    }
  }

  get defaultUrls() {
    return this.caches.flatMap((cache) => cache.defaultAssets.map((file) => cache.url(file)));
  }

  clearStoredURLS() {
    for (const cache of this.caches) {
      cache.clearStoredURLs();
    }
  }

  /** Gives the memory of the downloaded files back. The voice has to stay while it congratulates. */
  releaseObjectURLs({ keepVoice = false } = {}) {
    this.queue.renew();
    for (const cache of this.caches) {
      if (cache !== this.audio || !keepVoice) {
        cache.releaseObjectURLs();
      }
    }
  }

  private get caches(): AssetCache[] {
    return [this.audio, this.video, this.image, this.url];
  }
}
