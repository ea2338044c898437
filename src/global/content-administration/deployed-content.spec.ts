/*
 * Loads the deployed builds twice, with a slug added to prod in between, and expects the second
 * load to replace the stored lists.
 */
import { expect, it, vi } from 'vitest';
import { deployedContentStore, isDeployed, loadDeployedContentSets } from './deployed-content';

const { builds } = vi.hoisted(() => ({
  builds: { alpha: ['legs'], beta: ['legs'], prod: [] } as Record<string, string[]>,
}));

vi.mock('../content/kv-api', () => ({
  createContentClient: ({ env, onDataRefresh }: { env: string; onDataRefresh: () => void }) => {
    // Deferred because the callback resolves with `client`, a constant that has no value until
    // this function has returned.
    queueMicrotask(onDataRefresh);
    return { workouts: { data: builds[env].map((slug) => ({ slug })) } };
  },
}));

it('shows what a colleague has deployed since the last list was opened', async () => {
  const isInProd = () =>
    isDeployed({ slug: 'legs', dataType: 'workouts' }, 'prod', deployedContentStore.state.allKvApi);
  await loadDeployedContentSets();
  expect(isInProd()).toBe(false);
  builds.prod.push('legs');
  await loadDeployedContentSets();
  expect(isInProd()).toBe(true);
});
