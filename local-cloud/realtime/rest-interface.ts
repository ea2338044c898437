/*
 * Turns web requests into reads and writes of the shared tree. The address without its ending is
 * the path, the caller follows from the token in the query, and access is decided before a body is
 * read or the tree is touched. What a GET reads passes through select, which can narrow an object
 * to some of its children.
 */
import type { Auth } from 'firebase-admin/auth';
import { PushIdGenerator } from '../../src/packages/kv-api/push-ids';
import { filterObjectByParams } from '../../src/packages/kv-api/query-filter';
import { identifyCaller } from '../caller';
import { type Handler, json } from '../server/http';
import { mayAccess } from './access';
import type { DatabaseTree } from './database-tree';

/** The realtime database over the web: `/path.json`, with the ID token as `auth`. */
export function realtimeRestInterface(tree: DatabaseTree, auth: Auth): Handler {
  const ids = new PushIdGenerator();

  return async ({ method, path: address, query, readBody }) => {
    if (!address.endsWith('.json')) return json({ error: 'The path must end with .json.' }, 404);
    const path = address.slice(0, -'.json'.length);
    const isWrite = method !== 'GET';
    const caller = await identifyCaller(auth, query.get('auth'));
    if (!mayAccess(caller, path, isWrite)) return json({ error: 'Permission denied' }, 401);
    if (!isWrite) return json(select(tree.read(path), query));

    // A body that isn't JSON throws here, before the tree changes.
    const value: unknown = method === 'DELETE' ? null : JSON.parse((await readBody()).toString('utf8'));
    switch (method) {
      case 'PUT':
        tree.write(path, value);
        return json(value);
      case 'PATCH':
        tree.merge(path, value);
        return json(value);
      case 'POST': {
        // The client learns the new child's name only from the answer.
        const name = ids.generate();
        tree.write(`${path}/${name}`, value);
        return json({ name });
      }
      case 'DELETE':
        tree.write(path, null);
        return json(null);
      default:
        return json({ error: 'No such method.' }, 405);
    }
  };
}

/** The children that the query asks for, if it asks for any in particular. */
function select(value: unknown, query: URLSearchParams): unknown {
  if (!query.has('orderBy') || typeof value !== 'object' || value === null) return value;
  // The token is no condition. The query's values arrive decoded, so they are encoded again below,
  // or an "&" inside one would split it in two.
  const conditions = [...query].filter(([name]) => name !== 'auth');
  return filterObjectByParams(
    value as Record<string, unknown>,
    conditions.map(([name, condition]) => `${name}=${encodeURIComponent(condition)}`).join('&'),
  );
}
