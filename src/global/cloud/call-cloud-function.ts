import { cloudFunctions } from './firebase';

/** Calls a function of the backend and answers its data: nothing in a framed page. A refusal rejects. */
export async function callCloudFunction<Answer = unknown>(
  name: string,
  request?: unknown,
): Promise<Answer | undefined> {
  if (!cloudFunctions) return undefined;
  const [functions, { httpsCallable }] = await Promise.all([cloudFunctions(), import('firebase/functions')]);
  const { data } = await httpsCallable<unknown, Answer>(functions, name)(request);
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
