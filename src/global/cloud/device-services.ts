import { Capacitor } from '@capacitor/core';
import { Network } from '@capacitor/network';
import { KavoraMobile } from '../native/kavora-mobile';

/** The address of the device's own copy of a file where there is one. On the web the address itself. */
export async function resolveLocalMediaUrl(url: string): Promise<string | undefined> {
  if (!url || !Capacitor.isNativePlatform()) return url;
  try {
    const { localPath, remoteUrl } = await KavoraMobile.findLocalFileFromUrl({ url });
    return localPath ? Capacitor.convertFileSrc(localPath) : remoteUrl;
  } catch (error) {
    console.error('local file error: ', error);
    return undefined;
  }
}

export async function isOnWifi(): Promise<boolean> {
  try {
    const { connected, connectionType } = await Network.getStatus();
    return connected && connectionType === 'wifi';
  } catch (error) {
    console.debug('network status error', error);
    return false;
  }
}

/** Where this build is sold. */
export function getStoreName(): string {
  return { ios: 'iTunes', android: 'Google Play' }[Capacitor.getPlatform()] ?? 'Kavora';
}

export function getHealthIntegrationName(): string | undefined {
  return { ios: 'apple-health', android: 'google-fit' }[Capacitor.getPlatform()];
}

/** What the providers of the authentication service are called here. */
const PROVIDER_NAMES: Record<string, string> = {
  password: 'email',
  email: 'email',
  google: 'google',
  'google.com': 'google',
  facebook: 'facebook',
  'facebook.com': 'facebook',
  apple: 'apple',
  'apple.com': 'apple',
};

/** How the member signs in. Partners that sign members in with tokens of our own show in the uid alone. */
export function getSignInProvider({ uid, providerData }: SignedInAccount): string {
  if (uid?.includes('clever:')) return 'clever';
  if (uid?.includes('virgin-pulse:')) return 'virgin-pulse';
  const providerId = providerData[0]?.providerId;
  if (providerId) return PROVIDER_NAMES[providerId] ?? providerId;
  return uid?.includes('solera:') ? 'solera' : 'kavora';
}

interface SignedInAccount {
  uid: string | null;
  providerData: { providerId: string }[];
}
