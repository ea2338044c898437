const latest = new Map<string, Promise<unknown>>();

/** Begins the work when all earlier work on the same subject has ended: side by side, what read first could write last. */
export function inTurn<Result>(subject: string, work: () => Promise<Result>): Promise<Result> {
  const turn = Promise.resolve(latest.get(subject)).then(work, work);
  latest.set(subject, turn);
  const end = () => latest.get(subject) === turn && latest.delete(subject);
  turn.then(end, end);
  return turn;
}
