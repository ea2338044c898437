import type { KvApi } from '../../packages/kv-api';

/** The application's content client. The start creates it before the first screen; until then there is none. */
export let kvApi: KvApi;

export function setKvApi(client: KvApi) {
  kvApi = client;
}
