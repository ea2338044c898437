import { isValid } from 'date-fns';
import { now, today } from '../clock/clock';
import { isDayKey, parseDayStart, toLocalIsoWithOffset } from '../clock/days';
import { presentPopover } from './popover';

/** A day without a time is one of the local calendar; what is no date becomes now. */
export function toPickerDate(date?: Date | string | number | null): Date {
  const isDay = typeof date === 'string' && isDayKey(date);
  const parsed = isDay ? parseDayStart(date) : new Date(date ?? now());
  return parsed && isValid(parsed) ? parsed : today();
}

const LOOK = { cssClass: 'kv-date', alignment: 'center', backdropDismiss: false } as const;

type Presentation = HTMLIonDatetimeElement['presentation'];

/** Resolves to the picked date as ISO text, or to nothing when it was left as it was. */
export const pickDate = (start: Date, presentation?: Presentation, onDismiss?: () => void) =>
  // The picker shows the hours as they are written, so they must be local ones.
  presentPopover<string>('kv-date', { dateString: toLocalIsoWithOffset(start), presentation }, { ...LOOK, onDismiss });

/** For a field. While it is empty the picker begins at now, and saving that as it stands picks it. */
export const pickFieldDate = (value: string | number | null | undefined, presentation: Presentation) =>
  value ? pickDate(toPickerDate(value), presentation) : presentPopover<string>('kv-date', { presentation }, LOOK);

/** Lets the member pick a date; without a pick the callback gets the date that the picker started with. */
export async function showDatePopover(
  date: Date | string | number | null | undefined,
  callback: (picked: Date) => void,
): Promise<void> {
  const start = toPickerDate(date);
  let wasAnswered = false;
  const picked = await pickDate(start, undefined, () => (wasAnswered = true));
  if (wasAnswered) callback(picked ? new Date(picked) : start);
}
