const twoDigits = (value: number): string => String(value).padStart(2, '0');

/** "yyyy-MM-dd HH:mm:ss" on the clock of the device. */
export function formatLogDateTime(date: Date): string {
  const day = [date.getFullYear(), twoDigits(date.getMonth() + 1), twoDigits(date.getDate())].join('-');
  const time = [date.getHours(), date.getMinutes(), date.getSeconds()].map(twoDigits).join(':');
  return `${day} ${time}`;
}

/**
 * The same in UTC. It never goes by way of a local date: where clocks are put forward, an hour of the year has no local
 * date to stand for it.
 */
export const formatUtcLogDateTime = (date: Date): string => date.toISOString().slice(0, 19).replace('T', ' ');
