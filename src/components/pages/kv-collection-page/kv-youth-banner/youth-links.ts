import { getRemoteConfigValue } from '../../../../global/cloud/remote-config';

/** The address in a setting of the form {"url": …}, when it is one of the web. */
export function parseLinkSetting(setting?: string | null): string | undefined {
  try {
    const { protocol, href } = new URL(JSON.parse(setting ?? '').url);
    return ['http:', 'https:'].includes(protocol) ? href : undefined;
  } catch {
    return undefined;
  }
}

export const getYouthLink = async (key: 'kyiCollectionDescUrl' | 'kyiCollectionVideoUrl') =>
  parseLinkSetting(await getRemoteConfigValue(key, 'string').catch(() => undefined));
