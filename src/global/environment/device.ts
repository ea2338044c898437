import { Capacitor } from '@capacitor/core';
import { Device } from '@capacitor/device';

/** The health platform that the phone offers today. */
export function healthPlatformName(): 'apple-health' | 'health-connect' | null {
  switch (Capacitor.getPlatform()) {
    case 'ios':
      return 'apple-health';
    case 'android':
      return 'health-connect';
    default:
      return null;
  }
}

/** The model and the version of its operating system. */
export async function getDeviceModel(): Promise<string> {
  const { model, osVersion } = await Device.getInfo();
  return `${model}-${osVersion}`;
}
