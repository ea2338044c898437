import { CONTENT_DATA_TYPES, type ContentDataType, type KvApi } from '../../../packages/kv-api';
import { setKvApi } from '../../content/content-client';

/** An entry for every type, so that what a client doesn't find doesn't exist. */
export const allTypes = Object.fromEntries(CONTENT_DATA_TYPES.map((dataType) => [dataType, { get: () => [] }]));

/** Makes the application's content client one that holds these lists and has loaded no others. */
export function serveContent(lists: Partial<Record<ContentDataType, object[]>>, language = 'en'): KvApi {
  const entries = Object.entries(lists).map(([dataType, items]) => [dataType, { get: () => items }]);
  const client = { language, ...Object.fromEntries(entries) } as KvApi;
  setKvApi(client);
  return client;
}
