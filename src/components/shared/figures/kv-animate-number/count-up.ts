/** A new figure is reached in half a second. */
const DURATION_MS = 500;

const decimalsOf = (value: number) => String(value).split('.')[1]?.length ?? 0;

/** The figure to show on the way from one number to another, in the steps of the one that is counted to. */
export function countTowards(from: number, to: number, elapsedMs: number): number {
  const onTheWay = Number((from + (elapsedMs / DURATION_MS) * (to - from)).toFixed(decimalsOf(to)));
  const arrived = to >= from ? onTheWay >= to : onTheWay <= to;
  return arrived ? to : onTheWay;
}
