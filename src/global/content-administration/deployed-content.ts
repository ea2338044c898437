import { createStore } from '@stencil/store';
import { CONTENT_DATA_TYPES, type ContentEnvironment, type KvApi } from '../../packages/kv-api';
import { createContentClient } from '../content/kv-api';
import { buildKeyOf, type ContentDocBase } from './content-doc';
import { DEPLOY_ENVIRONMENTS, type DeployEnvironment } from './environments';

/** By data type, the slugs in the current build (the ids of UI texts). An empty build has no entry. */
type DeployedKeys = Partial<Record<string, ReadonlySet<string | undefined>>>;

export type DeployedContent = Partial<Record<ContentEnvironment, DeployedKeys | null>>;

/** What the current builds hold; null for each environment until all are known. */
export const deployedContentStore = createStore<{ allKvApi: DeployedContent }>({
  allKvApi: { prod: null, alpha: null, dev: null, kids: null, beta: null },
});

export const isDeployed = (item: ContentDocBase, environment: DeployEnvironment, content: DeployedContent): boolean =>
  content[environment]?.[item.dataType ?? '']?.has(buildKeyOf(item, item.dataType)) ?? false;

let loading: Promise<void> | undefined;

/** Fills the store. Each list asks anew when it opens: a colleague may have deployed since. */
export function loadDeployedContentSets(): Promise<void> {
  loading ??= Promise.all(DEPLOY_ENVIRONMENTS.map(async (env) => [env, keysOf(await loadedClient(env))]))
    .then((environments) => deployedContentStore.set('allKvApi', Object.fromEntries(environments)))
    .finally(() => (loading = undefined));
  return loading;
}

function loadedClient(env: DeployEnvironment): Promise<KvApi> {
  return new Promise((resolve) => {
    const client = createContentClient({ env, language: 'en', platform: 'web', onDataRefresh: () => resolve(client) });
  });
}

function keysOf(client: KvApi): DeployedKeys {
  const keys: DeployedKeys = {};
  for (const dataType of CONTENT_DATA_TYPES) {
    const items = client[dataType]?.data ?? [];
    if (items.length) keys[dataType] = new Set(items.map((item) => buildKeyOf(item, dataType)));
  }
  return keys;
}
