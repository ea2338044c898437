/*
 * Renders the organisation details page against a store of its own, with the read of
 * administrators and the way to the missing-permission page replaced by mocks. The tests drive the
 * page by dispatching organisations and errors, then poll what it shows and which mock was called,
 * since both follow with a delay.
 */
import { beforeEach, expect, h, it, render } from '@stencil/vitest';
import { vi } from 'vitest';
import { toOrganization } from '../../../../global/organizations/organization';
import { ActionType } from '../../../../reducers/action-types';
import { appStore } from '../../../../stores/app-store';
import { configureAppStore } from '../../../../stores/configure-app-store';
import '../organization/kv-organization-details-page';

/**
 * `vi.mock` is moved above the imports, so the functions that its factories use must be hoisted
 * too.
 */
const { readAdmins, goToMissingPermission } = vi.hoisted(() => ({
  readAdmins: vi.fn(),
  goToMissingPermission: vi.fn(),
}));
vi.mock('../../../../global/organizations/org-members', () => ({ getOrgAdminMembers: readAdmins }));
vi.mock('../../../../global/organizations/missing-permission', () => ({ goToMissingPermission }));

/**
 * With an error the organisation still comes along, but the page counts it as not read.
 */
const setOrg = (id: string, error: unknown = null) =>
  appStore.getStore()!.dispatch({ type: ActionType.SET_ORG, org: toOrganization(id, { name: `${id} Works` }), error });

async function openDetailsOf(orgId: string) {
  const frame = document.body.appendChild(Object.assign(document.createElement('kv-portal'), { orgId }));
  const { root, waitForChanges } = await render(<kv-organization-details-page />);
  // Moving the root into the frame connects it again, and now the search for the nearest
  // `kv-portal` finds `orgId`.
  frame.append(root);
  await waitForChanges();
  return root;
}

beforeEach(async () => {
  // The frames are appended to the shared body by hand, so they would outlast their test.
  for (const frame of document.querySelectorAll('kv-portal')) frame.remove();
  appStore.setStore(await configureAppStore());
  readAdmins.mockReset().mockResolvedValue([]);
  goToMissingPermission.mockReset();
  vi.spyOn(console, 'error').mockImplementation(() => {});
});

it('shows and reads no other organisation than that of its address', async () => {
  const page = await openDetailsOf('North');
  setOrg('South');
  expect(readAdmins).not.toHaveBeenCalled();
  setOrg('North');
  await expect.poll(() => page.textContent).toContain('North Works');
  // Both names end in "Works", so the check below fails as well if South's name is shown.
  setOrg('South');
  await expect.poll(() => page.textContent).not.toContain('Works');
});

it('takes a lost network for no missing permission, but a refusal', async () => {
  const page = await openDetailsOf('North');
  setOrg('North', { code: 'unavailable' });
  await expect.poll(() => page.querySelector('kv-load-failed')).not.toBeNull();

  // The first read fails for the network; the one after the retry gets the refusal.
  readAdmins.mockRejectedValueOnce({ code: 'unavailable' }).mockRejectedValueOnce({ code: 'permission-denied' });
  setOrg('North');
  await expect.poll(() => console.error).toHaveBeenCalledWith('administrators not read', { code: 'unavailable' });
  expect(goToMissingPermission).not.toHaveBeenCalled();
  const notice = await vi.waitUntil(() => page.querySelector('kv-load-failed'), 10_000);
  notice.dispatchEvent(new CustomEvent('retry'));
  await expect.poll(() => goToMissingPermission).toHaveBeenCalledWith('North');
});
