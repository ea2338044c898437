import { beforeEach, expect, h, it, render } from '@stencil/vitest';
import { vi } from 'vitest';
import type { StoredChallenge } from '../../../../../global/challenges/challenge';
import type { WriteOptions } from '../../../../../global/cloud/settle-write';
import { appStore } from '../../../../../stores/app-store';
import { configureAppStore } from '../../../../../stores/configure-app-store';
import './kv-challenge-participant-management';

const { addChallengeMembers } = vi.hoisted(() => ({ addChallengeMembers: vi.fn() }));
vi.mock('../../../../../global/challenges/manage-participants', () => ({
  addChallengeMembers,
  removeChallengeMembers: vi.fn(),
}));
vi.mock('../../../../../global/organizations/org-members', () => ({ getOrgMembers: async () => [{ uid: 'ann' }] }));

beforeEach(async () => {
  appStore.setStore(await configureAppStore());
});

it('says that everybody is still to be added until the cloud has them, however late', async () => {
  const challenge = { id: 'spring', orgId: 'works', state: 'draft' } as StoredChallenge;
  addChallengeMembers.mockResolvedValue('pending');
  const { root } = await render(
    <kv-challenge-participant-management challenge={challenge} requireStored={async () => challenge} />,
  );
  const group = root.querySelector('ion-radio-group')!;
  group.dispatchEvent(new CustomEvent('ionChange', { detail: { value: 'ORGANIZATION' } }));
  await expect.poll(() => root.textContent).toContain('ALL_MEMBERS_PENDING');
  const { onWritten } = addChallengeMembers.mock.calls[0].at(-1) as WriteOptions;
  onWritten?.();
  await expect.poll(() => root.textContent).not.toContain('ALL_MEMBERS_PENDING');
});
