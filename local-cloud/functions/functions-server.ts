import { functionsPath } from '../addresses';
import { identifyCaller } from '../caller';
import type { Cloud } from '../cloud';
import { type CloudRequest, type CloudResponse, type Handler, json } from '../server/http';
import { buildData } from './build-data';
import { fetchCustomTokenCallable } from './fetch-custom-token';
import { type CallableFunction, type HttpFunction, REFUSALS, Refusal } from './function-types';
import { getCustomWorkout } from './get-custom-workout';
import { mergeUidToAuthUser } from './merge-uid-to-auth-user';
import { personifyEnhanceUser } from './personify-enhance-user';
import { saveWorkoutLogBackup } from './save-workout-log-backup';
import { serveData } from './serve-data';
import { verifyUser } from './verify-user';

const CALLABLES: Record<string, CallableFunction> = {
  buildData,
  fetchCustomTokenCallable,
  mergeUidToAuthUser,
  personifyEnhanceUser,
  saveWorkoutLogBackup,
  verifyUser,
};

const HTTP_FUNCTIONS: Record<string, HttpFunction> = { getCustomWorkout, serveData };

export function functionsHandler(cloud: Cloud): Handler {
  return async (request) => {
    const name = request.path.slice(functionsPath.length + 1);
    if (Object.hasOwn(HTTP_FUNCTIONS, name)) return HTTP_FUNCTIONS[name](request, cloud);
    if (Object.hasOwn(CALLABLES, name)) return answerCall(CALLABLES[name], request, cloud);
    return refuse(new Refusal('not-found', `The local cloud has no function "${name}".`));
  };
}

async function answerCall(run: CallableFunction, request: CloudRequest, cloud: Cloud): Promise<CloudResponse> {
  const idToken = request.headers.authorization?.replace(/^Bearer /i, '');
  const caller = await identifyCaller(cloud.auth, idToken);
  if (!caller) return refuse(new Refusal('unauthenticated', 'Sign in first.'));
  try {
    const { data } = JSON.parse((await request.readBody()).toString('utf8'));
    return json({ result: (await run(data ?? {}, caller, cloud)) ?? null });
  } catch (error) {
    if (error instanceof Refusal) return refuse(error);
    throw error;
  }
}

function refuse({ code, message }: Refusal): CloudResponse {
  return json({ error: { status: code.toUpperCase().replace('-', '_'), message } }, REFUSALS[code]);
}
