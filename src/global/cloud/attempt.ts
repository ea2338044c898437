/** Long enough for a service that answers at all. */
const PATIENCE_MS = 4000;

/**
 * Runs one step of a sequence that must reach its end: a step that fails is logged and yields nothing, and so does one
 * that takes too long, which then ends by itself.
 */
export async function attempt<Result>(
  step: string,
  run: () => Result | Promise<Result>,
): Promise<Awaited<Result> | undefined> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const patience = new Promise<undefined>((resolve) => {
    timer = setTimeout(() => {
      console.warn(`${step}: no answer yet`);
      resolve(undefined);
    }, PATIENCE_MS);
  });
  try {
    return await Promise.race([run(), patience]);
  } catch (error) {
    console.error(`${step}:`, error);
    return undefined;
  } finally {
    clearTimeout(timer);
  }
}
