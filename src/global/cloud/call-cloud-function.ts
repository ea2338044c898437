import { cloudFunctions } from './firebase';

/** As long as the backend lets any function run. By itself the library gives up after 70 seconds. */
const LONG_WORK_MS = 540_000;

/**
 * Calls a function of the backend and answers its data: nothing in a framed page. A refusal rejects. What grows with a
 * file, a script or all content `isLong`, or it would pass for failed while the backend still works on it.
 */
export async function callCloudFunction<Answer = unknown>(
  name: string,
  request?: unknown,
  { isLong = false } = {},
): Promise<Answer | undefined> {
  if (!cloudFunctions) return undefined;
  const [functions, { httpsCallable }] = await Promise.all([cloudFunctions(), import('firebase/functions')]);
  const { data } = await httpsCallable<unknown, Answer>(
    functions,
    name,
    isLong ? { timeout: LONG_WORK_MS } : undefined,
  )(request);
  return data;
}

/** The function may have done its work, and only the answer is missing. */
const UNANSWERED = ['functions/internal', 'functions/unavailable', 'functions/deadline-exceeded'];

/**
 * For a function that answers the same member the same again, as those do that redeem something. An answer that got lost
 * is asked for once more, before anybody reads that it has failed.
 */
export function callUntilAnswered<Answer = unknown>(name: string, request?: unknown): Promise<Answer | undefined> {
  return callCloudFunction<Answer>(name, request).catch((error) => {
    if (!UNANSWERED.includes(error?.code)) throw error;
    return callCloudFunction<Answer>(name, request);
  });
}
