/*
 * Reads single configuration values and refreshes the set they come from, through the native
 * plugin on a phone and through Firebase in a browser. Reading and refreshing both ask for the
 * native platform before they look at remoteConfig, so a phone uses the plugin for both. Reading
 * in a browser doesn't fetch: it returns what was activated last, or Firebase's defaults before
 * that. Without a Firebase instance, a string may come from the deployment's settings, and other
 * types read as unset.
 */
import { Capacitor } from '@capacitor/core';
import { Network } from '@capacitor/network';
import { deployment, isEmulatorPage } from '../deployment/deployment';
import { KavoraMobile } from '../native/kavora-mobile';
import { remoteConfig } from './firebase';
import { isInIframe } from './is-in-iframe';

interface RemoteConfigTypes {
  string: string;
  boolean: boolean;
  number: number;
}

/** What a key without a value reads as. */
const UNSET: RemoteConfigTypes = { string: '', boolean: false, number: 0 };

/** The local cloud has no such service: there the values come from the deployment's settings. */
function sampleValue(key: string): string | undefined {
  if (!isEmulatorPage()) return undefined;
  const links: Record<string, string> = deployment.emulators.remoteConfigLinks;
  const records: Record<string, object> = deployment.emulators.remoteConfigRecords;
  // A link is wrapped, so 'x' becomes {"url":"x"}, and it wins over a record of the same key. With
  // neither, JSON.stringify(undefined) gives undefined, and the caller falls back to UNSET.
  return JSON.stringify(links[key] ? { url: links[key] } : records[key]);
}

/** The activated value of a key: nothing in a framed page, null when the phone can't tell. */
export async function getRemoteConfigValue<Type extends keyof RemoteConfigTypes>(
  key: string,
  type: Type,
): Promise<RemoteConfigTypes[Type] | null | undefined> {
  if (isInIframe()) return undefined;
  if (!(type in UNSET)) return null;
  if (Capacitor.isNativePlatform()) {
    // The plugin's word for a number is 'double'. The cast below converts nothing.
    const value = await getNativeRemoteConfigValue({ remoteConfigKey: key, type: type === 'number' ? 'double' : type });
    return value as RemoteConfigTypes[Type] | null;
  }
  if (!remoteConfig) return ((type === 'string' && sampleValue(key)) || UNSET[type]) as RemoteConfigTypes[Type];

  const { getValue } = await import('firebase/remote-config');
  const value = getValue(await remoteConfig(), key);
  const read = { string: () => value.asString(), boolean: () => value.asBoolean(), number: () => value.asNumber() };
  return read[type as keyof RemoteConfigTypes]() as RemoteConfigTypes[Type];
}

/** Fetches the values and puts them into force. Never fails. */
export async function refreshRemoteConfig(): Promise<void> {
  try {
    const { connected } = await Network.getStatus();
    // Values that were activated earlier stay in force.
    if (!connected) return;
    if (Capacitor.isNativePlatform()) {
      await KavoraMobile.fetchAndActivateRemoteConfig();
    } else if (remoteConfig) {
      const { fetchAndActivate } = await import('firebase/remote-config');
      await fetchAndActivate(await remoteConfig());
    }
  } catch (error) {
    console.error('remote config error', error);
  }
}

/**
 * Null stands alike for a platform that isn't native, a plugin without the method and a call that
 * failed, which is only logged.
 */
export async function getNativeRemoteConfigValue(options: {
  remoteConfigKey: string;
  type: 'string' | 'boolean' | 'double';
}): Promise<string | boolean | number | null> {
  if (!Capacitor.isNativePlatform() || !KavoraMobile.getRemoteConfigValueForKey) return null;
  try {
    return (await KavoraMobile.getRemoteConfigValueForKey(options)).remoteConfigValue;
  } catch (error) {
    console.debug('error getRemoteConfigValueForKey', error);
    return null;
  }
}
