import type { WorkoutPlayer } from '../packages/workout-engine';

declare global {
  /** The player, for the console. */
  var kv: WorkoutPlayer | undefined;
}

let player: WorkoutPlayer | undefined;

/** The one player of the application. There is none at the very start, and for a moment after a cancel. */
export const currentPlayer = (): WorkoutPlayer | undefined => player;

/** The player, provided that a workout is loaded: its controls need one. */
export const loadedPlayer = (): WorkoutPlayer | undefined => (player?.workout ? player : undefined);

export function setCurrentPlayer(next: WorkoutPlayer | undefined) {
  player = next;
  globalThis.kv = next;
}
