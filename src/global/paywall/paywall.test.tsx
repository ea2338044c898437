import { expect, it, vi } from 'vitest';
import { startUiKit } from '../../components/shared/testing/ui-kit';
import type { ModalLook } from '../ui/modals';
import { showSubscribeModal } from './paywall';

// The kit's stack is an empty shell here.
vi.mock('../ui/modals', async (original) => {
  const modals = await original<typeof import('../ui/modals')>();
  const presentStackModal = (_page: string, _props: unknown, look: ModalLook) =>
    modals.presentModal('x-card' as never, undefined, look);
  return { ...modals, presentStackModal };
});

startUiKit();

it.each([
  ['once it is shown', undefined],
  ['once it has closed, where something goes on after it', vi.fn()],
])('showing the paywall ends %s', async (_when, goOn) => {
  const ended = vi.fn();
  void showSubscribeModal(goOn).then(ended);
  await expect.poll(() => document.querySelector('ion-modal')?.contains(document.activeElement)).toBe(true);
  await expect.poll(() => ended.mock.calls.length).toBe(goOn ? 0 : 1);
  await document.querySelector('ion-modal')?.dismiss();
  await expect.poll(() => ended.mock.calls.length).toBe(1);
  if (goOn) expect(goOn).toHaveBeenCalledOnce();
});
