/*
 * Routes by the first path segment after the functions prefix and answers a thrown Refusal as
 * JSON, while other errors go on to the handler's caller.
 */
import { functionsPath } from '../addresses';
import type { Cloud } from '../cloud';
import { type Handler, json } from '../server/http';
import { type CloudFunction, REFUSALS, Refusal } from './cloud-function';

/** Hands each request to the function that its address names. */
export function functionsHandler(functions: Record<string, CloudFunction>, cloud: Cloud): Handler {
  return async (request) => {
    const [name] = request.path.slice(functionsPath.length + 1).split('/');
    try {
      if (!Object.hasOwn(functions, name)) throw new Refusal('not-found', `The local cloud has no function "${name}".`);
      // Without the await, a rejected promise would get past this catch.
      return await functions[name](request, cloud);
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      const { code, message } = error;
      // "not-found" becomes "NOT_FOUND" with status 404.
      return json({ error: { status: code.toUpperCase().replace('-', '_'), message } }, REFUSALS[code]);
    }
  };
}
