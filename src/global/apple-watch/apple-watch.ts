import type { WorkoutPlayer, WorkoutPlayerState } from '../../packages/workout-engine';
import type { WorkoutLog } from '../workout-logs/workout-log';

/** Sends the watch its texts. */
export async function initWatchTranslations(): Promise<void> {}

/** Lets the watch drive the player. */
export async function initWatchCompanion(player: WorkoutPlayer): Promise<void> {}

export async function updateWatchState(snapshot: WorkoutPlayerState): Promise<void> {}

export async function endWatchWorkout(log: WorkoutLog): Promise<void> {}
