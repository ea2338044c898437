import { type FunctionalComponent, h } from '@stencil/core';
import { formatDate } from '../../../../global/translations/dates';
import { pickDate, toPickerDate } from '../../../../global/ui/date-popover';
import { parseDayStart, toDayKey } from '../../../../global/utils/days';
import { LinkRow } from '../form/form';

export interface DateFieldProps {
  label: string;
  /** "yyyy-MM-dd". Without one the picker starts at today. */
  value?: string | null;
  /** Hears the picked day as "yyyy-MM-dd", and nothing when the picker was cancelled. */
  onChange: (day: string) => void;
}

/** A form's row with a day of the local calendar, which a tap lets one pick. */
export const DateField: FunctionalComponent<DateFieldProps> = ({ label, value, onChange }) => {
  const pick = async () => {
    const day = parseDayStart(await pickDate(toPickerDate(value), 'date'));
    if (day) onChange(toDayKey(day));
  };
  return (
    <LinkRow label={label} icon="calendar-outline" onClick={pick}>
      <span slot="end">{formatDate(parseDayStart(value), 'P')}</span>
    </LinkRow>
  );
};
