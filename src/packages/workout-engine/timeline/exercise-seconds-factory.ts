/*
 * Assembles the complete list of seconds for one playlist item from up to four stretches and
 * stores it on that item. createExerciseSeconds fixes their order, and the other methods pick the
 * builder for a stretch and run it. A stretch that doesn't apply has to come back as an empty
 * list, so that spreading it adds nothing.
 */
import { getChangeSidesSecond, opensWorkout } from '../lengths';
import type { Workout } from '../workout';
import { BreakSecondsBuilder } from './break-seconds-builder';
import { ExerciseSecondsBuilder } from './exercise-seconds-builder';
import type { TimelineSecond } from './timeline-second';
import {
  ChangeSidesSecondsBuilder,
  InitialLeadInSecondsBuilder,
  LeadInSecondsBuilder,
  LeadOutSecondsBuilder,
} from './transition-seconds-builders';

/** Builds the seconds of the item at `index` while the one at `position` is being played. */
export class ExerciseSecondsFactory {
  static createExerciseSeconds(workout: Workout, index: number, position: number): TimelineSecond[] {
    // The transition comes first: the exercise starts differently behind one.
    const leadIn = ExerciseSecondsFactory.leadInBreakSeconds(workout, index, position);
    const exercise = ExerciseSecondsFactory.exerciseSeconds(workout, index, position);
    // A 30-second exercise changes at 15: slice(0, 15) holds 30 to 16, and slice(15) holds 15 to
    // 1. This has to be a number, since with undefined both slices would hold the whole exercise.
    const firstSide = getChangeSidesSecond(workout, index);
    const secondsList = [
      ...leadIn,
      ...exercise.slice(0, firstSide),
      ...ExerciseSecondsFactory.changeSidesSeconds(workout, index, position),
      ...exercise.slice(firstSide),
      ...ExerciseSecondsFactory.transitionOutSeconds(workout, index, position),
    ];
    // Replaces an earlier list, so building an item again refreshes its cues for the time now
    // left.
    workout.getExercise(index).secondsList = secondsList;
    return secondsList;
  }

  static leadInBreakSeconds(workout: Workout, index: number, position: number) {
    const Builder = opensWorkout(workout, index) ? InitialLeadInSecondsBuilder : LeadInSecondsBuilder;
    return new Builder(workout, index, position || index).build();
  }

  static exerciseSeconds(workout: Workout, index: number, position: number) {
    return workout.getExercise(index).isBreak()
      ? ExerciseSecondsFactory.exerciseSecondsForBreak(workout, index, position)
      : ExerciseSecondsFactory.exerciseSecondsRegular(workout, index, position);
  }

  /**
   * BreakSecondsBuilder takes slug and video from workout.break, so the index may also be that of
   * the exercise after which a rest is taken.
   */
  static exerciseSecondsForBreak(workout: Workout, index: number, position: number) {
    return new BreakSecondsBuilder(workout, index, position || index).build();
  }

  static exerciseSecondsRegular(workout: Workout, index: number, position: number) {
    return new ExerciseSecondsBuilder(workout, index, position || index).build();
  }

  static changeSidesSeconds(workout: Workout, index: number, position: number) {
    return new ChangeSidesSecondsBuilder(workout, index, position).build();
  }

  static transitionOutSeconds(workout: Workout, index: number, position: number) {
    return new LeadOutSecondsBuilder(workout, index, position).build();
  }
}
