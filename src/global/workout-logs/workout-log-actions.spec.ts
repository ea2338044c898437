/*
 * Presses the buttons of a log's sheets by hand. The action sheet is a mock, so a test takes the
 * buttons it was given, calls their handlers and looks at what reached the mocked log store,
 * health platform, router, toast or alert. Results and recorded calls are wiped before each test,
 * and the list of health platforms, which is no mock function, is emptied beside them.
 */
import type { ActionSheetButton } from '@ionic/core';
import { beforeEach, expect, it, vi } from 'vitest';
import { healthIntegrationsStore } from '../../stores/health-integrations';
import { startTestStore } from '../../stores/testing/test-store';
import { writeLogToHealth } from '../health/health-sync';
import { goTo } from '../routing/go-to';
import { showToast } from '../toast/toast';
import { presentActionSheet } from '../ui/action-sheet';
import { showAlert } from '../ui/alert';
import { presentModal } from '../ui/modals';
import type { UserIntegrations } from '../user-doc/user-doc';
import { editWorkoutLogNote, showWorkoutLogActions } from './workout-log-actions';
import { deleteWorkoutLog, sendWorkoutLogToIntegration, updateWorkoutLog } from './workout-log-store';
import { showWorkoutLogSyncSheet } from './workout-log-sync';

// The imported store is this very object, and `availableOf` reads its list at the time of the
// call, so a test can put in another list.
vi.mock('../../stores/health-integrations', () => {
  const healthIntegrationsStore = { writeEnabledIntegrations: [] };
  return { healthIntegrationsStore, availableOf: () => healthIntegrationsStore.writeEnabledIntegrations };
});
vi.mock('../health/health-sync', () => ({ writeLogToHealth: vi.fn() }));
vi.mock('../routing/go-to', () => ({ goTo: vi.fn() }));
vi.mock('../toast/toast', () => ({ showToast: vi.fn(), showErrorToast: vi.fn() }));
vi.mock('../ui/action-sheet', () => ({ presentActionSheet: vi.fn() }));
vi.mock('../ui/alert', () => ({ showAlert: vi.fn() }));
// Passes the result of the work on: the deletion's outcome comes back through here. As a plain
// function it also outlives the reset of the mocks.
vi.mock('../ui/loading', () => ({ whileLoading: (work: () => unknown) => work() }));
vi.mock('../ui/modals', () => ({ presentModal: vi.fn() }));
vi.mock('./workout-log-store');

const log = { id: 'a', note: 'old' };

beforeEach(() => {
  vi.resetAllMocks();
  healthIntegrationsStore.writeEnabledIntegrations = [];
});

/**
 * For one call per test, as it reads the first sheet that was presented.
 */
async function syncButtons(integrations: UserIntegrations = {}) {
  startTestStore({ user: { integrations } });
  await showWorkoutLogSyncSheet(log);
  return vi.mocked(presentActionSheet).mock.calls[0][0].buttons as ActionSheetButton[];
}

// A pending deletion counts as done, because the device goes on trying; after a failed one the row
// has to stay.
it.each([
  ['written', 'delete'],
  ['pending', 'delete'],
  ['failed', undefined],
] as const)('a deletion that is %s answers %s', async (outcome, answer) => {
  vi.mocked(deleteWorkoutLog).mockResolvedValue(outcome);
  // Waits for the handler before the sheet closes, since the answer is read from what the handler
  // has noted by then.
  vi.mocked(presentActionSheet).mockImplementation(async ({ buttons }) => {
    await (buttons as ActionSheetButton[]).find(({ role }) => role === 'destructive')?.handler?.();
  });
  expect(await showWorkoutLogActions(log)).toBe(answer);
});

// Only the first editor returns a note. The second one closes with undefined, which ends the round
// of refusals; without that the editor would open for ever.
it('a refused note leaves the row and returns to the editor', async () => {
  vi.mocked(presentModal).mockResolvedValueOnce('new');
  vi.mocked(updateWorkoutLog).mockResolvedValue('failed');
  const shown: unknown[] = [];
  await editWorkoutLogNote(log, (note) => shown.push(note));
  expect(shown).toEqual(['new', 'old']);
  expect(vi.mocked(presentModal).mock.lastCall?.[1]).toEqual({ note: 'old', draft: 'new' });
});

it('only services that take workouts get the log, once; the others lead to the settings', async () => {
  const buttons = await syncButtons({ strava: { accessToken: 't' }, fitbit: { access_token: 't' } });
  const [, strava, , fitbit] = buttons;
  expect(buttons.map(({ text }) => text)).toEqual([
    'ENABLE_HEALTH_IN_SETTINGS',
    'Strava',
    'ENABLE_IN_SETTINGS',
    'ENABLE_IN_SETTINGS',
    'CANCEL',
  ]);
  // Strava is pressed twice with no wait in between, and one sending may come of it. Fitbit has a
  // token too, yet still leads to the settings.
  for (const button of [strava, strava, fitbit]) button.handler?.();
  await vi.waitFor(() => expect(showToast).toHaveBeenCalled());
  expect(sendWorkoutLogToIntegration).toHaveBeenCalledExactlyOnceWith(expect.anything(), log, 'strava');
  expect(goTo).toHaveBeenCalledExactlyOnceWith('/settings');
});

it('a service’s refusal is shown in its words', async () => {
  vi.mocked(sendWorkoutLogToIntegration).mockRejectedValue(new Error('Connect again'));
  (await syncButtons({ myFitnessPal: { accessToken: 't' } }))[2].handler?.();
  await vi.waitFor(() => expect(showAlert).toHaveBeenCalledWith('Connect again'));
  expect(showToast).not.toHaveBeenCalled();
});

// Ionic keeps a sheet open when a handler answers false. The two writes are the refused one and a
// single one for both taps.
it('the sheet stays for another try when a health platform refuses, and a double tap writes once', async () => {
  healthIntegrationsStore.writeEnabledIntegrations = ['apple-health'];
  vi.mocked(writeLogToHealth).mockRejectedValueOnce(new Error('locked'));
  const [{ handler }] = await syncButtons();
  expect(await handler?.()).toBe(false);
  expect(await Promise.all([handler?.(), handler?.()])).toEqual([true, true]);
  expect(writeLogToHealth).toHaveBeenCalledTimes(2);
});
