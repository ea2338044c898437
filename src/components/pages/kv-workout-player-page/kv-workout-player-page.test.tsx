import { expect, h, it, render } from '@stencil/vitest';
import { applyMiddleware, legacy_createStore as createStore } from 'redux';
import { thunk } from 'redux-thunk';
import { afterEach, vi } from 'vitest';
import { ActionType } from '../../../actions/action-types';
import { setKvApi } from '../../../global/content/content-client';
import type { ContentWorkout, KvApi } from '../../../packages/kv-api';
import { rootReducer } from '../../../reducers';
import type { WorkoutPlayerSliceState } from '../../../reducers/workout-player';
import { type AppStore, appStore } from '../../../stores/app-store';
import './kv-workout-player-page';

afterEach(() => vi.restoreAllMocks());

const sunrise = { slug: 'sunrise', name: 'Sunrise', exercises: [] } as ContentWorkout;

/** Opens the page; there is no player, so the store alone says what it shows. */
async function open(workoutSlug: string, workoutPlayerState: Partial<WorkoutPlayerSliceState> = {}) {
  const store = createStore(rootReducer, undefined, applyMiddleware(thunk)) as AppStore;
  appStore.setStore(store);
  setKvApi({
    workouts: { data: [sunrise] },
    getKavoraWorkout: async (slug: string) => (slug === 'sunrise' ? sunrise : undefined),
  } as unknown as KvApi);
  store.dispatch({ type: ActionType.UPDATE_WORKOUT_PLAYER, workoutPlayerState });
  const { root, waitForChanges } = await render(
    <kv-workout-player-page collectionSlug="mornings" workoutSlug={workoutSlug} />,
  );
  await waitForChanges();
  return { root, store, waitForChanges };
}

it('asks the engine for the workout of its address', async () => {
  const { root, store } = await open('sunrise');
  expect(store.getState().workoutPlayer).toMatchObject({ workoutSlug: 'sunrise' });
  expect(root.querySelector('kv-loading')).not.toBeNull();
});

it('says when there is no such workout', async () => {
  const { root, store } = await open('nowhere');
  expect(root.querySelector('h1')).toHaveTextContent('THERE_WAS_AN_ERROR');
  expect(store.getState().workoutPlayer.workoutSlug).toBeNull();
});

it('leaves a held clip alone while the workout plays on', async () => {
  const play = vi.spyOn(HTMLVideoElement.prototype, 'play').mockResolvedValue();
  const playing = { workoutSlug: 'sunrise', kvWorkoutReady: true, isPlaying: true, workoutStarted: true };
  const { root, store, waitForChanges } = await open('sunrise', { ...playing, exerciseName: 'Squats' });
  expect(root.querySelector('h1')).toHaveTextContent('Squats');
  expect(play).toHaveBeenCalledOnce();
  store.dispatch({ type: ActionType.UPDATE_WORKOUT_PLAYER, workoutPlayerState: { exerciseTime: 12 } });
  await waitForChanges();
  expect(play).toHaveBeenCalledOnce();
});
