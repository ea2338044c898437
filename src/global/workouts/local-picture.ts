import { Capacitor } from '@capacitor/core';
import { resolveLocalMediaUrl } from '../cloud/device-services';
import { CUSTOM_WORKOUT_IMAGE } from './images';

/** The picture of a card, row or page, from the phone's own copy where there is one. The newest wish wins. */
export class LocalPicture {
  private wanted?: string;

  /** `show` hears of the address to show, and of none while the phone is looking. */
  constructor(private readonly show: (address?: string) => void) {}

  async resolve(address?: string) {
    if (address === this.wanted) return;
    this.wanted = address;
    // Without a wait where there is nothing to look up: a list of cards then draws once, not twice.
    if (!address || address === CUSTOM_WORKOUT_IMAGE || !Capacitor.isNativePlatform()) return this.show(address);
    this.show(undefined);
    const local = await resolveLocalMediaUrl(address);
    if (address === this.wanted) this.show(local);
  }
}

/** For the error event of a picture. The stand-in missing too must not start the next error. */
export function showStandInPicture({ target }: Event) {
  const image = target as HTMLImageElement;
  if (!image.src.endsWith(CUSTOM_WORKOUT_IMAGE)) image.src = CUSTOM_WORKOUT_IMAGE;
}
