/*
 * Drives the share page with a fake content service, a mocked save action and a store in which a
 * member is signed in. Each test decides how the shared workout arrives or fails, taps the page's
 * own buttons and polls until the rendering or the message has caught up. The polling is needed
 * because loading and saving run on after the tap that began them.
 */
import { beforeEach, expect, h, it, render } from '@stencil/vitest';
import { vi } from 'vitest';
import { saveCustomWorkout } from '../../../actions/custom-workouts';
import type { AuthUser } from '../../../global/auth/auth-user';
import { setKvApi } from '../../../global/content/content-client';
import { showToast } from '../../../global/toast/toast';
import type { KvApi } from '../../../packages/kv-api';
import { ActionType } from '../../../reducers/action-types';
import { appStore } from '../../../stores/app-store';
import { configureAppStore } from '../../../stores/configure-app-store';
import './kv-share-page';

vi.mock('../../../actions/custom-workouts', () => ({ saveCustomWorkout: vi.fn() }));
vi.mock('../../../global/toast/toast');

const garden = { name: 'Garden', exercises: [{ slug: 'squat' }, { slug: 'break' }] };

beforeEach(() => {
  // The reset also clears return values, so the successful save has to be set up again after it.
  vi.resetAllMocks();
  vi.mocked(saveCustomWorkout).mockReturnValue(async () => ({ outcome: 'written', isNew: false }));
});

async function openShared(getOldSharedWorkout: () => Promise<unknown>) {
  setKvApi({ getOldSharedWorkout } as unknown as KvApi);
  const store = await configureAppStore();
  appStore.setStore(store);
  // Without a signed-in member the button would be a link to the sign-in address, and a tap would
  // import nothing.
  store.dispatch({ type: ActionType.SIGN_IN, user: { uid: 'anna' } as AuthUser, oAuthInitiated: null });
  const { root } = await render(<kv-share-page sharedWorkoutId="garden" />);
  // The button is looked up at each tap, as a render may have removed or replaced it.
  return { root, tap: (selector = '#select-workout-button') => root.querySelector<HTMLElement>(selector)?.click() };
}

it('imports once, when the workout has arrived, however early and often it is asked to', async () => {
  let arrive = (_workout: unknown) => {};
  const { tap } = await openShared(() => new Promise((resolve) => (arrive = resolve)));
  // Both taps come while the request is still open: the first waits for it, the second is turned
  // away.
  tap();
  tap();
  arrive(garden);
  await expect.poll(() => showToast).toHaveBeenCalled();
  expect(saveCustomWorkout).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ name: 'Garden', workout: ['squat', 'break'] }),
  );
});

it('says when the workout could not be loaded or saved', async () => {
  const { root, tap } = await openShared(vi.fn().mockRejectedValueOnce(new Error('offline')).mockResolvedValue(garden));
  await expect.poll(() => root.querySelector('kv-zero-state')).not.toBeNull();
  expect(root.querySelector('#select-workout-button')).toBeNull();
  tap('kv-zero-state ion-button');
  await expect.poll(() => root.querySelectorAll('kv-exercise-item').length).toBe(2);

  vi.mocked(saveCustomWorkout).mockReturnValue(async () => ({ outcome: 'failed', isNew: false }));
  // A tap counts again only when the first one has ended.
  await vi.waitFor(() => {
    tap();
    expect(saveCustomWorkout).toHaveBeenCalledTimes(2);
  }, 10_000);
  // A failed outcome ends the import before the page change and the message.
  expect(showToast).not.toHaveBeenCalled();
});
