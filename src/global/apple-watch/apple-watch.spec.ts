/*
 * Plays both ends of the link to the watch: it calls the handler that was given to the plugin as
 * if the watch had spoken, and reads the states that were sent back. The platform is fixed to iOS,
 * since elsewhere the functions return before they reach the plugin. Each test starts with a fresh
 * companion, which also reopens the session that an earlier test may have ended.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { emptyPlayerState, type WorkoutPlayer } from '../../packages/workout-engine';
import { beginWatchWorkout, endWatchWorkout, initWatchCompanion, updateWatchState } from './apple-watch';
import { watchHeartRateStore } from './heart-rate';
import type { WatchMessage } from './watch-plugin';

const watch = vi.hoisted(() => ({ initWatch: vi.fn(), syncWorkoutState: vi.fn() }));
vi.mock('./watch-plugin', () => ({ AppleWatch: watch }));
vi.mock('@capacitor/core', () => ({ Capacitor: { getPlatform: () => 'ios' } }));
vi.mock('../translations/translate', () => ({ translate: (key: string) => key }));

const player = { skip: vi.fn(), previous: vi.fn() } as unknown as WorkoutPlayer;
const togglePlay = vi.fn();
let send: (command: WatchMessage['commandDict']) => void;

beforeEach(async () => {
  vi.clearAllMocks();
  await initWatchCompanion(player, togglePlay);
  // Looks up the newest handler at each call, so it follows a later initWatchCompanion.
  send = (commandDict) => watch.initWatch.mock.lastCall?.[1]({ commandDict });
});

it('does what the watch asks for', () => {
  // The last name has no case in obeyWatch and must pass without effect.
  for (const commandName of ['skip', 'back', 'toggleTimer', 'requestWorkoutModel']) send({ commandName });
  for (const control of [player.skip, player.previous, togglePlay]) expect(control).toHaveBeenCalledOnce();

  // The last sample counts, and the store rounds it: 101.6 becomes 102. What is no list gives 0.
  send({ commandName: 'heartRateSamples', heartRateSamples: [90, 101.6], watchState: 'regainedConnectivity' });
  expect(watchHeartRateStore).toMatchObject({ heartRate: 102, watchConnected: true });
  send({ commandName: 'heartRateSamples', heartRateSamples: 'none' });
  expect(watchHeartRateStore.heartRate).toBe(0);
});

it('drives only the newest player', async () => {
  const toggleNext = vi.fn();
  await initWatchCompanion(player, toggleNext);
  // Calls the handlers of both players; the older one must find that it has been replaced.
  for (const [, handler] of watch.initWatch.mock.calls) handler({ commandDict: { commandName: 'toggleTimer' } });
  expect(togglePlay).not.toHaveBeenCalled();
  expect(toggleNext).toHaveBeenCalledOnce();
});

// A started workout that has not ended gives 3 or 4 by isPlaying. The first and last rows are not
// under way and take the other branch.
it.each([
  ['ready', { workoutName: 'Sunrise' }, 1],
  ['playing', { workoutStarted: true, isPlaying: true }, 3],
  ['paused', { workoutStarted: true }, 4],
  ['over', { workoutStarted: true, hasWorkoutEnded: true }, 1],
])('shows a workout that is %s', async (_name, state, workoutState) => {
  await updateWatchState({ ...emptyPlayerState(), ...state });
  expect(watch.syncWorkoutState).toHaveBeenLastCalledWith({ state: expect.objectContaining({ workoutState }) });
});

it('hears nothing more after the end, until the next workout', async () => {
  await endWatchWorkout({ minutesCompleted: 5, calories: 40 });
  expect(watch.syncWorkoutState.mock.lastCall?.[0].state).toMatchObject({ minutesComplete: 5, caloriesBurned: 40 });
  // Counted after the final state, so that the slice below holds only what the next workout sends.
  const { length } = watch.syncWorkoutState.mock.calls;
  await updateWatchState(emptyPlayerState());
  expect(watch.syncWorkoutState.mock.calls).toHaveLength(length);

  await beginWatchWorkout({ workout: { name: 'Flow', appleActivityHK: 'Yoga' } } as WorkoutPlayer);
  await updateWatchState({ ...emptyPlayerState(), workoutName: 'Flow' });
  expect(watch.syncWorkoutState.mock.calls.slice(length).map(([{ state }]) => state)).toMatchObject([
    { workoutName: 'Flow', activityType: 'Yoga', workoutState: 0 },
    { workoutName: 'Flow', workoutState: 1 },
  ]);
});
