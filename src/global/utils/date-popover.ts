import { popoverController } from '@ionic/core';
import { today } from '../clock/clock';
import { toLocalIsoWithOffset } from './days';

function toDate(date?: Date | string | number | null): Date {
  const parsed = date === undefined || date === null ? today() : new Date(date);
  return Number.isNaN(parsed.getTime()) ? today() : parsed;
}

/** Lets the member pick a date; without a pick the callback gets the date that the picker started with. */
export async function showDatePopover(
  date: Date | string | number | null | undefined,
  callback: (picked: Date) => void,
): Promise<void> {
  const start = toDate(date);
  const popover = await popoverController.create({
    component: 'kv-date',
    cssClass: 'kv-date',
    alignment: 'center',
    backdropDismiss: false,
    // The picker shows the hours as they are written, so they must be local ones.
    componentProps: { dateString: toLocalIsoWithOffset(start) },
  });
  await popover.present();
  const { data } = await popover.onDidDismiss<string>();
  callback(data ? new Date(data) : start);
}
