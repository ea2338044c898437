import { getWorkoutLength } from '../lengths';
import type { ExerciseRecord } from '../records';
import { PLAN_LENGTH_TABLE } from '../timing';
import { warmupsInTime } from '../what-follows';
import type { Workout } from '../workout';
import { WorkoutExercise } from '../workout-exercise';
import { ExerciseShuffler } from './exercise-shuffler';

/** A shorter pool is filled up before warm-ups or cool-downs are taken from it. */
const SUFFICIENT_POOL = 14;

/** So often a random order is drawn until it suits. */
const MOST_DRAWS = 20;

type ListKind = 'warm-up' | 'cooldown';

/** Puts the lists together that a workout is played from. */
export class ExerciseListBuilder {
  /** What the warm-ups and cool-downs of a sub-category may train. */
  static readonly subCategoryBodyPartMap: Partial<Record<string, string[]>> = {
    upper: ['upperBack', 'chest', 'shoulders', 'biceps', 'triceps'],
    lower: ['calves', 'hipFlexor', 'glutes', 'hamstrings', 'quadriceps'],
    core: ['abs', 'chest', 'upperBack', 'lowerBack', 'glutes'],
  };

  static workoutHasWarmup(workout: Workout) {
    const isWanted = workout.isPlan || (workout.allowWarmup && workout.workoutSettings.shouldPerformWarmUp);
    return isWanted && !workout.warmupsDone;
  }

  /** Whoever may warm up may cool down. */
  static workoutHasCooldown(workout: Workout) {
    return workout.isPlan || (workout.allowWarmup && workout.workoutSettings.shouldPerformCooldown);
  }

  /** They give way where the time is short. */
  static getWarmups(workout: Workout) {
    if (!ExerciseListBuilder.workoutHasWarmup(workout)) return [];
    return workout.isCircuitStyle ? workout.staticWarmups : warmupsInTime(workout);
  }

  static getCooldowns(workout: Workout) {
    return ExerciseListBuilder.workoutHasCooldown(workout) ? workout.staticCooldowns : [];
  }

  /** The workout's own warm-ups in a random order, or fitting ones from the content. */
  static createWarmupList(workout: Workout) {
    const ownWarmups = workout.warmupExercises;
    if (workout.isPlan) {
      const planned = ownWarmups.slice(0, ExerciseListBuilder.planWarmupNumber(workout));
      return ExerciseListBuilder.createNewExerciseList(workout, planned, 'warm-up');
    }
    const pool =
      workout.allowWarmup && ownWarmups.length === 0
        ? ExerciseListBuilder.getFilteredExercises(workout, 'availableWarmups')
        : [...ownWarmups];
    const shuffled = ExerciseShuffler.shuffle(pool, 'initialWarmupList', workout.config.random);
    const sufficient = shuffled.length < SUFFICIENT_POOL ? [...shuffled, ...shuffled, ...shuffled] : shuffled;
    return ExerciseListBuilder.smartSortWarmupCooldownList(workout, sufficient, 'warm-up');
  }

  /** The workout's own cool-downs in their order, or fitting ones from the content in a random order. */
  static createCooldownList(workout: Workout) {
    const ownCooldowns = workout.cooldownExercises;
    if (workout.isPlan) {
      const planned = [...ownCooldowns, ...ownCooldowns].slice(0, ExerciseListBuilder.planCooldownNumber(workout));
      return ExerciseListBuilder.createNewExerciseList(workout, planned, 'cooldown');
    }
    if (ownCooldowns.length > 0) {
      const first = ownCooldowns.slice(0, ExerciseListBuilder.regularWarmupNumber(workout));
      return ExerciseListBuilder.createNewExerciseList(workout, first, 'cooldown');
    }
    const { random } = workout.config;
    const fitting = ExerciseListBuilder.getFilteredExercises(workout, 'availableCooldowns');
    const list = ExerciseShuffler.shuffle(fitting, 'availableCooldowns', random);
    if (list.length < SUFFICIENT_POOL) {
      const others = workout.availableCooldowns?.filter((exercise) => !list.includes(exercise));
      const shuffled = ExerciseShuffler.shuffle(others, 'remainingCooldowns', random);
      // Grown-ups get children's exercises only when there is nothing else, and the other way round.
      shuffled.sort((a, b) => Number(isForOthers(a, workout)) - Number(isForOthers(b, workout)));
      list.push(...shuffled.slice(0, SUFFICIENT_POOL));
    }
    return ExerciseListBuilder.smartSortWarmupCooldownList(workout, list, 'cooldown');
  }

  static getFilteredExercises(workout: Workout, poolName: 'availableWarmups' | 'availableCooldowns') {
    return (workout[poolName] ?? []).filter(
      (exercise) =>
        ExerciseListBuilder.categoryFilter(exercise, workout) &&
        ExerciseListBuilder.subCategoryFilter(exercise, workout),
    );
  }

  /** Made for the same age, with equipment at hand, and training nothing that the workout doesn't. */
  static categoryFilter(exercise: ExerciseRecord, workout: Workout) {
    const { equipmentType } = exercise;
    const hasEquipment =
      equipmentType === 'bodyweight' || (!!equipmentType && !!workout.equipmentTypes?.includes(equipmentType));
    return !isForOthers(exercise, workout) && hasEquipment && trainsOnly(exercise, workout.bodyParts ?? []);
  }

  static subCategoryFilter(exercise: ExerciseRecord, workout: Workout) {
    const bodyParts = ExerciseListBuilder.subCategoryBodyPartMap[workout.subCategory ?? ''];
    return !bodyParts || trainsOnly(exercise, bodyParts);
  }

  /**
   * The first exercises of the list, as many as the workout's length asks for. One side of a pair is not left alone at
   * the end when another exercise can take its place.
   */
  static smartSortWarmupCooldownList(workout: Workout, list: ExerciseRecord[], kind: ListKind) {
    const { getExerciseComplement } = ExerciseShuffler;
    const count = ExerciseListBuilder.regularWarmupNumber(workout);
    const head = list.slice(0, count);
    const spare = list.slice(count).find((exercise) => !getExerciseComplement(exercise));
    const last = head.at(-1);
    const otherSide = last && getExerciseComplement(last);
    if (spare && otherSide && head.at(-2)?.slug !== otherSide) {
      head[head.length - 1] = spare;
    }
    return ExerciseListBuilder.createNewExerciseList(workout, head, kind);
  }

  static createExerciseList(workout: Workout) {
    const { exercises } = workout.workoutObject;
    if (!workout.isPlan) {
      return ExerciseListBuilder.createNewExerciseList(workout, exercises);
    }
    const planned = exercises.slice(0, planLength(workout).numExercises);
    return [workout.break, ...ExerciseListBuilder.createNewExerciseList(workout, planned)];
  }

  static createNewExerciseList(workout: Workout, records: ExerciseRecord[], kind?: ListKind) {
    return records.map((record) => {
      const exercise = new WorkoutExercise(record, workout);
      if (kind === 'warm-up') {
        exercise.isWorkoutWarmupExercise = true;
      } else if (kind === 'cooldown') {
        exercise.isWorkoutCooldown = true;
      }
      return exercise;
    });
  }

  /** Plans keep their order. */
  static createShuffledExerciseList(workout: Workout) {
    if (workout.isPlan) {
      return [];
    }
    workout.randomOrder ??= drawOrder(workout);
    return ExerciseListBuilder.createNewExerciseList(workout, workout.randomOrder);
  }

  static planWarmupNumber(workout: Workout) {
    return planLength(workout).numWarmups;
  }

  static planCooldownNumber(workout: Workout) {
    return planLength(workout).numCooldowns;
  }

  /** How many warm-ups, and as many cool-downs, a workout of this length has. */
  static regularWarmupNumber(workout: Workout) {
    // A round of two exercises counts like a minute.
    const minutes = workout.isCircuitStyle
      ? (workout.workoutObject.exercises.length * workout.workoutLength) / 2
      : workout.workoutLength;
    if (Number.isNaN(minutes)) {
      return 0;
    }
    const steps = [
      { below: 5, count: 1 },
      { below: 10, count: 2 },
      { below: 15, count: 4 },
      { below: 21, count: 6 },
      { below: 30, count: 8 },
    ];
    return steps.find(({ below }) => minutes < below)?.count ?? 10;
  }

  static createYogaTimingExerciseList(workout: Workout) {
    const poses = ExerciseListBuilder.createExerciseList(workout);
    const list = rounds(workout).flatMap((round) => ExerciseListBuilder.addRounds(workout, poses, round));
    markLast(list);
    return list;
  }

  /** Rounds, then the cool-downs. */
  static createCircuitTimingExerciseList(workout: Workout, shuffled: boolean) {
    const list = [
      ...ExerciseListBuilder.createSevenTimingExerciseList(workout, shuffled),
      ...ExerciseListBuilder.getCooldowns(workout),
    ];
    markLast(list);
    return list;
  }

  /** The same round again and again: the first one opens with the warm-ups, every later one with a break. */
  static createSevenTimingExerciseList(workout: Workout, shuffled: boolean) {
    const base = shuffled
      ? ExerciseListBuilder.createShuffledExerciseList(workout)
      : ExerciseListBuilder.createExerciseList(workout);
    const moving = base.filter((item) => !item.isBreak());
    if (moving.length > 0) {
      moving[0].firstExerciseInRound = true;
      moving[moving.length - 1].lastExerciseInRound = true;
    }
    // Between rounds that begin or end with a rest of their own there is one already.
    const hasOwnRest = base[0].isBreak() || base[base.length - 1].isBreak();
    const breaks = workout.workoutSettings.shouldPlayRestBreaks && !hasOwnRest ? [workout.break] : [];
    const list = rounds(workout).flatMap((round) => {
      const opening = round === 1 ? ExerciseListBuilder.getWarmups(workout) : breaks;
      return ExerciseListBuilder.addRounds(workout, [...opening, ...base], round);
    });
    markLast(list);
    return list;
  }

  /** Played again from its start until the time is up; the cool-downs then take the list's place. */
  static createStandardTimingExerciseList(workout: Workout, shuffled: boolean) {
    return [
      ...ExerciseListBuilder.getWarmups(workout),
      ...(shuffled
        ? ExerciseListBuilder.createShuffledExerciseList(workout)
        : ExerciseListBuilder.createExerciseList(workout)),
    ];
  }

  /** Items of their own for the round, with the marks of the given ones. */
  static addRounds(workout: Workout, items: WorkoutExercise[], round: number) {
    if (items.some(({ slug }) => !slug)) {
      console.error('missing exercises', items);
    }
    return items.map((item) => new WorkoutExercise({ ...item, currentCircuit: round }, workout));
  }

  static exerciseList(workout: Workout, shuffled: boolean) {
    switch (workout.timingStyle) {
      case 'yoga':
        return ExerciseListBuilder.createYogaTimingExerciseList(workout);
      case 'circuit':
        return ExerciseListBuilder.createCircuitTimingExerciseList(workout, shuffled);
      case 'seven':
        return ExerciseListBuilder.createSevenTimingExerciseList(workout, shuffled);
      default:
        return ExerciseListBuilder.createStandardTimingExerciseList(workout, shuffled);
    }
  }
}

/** Rests of the workout's own keep their places, or they would follow each other. */
function drawOrder(workout: Workout): ExerciseRecord[] {
  const list = ExerciseListBuilder.createExerciseList(workout);
  const draw = () => {
    const exercises = list.filter((item) => !item.isBreak());
    const shuffled = ExerciseShuffler.shuffle(exercises, 'exerciseList', workout.config.random).values();
    return list.map((item) => (item.isBreak() ? item : shuffled.next().value!));
  };
  let order = draw();
  // A rest may have come between two sides. Where one follows every exercise, no draw can help that.
  for (let tries = 1; tries < MOST_DRAWS && partsSides(order); tries++) order = draw();
  return order;
}

function partsSides(order: WorkoutExercise[]): boolean {
  const places = order.flatMap((item, place) => (item.isBreak() ? [] : [place]));
  return places.some((place, k) => {
    const next = places[k + 1];
    return next > place + 1 && ExerciseShuffler.getExerciseComplement(order[place]) === order[next].slug;
  });
}

/** Made for children where the workout isn't, or the other way round. */
function isForOthers(exercise: ExerciseRecord, workout: Workout) {
  return !!exercise.isKids !== workout.isKids;
}

function trainsOnly(exercise: ExerciseRecord, bodyParts: string[]) {
  return !!exercise.bodyPart?.every((part) => bodyParts.includes(part));
}

function planLength(workout: Workout) {
  const minutes = getWorkoutLength(workout);
  const length = PLAN_LENGTH_TABLE[minutes];
  if (!length) {
    throw new Error(`There are no plan workouts of ${minutes} minutes`);
  }
  return length;
}

function rounds(workout: Workout) {
  return Array.from({ length: workout.workoutLength }, (_, index) => index + 1);
}

function markLast(list: WorkoutExercise[]) {
  const last = list.at(-1);
  if (last) {
    last.isLastExercise = true;
  }
}
