import { type FunctionalComponent, h } from '@stencil/core';
import { parseDayStart, toDayKey } from '../../../../global/clock/days';
import { formatDate } from '../../../../global/translations/dates';
import { pickFieldDate } from '../../../../global/ui/date-popover';
import { LinkRow, TextField } from '../form/form';

interface DateFieldProps {
  label: string;
  /** "yyyy-MM-dd". Without one the picker starts at today. */
  value?: string | null;
  /** Small print under the label. */
  note?: string;
  /** Writes the day; in the short form of the member's language unless given. */
  writeDay?: (day: Date) => string | undefined;
  /** Hears the picked day as "yyyy-MM-dd", and nothing when the picker was cancelled. Without it the day is only to be read. */
  onChange?: (day: string) => void;
}

const writeShortDay = (day: Date) => formatDate(day, 'P');

/** A form's row with a day of the local calendar, which a tap lets one pick. */
export const DateField: FunctionalComponent<DateFieldProps> = ({
  label,
  value,
  note,
  writeDay = writeShortDay,
  onChange,
}) => {
  const day = parseDayStart(value);
  const text = day && writeDay(day);
  if (!onChange) return <TextField label={label} value={text} />;
  const pick = async () => {
    const picked = parseDayStart(await pickFieldDate(value, 'date'));
    if (picked) onChange(toDayKey(picked));
  };
  return (
    <LinkRow label={label} note={note} icon="calendar-outline" onClick={pick}>
      <span slot="end">{text}</span>
    </LinkRow>
  );
};
