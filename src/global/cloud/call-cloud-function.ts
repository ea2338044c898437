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
