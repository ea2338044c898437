/** Drawing units: the ring stands in a square of 60. */
export const RADIUS = 30;
export const CIRCUMFERENCE = 2 * Math.PI * RADIUS;

/** How full the ring is, from 0 to 1. */
export function filledShare(value: number | undefined, maxValue: number | undefined): number {
  return value && maxValue ? Math.min(value / maxValue, 1) : 0;
}

/** How much of the ring stays open: nothing when full, all of it when empty. */
export function dashOffset(value: number | undefined, maxValue: number | undefined): number {
  return (1 - filledShare(value, maxValue)) * CIRCUMFERENCE;
}

const twoDigits = (count: number) => String(count).padStart(2, '0');

/** Seconds as somebody reads them off a clock: 45, 2:05 or 1:02:05. */
export function secondsAsClock(value: number): string {
  const hours = Math.floor(value / 3600);
  const minutes = Math.floor((value % 3600) / 60);
  const seconds = Math.floor(value % 60);
  if (hours) return `${hours}:${twoDigits(minutes)}:${twoDigits(seconds)}`;
  return minutes ? `${minutes}:${twoDigits(seconds)}` : String(seconds);
}

/** Long texts are set smaller; a short one makes room for the label below it. */
export function textSize(text: string, hasLabel: boolean): { fontSize: number; y: string } {
  const fontSize = [32, 32, 32, 26, 22, 17][text.length] ?? 14;
  if (text.length > 3) return { fontSize, y: '54%' };
  return { fontSize, y: hasLabel ? '49%' : '57%' };
}

/** Five letters fit between the sides of the ring at full size; a longer word is set smaller. */
export function labelSize(label: string): number {
  return Math.min(10, 54 / label.length);
}

/** The value on the dial at a point, measured from the drawing's top left corner: clockwise from the top. */
export function dialValue(x: number, y: number, width: number, maxValue: number): number {
  const centre = width / 2;
  const degrees = (Math.atan2(y - centre, x - centre) * 180) / Math.PI + 90;
  return Math.ceil(((degrees < 0 ? degrees + 360 : degrees) / 360) * maxValue);
}
