import type { EngineWorkoutLog, TimerType, WorkoutPlayerState } from '../records';
import type { Workout } from '../workout';
import type { WorkoutExercise } from '../workout-exercise';
import type { WorkoutPlayer } from './workout-player';

const nothing = () => {};

/** How the player tells its owner what happens. The owner replaces what it wants to hear of. */
export class PlayerCallbacks {
  // The workout
  onWorkoutBegin: (player: WorkoutPlayer) => void = nothing;
  onWorkoutEnd: (log: EngineWorkoutLog) => void = nothing;
  onWorkoutCancel: (log: EngineWorkoutLog) => void = nothing;
  onExerciseBegin: (exercise: WorkoutExercise, onBreak: boolean) => void = nothing;
  onExerciseEnd: (exercise: WorkoutExercise, onBreak: boolean) => void = nothing;
  /** A workout that was asked for by its slug has been found. */
  onWorkoutCallSuccess: (workout: Workout) => void = nothing;
  /** The workout can be played; its length is given in minutes or rounds. */
  onReady: (player: WorkoutPlayer, workoutLength: number) => void = nothing;
  /** The workout wasn't found, has no exercises, or the content lacks what it needs. */
  onLoadError: (slug: string | undefined) => void = nothing;

  // The screen
  /** The record is the player's own and changes with the next second: copy what is to be kept. */
  stateChanged: (state: WorkoutPlayerState) => void = nothing;
  displayExerciseTimer: (seconds: number, maxSeconds: number, timerType: TimerType, isNewTimer: boolean) => void =
    nothing;
  /** A clock text of the time left, or the seconds played where a workout is made of rounds. */
  displayTotalTimer: (time: string | number) => void = nothing;
  displayProgressBar: (percentageLeft: number, percentageCompleted: number) => void = nothing;
  displayExerciseName: (name: string) => void = nothing;
  hideNextExercisePreview: () => void = nothing;
  showNextExercisePreview: (name: string, imageUrl: string) => void = nothing;
  playVideo: (url: string) => void = nothing;

  // Without these a workout can't play.
  playActiveVideo!: () => void;
  /** Holds the video at a position in milliseconds. */
  pauseActiveVideo!: (milliseconds: number) => void;
  /** Several files are played in their order. */
  queueAndPlayAudio!: (urls: string | string[]) => void;
  pauseAudio!: () => void;
  resumeAudio!: () => void;
  stopAudio!: () => void;
}
