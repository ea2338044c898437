import { format } from 'date-fns';

/** "yyyy-MM-dd HH:mm:ss" on the clock of the device. */
export const formatLogDateTime = (date: Date): string => format(date, 'yyyy-MM-dd HH:mm:ss');

/**
 * The same in UTC. It never goes by way of a local date: where clocks are put forward, an hour of the year has no local
 * date to stand for it.
 */
export const formatUtcLogDateTime = (date: Date): string => date.toISOString().slice(0, 19).replace('T', ' ');
