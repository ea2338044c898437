import { registerPlugin } from '@capacitor/core';
import { deployment } from '../deployment/deployment';
import { FeedFmWeb } from './feed-fm-web';

/** The phones answer the same calls as the web side. */
type FeedFmPlugin = Pick<FeedFmWeb, keyof FeedFmWeb>;

const { feedFMtoken, feedFMsecret } = deployment.music;

/** The makers' music plugin. Its native sides know only the service, so without one the web side plays on phones too. */
export const FeedFm: FeedFmPlugin =
  feedFMtoken && feedFMsecret ? registerPlugin<FeedFmPlugin>('FeedFm', { web: new FeedFmWeb() }) : new FeedFmWeb();

export async function createMusicPlayer(): Promise<void> {
  await FeedFm.newPlayer({
    feedFMtoken,
    feedFMsecret,
    extraOptions: { crossFadeIn: true, secondsOfCrossfade: 3, normalizeVolume: true },
  });
}

/** An event or failure of the service as a text for the log. It may quote the token and the secret: they are taken out. */
export function forMusicLog(detail: unknown): string {
  const text = detail instanceof Error ? detail.message : (JSON.stringify(detail) ?? '');
  return [feedFMtoken, feedFMsecret].filter(Boolean).reduce((rest, secret) => rest.replaceAll(secret, '…'), text);
}
