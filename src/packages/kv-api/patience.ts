/** How long a load waits for a network, or the device's own database, that doesn't answer, in milliseconds. */
export const PATIENCE = {
  /** For which builds are current, until a start goes on with those that the device holds. */
  versionsWithContent: 1_500,
  versions: 30_000,
  /** For the next piece of a download: a slow one may take its time, a dead one is begun anew. */
  silence: 60_000,
  /** For all documents of the learning library. */
  documents: 120_000,
  /** For a newer build where something stands in for it, and for what a first screen can do without. */
  dispensable: 5_000,
  /** Until workouts, exercises and the like are asked for again that nobody could deliver. */
  missingContent: 10_000,
  /** The longest pause between two such loads. */
  betweenLoads: 3_600_000,
  device: 5_000,
  /** Once it has let a call wait in vain. */
  silentDevice: 500,
  /** For a page that is busy, with work that can come after it. */
  idle: 5_000,
  /** In its place where the browser can't tell, as in Safari. */
  pause: 1_000,
};

/** Milliseconds. Between two frames of a page that is being drawn there are fewer left. */
const WHOLE_PAUSE = 40;

/** Ends once the page has nothing else to do, or is too busy to ever have a pause. */
export async function whenIdle(): Promise<void> {
  if (!('requestIdleCallback' in globalThis)) return new Promise((resolve) => setTimeout(resolve, PATIENCE.pause));
  const end = performance.now() + PATIENCE.idle;
  const pause = () =>
    new Promise<IdleDeadline>((resolve) => requestIdleCallback(resolve, { timeout: end - performance.now() }));
  while ((await pause()).timeRemaining() < WHOLE_PAUSE && performance.now() < end);
}

/** The result of the work, or nothing when the time is up first. The work itself goes on. */
export async function within<Result>(milliseconds: number, work: Promise<Result>): Promise<Result | undefined> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const timeUp = new Promise<undefined>((resolve) => {
    timer = setTimeout(() => resolve(undefined), milliseconds);
  });
  return Promise.race([work, timeUp]).finally(() => clearTimeout(timer));
}
