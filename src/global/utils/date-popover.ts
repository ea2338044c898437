import { popoverController } from '@ionic/core';
import { isValid } from 'date-fns';
import { now, today } from '../clock/clock';
import { parseDayStart, toLocalIsoWithOffset } from './days';

const DAY_KEY = /^\d{4}-\d{2}-\d{2}$/;

/** A day without a time is one of the local calendar; what is no date becomes now. */
function toDate(date?: Date | string | number | null): Date {
  const isDay = typeof date === 'string' && DAY_KEY.test(date);
  const parsed = isDay ? parseDayStart(date) : new Date(date ?? now());
  return parsed && isValid(parsed) ? parsed : today();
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
