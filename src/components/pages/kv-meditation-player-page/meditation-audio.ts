import { Capacitor } from '@capacitor/core';
import { kvApi } from '../../../global/content/content-client';
import { assetsBaseUrl } from '../../../global/deployment/deployment';
import { type BackgroundAudioEvents, KavoraMobile } from '../../../global/native/kavora-mobile';
import { MEDITATIONS_DATA_TYPE, preloadedAudioUrls } from '../../../global/native/preloaded-audio';
import { contentImageUrl } from '../../../global/workouts/images';
import type { ContentMeditation } from '../../../packages/kv-api';

const trackUrl = (slug: string) => `${assetsBaseUrl}/${MEDITATIONS_DATA_TYPE}/${kvApi.language}/${slug}.mp3`;

/** A track that can't be fetched ahead is played from its address. */
export async function preloadTrack(slug: string): Promise<void> {
  await KavoraMobile.preloadAudio({ paths: [trackUrl(slug)] }).catch((error) =>
    console.error('meditation not preloaded', error),
  );
}

/** Hands the track to the background player, with what a phone shows of it on its locked screen. */
export function loadTrack(
  { slug, name }: ContentMeditation,
  seriesName: string,
  audioCallbacks: BackgroundAudioEvents,
): Promise<void> {
  const uri = trackUrl(slug);
  const track = { uri, name, seriesName, imageUrl: contentImageUrl(slug) };
  if (!Capacitor.isNativePlatform()) {
    return KavoraMobile.loadAudioPlayer({ ...track, uri: preloadedAudioUrls.get(uri) ?? uri, ...audioCallbacks });
  }
  return KavoraMobile.loadAudioPlayer(track, (events) => {
    for (const [event, payload] of Object.entries(events)) {
      audioCallbacks[event as keyof BackgroundAudioEvents]?.(payload || undefined);
    }
  });
}

export function silenceTrack(): void {
  const silenced = Capacitor.isNativePlatform() ? KavoraMobile.stopAudio() : KavoraMobile.pauseBackgroundAudio();
  silenced.catch((error) => console.debug('no meditation to silence', error));
}

/** The phone reports an error; a browser reports an event, whose element holds the error. */
export function audioErrorMessage(reported: unknown): string {
  const error = reported instanceof Event ? (reported.target as HTMLMediaElement).error : reported;
  return String(error && typeof error === 'object' && 'message' in error ? error.message : (error ?? ''));
}
