/*
 * Drives the rendered details page through its buttons and inputs, with a real store but with
 * saving, modals, toasts, the loading indicator and the user id mocked. openDetails puts a draft
 * into the store, renders the page and returns helpers that fire events on it. A save runs through
 * several awaits, so the tests poll for its effects instead of checking right after the tap.
 */
import { beforeEach, expect, h, it, render } from '@stencil/vitest';
import { vi } from 'vitest';
import { saveCustomWorkout } from '../../../actions/custom-workouts';
import { editWorkoutAddExercises } from '../../../actions/edit-workout';
import { getCurrentUid } from '../../../global/cloud/current-uid';
import { setKvApi } from '../../../global/content/content-client';
import { whileLoading } from '../../../global/ui/loading';
import { closeModal, presentModal } from '../../../global/ui/modals';
import type { KvApi } from '../../../packages/kv-api';
import { appStore } from '../../../stores/app-store';
import { configureAppStore } from '../../../stores/configure-app-store';
import './kv-edit-workout-details-page';

vi.mock('../../../actions/custom-workouts', () => ({ saveCustomWorkout: vi.fn() }));
// Runs the work without an indicator. The page calls the save action inside this wrapper, so a
// mock that did nothing would keep the tests from ever reaching it.
vi.mock('../../../global/ui/loading', () => ({ whileLoading: vi.fn(async (work: () => unknown) => work()) }));
vi.mock('../../../global/toast/toast');
vi.mock('../../../global/ui/modals');
vi.mock('../../../global/cloud/current-uid');

beforeEach(() => {
  // Comes before the return values below, since a reset afterwards would wipe them.
  vi.resetAllMocks();
  vi.mocked(getCurrentUid).mockReturnValue('anna');
  // The action creator returns a thunk, which the store runs on dispatch, so the mock has to
  // return a function and not the outcome itself.
  vi.mocked(saveCustomWorkout).mockReturnValue(async () => ({ outcome: 'written', isNew: false }));
});

async function openDetails() {
  setKvApi({} as KvApi);
  const store = await configureAppStore();
  appStore.setStore(store);
  // The draft must be in the store before the render, because the page reads its exercises as soon
  // as it is connected.
  store.dispatch(editWorkoutAddExercises(['squat', 'break']));
  const { root } = await render(<kv-edit-workout-details-page editExistingWorkoutId="-a" />);
  const fire = (selector: string, type: string, detail?: object) =>
    root.querySelector(selector)?.dispatchEvent(new CustomEvent(type, { detail }));
  return { root, fire, save: () => fire('ion-header ion-button', 'click') };
}

it('saves what was typed a moment ago, once, however often the button is tapped', async () => {
  const { root, fire, save } = await openDetails();
  Object.assign(root.querySelector('ion-input')!, { value: 'Legs' });
  fire('ion-input', 'ionInput');
  save();
  // The second tap comes while the first is still waiting for the sign-in check, so it is the
  // page's own flag that has to stop it.
  save();
  await expect.poll(() => closeModal).toHaveBeenCalled();
  expect(saveCustomWorkout).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ name: 'Legs', workout: ['squat', 'break'] }),
    '-a',
    undefined,
  );
});

it('stays open after a refusal, and lets the member try again', async () => {
  // Holds for the first save alone. The second falls back to the 'written' outcome set before each
  // test.
  vi.mocked(saveCustomWorkout).mockReturnValueOnce(async () => ({ outcome: 'failed', isNew: false }));
  const { save } = await openDetails();
  save();
  // Waits until the refused save has settled. Checked any earlier, a modal that is still open
  // would prove nothing.
  await expect.poll(() => vi.mocked(whileLoading).mock.settledResults[0].type).not.toBe('incomplete');
  expect(closeModal).not.toHaveBeenCalled();
  save();
  await expect.poll(() => closeModal).toHaveBeenCalled();
});

it('asks a visitor to sign in, and saves once that is done', async () => {
  // One read of the user id finds nobody, and later reads find 'anna' again, as after a sign-in.
  vi.mocked(getCurrentUid).mockReturnValueOnce(undefined);
  vi.mocked(presentModal).mockResolvedValue(undefined);
  (await openDetails()).save();
  await expect.poll(() => saveCustomWorkout).toHaveBeenCalled();
  expect(presentModal).toHaveBeenCalledExactlyOnceWith('kv-login-modal', expect.anything());
});

it('names the category of a copy, also one that is not offered', async () => {
  const { root, fire } = await openDetails();
  fire('ion-select', 'ionChange', { value: 'pilates' });
  await expect.poll(() => root.querySelector('ion-select-option[value=pilates]')?.textContent).toBe('PILATES');
});

// Each row holds the category, whether the timing style is locked, and how many of the three
// allowance switches are disabled: yoga locks the style and all 3, cardio locks none.
it.each([
  ['yoga', true, 3],
  ['stretching', false, 2],
  ['cardio', false, 0],
])('locks what a %s workout does not allow', async (value, isStyleLocked, lockedAllowances) => {
  const { root, fire } = await openDetails();
  fire('ion-select', 'ionChange', { value });
  fire('.other-settings', 'click');
  await expect.poll(() => root.querySelectorAll('.setting-switch').length).toBe(3);
  expect(root.querySelectorAll('.setting-switch ion-toggle[disabled]')).toHaveLength(lockedAllowances);
  // The first select is the category, the second the timing style.
  expect(root.querySelectorAll('ion-select')[1].hasAttribute('disabled')).toBe(isStyleLocked);
});
