/*
 * Checks the playlists that creating a workout puts together: order, round marks, shuffling, and
 * the choice of warm-ups and cool-downs. Most tests build a workout from a small record and
 * compare its slugs, joined by spaces, with a literal string. Where order matters, a fixed
 * `random` is passed in, so a changed way of drawing can alter the expected strings.
 * `getFilteredExercises` is also called directly, to see the filtered pool before it is filled up.
 */
import { describe, expect, it } from 'vitest';
import { seededRandom } from '../player/testing/diary';
import { createWorkout, exercise, exercises, slugs } from '../testing/sample-workout';
import { ExerciseListBuilder } from './exercise-list-builder';

const marks = (workout: ReturnType<typeof createWorkout>) =>
  workout.getExercises().map((item) => {
    const mark = [
      item.currentCircuit && `round ${item.currentCircuit}`,
      item.firstExerciseInRound && 'first',
      item.lastExerciseInRound && 'last',
      item.isLastExercise && 'end',
    ];
    return [item.slug, ...mark.filter(Boolean)].join(', ');
  });

describe('the playlist', () => {
  it('of a circuit marks its rounds', () => {
    // Two rounds of three exercises count as 3 * 2 / 2 = 3 minutes, hence a single warm-up and
    // cool-down. Two items carry `end`: the rounds are marked before the cool-downs are added, and
    // the whole list again afterwards. Cool-downs don't pass through `addRounds` and so have no
    // round.
    const workout = createWorkout({ timingStyle: 'circuit' }, { settings: { userCircuitRounds: 2 } });
    expect(marks(workout)).toEqual([
      'warmup-1, round 1',
      'squats, round 1, first',
      'lunges, round 1',
      'planks, round 1, last',
      'break, round 2',
      'squats, round 2, first',
      'lunges, round 2',
      'planks, round 2, last, end',
      'cooldown-1, end',
    ]);
  });

  it.each([
    [
      'without rest breaks',
      { shouldPlayRestBreaks: false },
      'warmup-1 squats lunges planks squats lunges planks cooldown-1',
    ],
    ['without warm-ups', { shouldPerformWarmUp: false }, 'squats lunges planks break squats lunges planks cooldown-1'],
    [
      'without cool-downs',
      { shouldPerformCooldown: false },
      'warmup-1 squats lunges planks break squats lunges planks',
    ],
  ])('of a circuit %s', (_, settings, expected) => {
    const workout = createWorkout({ timingStyle: 'circuit' }, { settings: { userCircuitRounds: 2, ...settings } });
    expect(slugs(workout.getExercises())).toBe(expected);
  });

  it('plays every round of a shuffled circuit in the same order', () => {
    const workout = createWorkout(
      { timingStyle: 'circuit', exercises: exercises('a', 'b', 'c', 'd', 'e') },
      {
        settings: { userCircuitRounds: 2, shouldShuffleExercises: true, shouldPerformWarmUp: false },
        options: { random: () => 0 },
      },
    );
    const [first, second] = slugs(workout.getExercises()).split(' break ');
    // The cool-downs follow the second round without a break between, so only its beginning can
    // equal the first.
    expect(second.startsWith(first)).toBe(true);
    expect(first).not.toBe('a b c d e');
  });

  it('keeps the breaks of an interval workout between its exercises when it is shuffled', () => {
    const workout = createWorkout(
      { allowWarmup: false, exercises: exercises('a', 'break', 'b', 'break', 'c', 'break') },
      { settings: { shouldShuffleExercises: true }, options: { random: () => 0 } },
    );
    expect(slugs(workout.getExercises())).toBe('b break c break a break');
  });

  // The breaks stay at the third and sixth place, so a draw can put one between the two kicks.
  // `drawOrder` then draws again, up to 20 times in all; one lucky order would prove little, hence
  // the hundred workouts.
  it('puts no rest between two sides when it is shuffled', () => {
    const random = seededRandom();
    for (let draw = 0; draw < 100; draw++) {
      const workout = createWorkout(
        { allowWarmup: false, exercises: exercises('a', 'b', 'break', 'kick-left', 'kick-right', 'break', 'c', 'd') },
        { settings: { shouldShuffleExercises: true }, options: { random } },
      );
      expect(slugs(workout.getExercises())).toMatch(/kick-(left kick-right|right kick-left)/);
    }
  });

  it('can’t be made of nothing', () => {
    expect(() => createWorkout({ exercises: [] })).toThrow('The workout sample has no exercises');
  });
});

describe('warm-ups and cool-downs', () => {
  // Each pair is a length and the count it gives, chosen around the steps: 4 minutes give one, 5
  // give two. For the circuit, 3 rounds make 4.5 minutes and stay at one, while 4 rounds make 6
  // and give two.
  it.each([
    ['minutes', {}, { 4: 1, 5: 2, 9: 2, 10: 4, 14: 4, 15: 6, 20: 6, 21: 8, 29: 8, 30: 10, 60: 10 }],
    // Three exercises a round count as a minute and a half.
    ['rounds', { timingStyle: 'circuit' }, { 1: 1, 3: 1, 4: 2, 7: 4, 12: 6 }],
  ])('become more with the %s', (_, record, expected) => {
    const workout = createWorkout(record);
    for (const [length, count] of Object.entries(expected)) {
      workout.workoutLength = Number(length);
      workout.initializeWorkout();
      // The length is part of the compared value so that a failure tells which one it was.
      expect([length, workout.staticWarmups.length, workout.staticCooldowns.length]).toEqual([length, count, count]);
    }
  });

  it('come from the workout itself when it has some', () => {
    const workout = createWorkout(
      { warmupExercises: exercises('a', 'b'), cooldownExercises: exercises('x', 'y', 'z') },
      { settings: { userWorkoutLength: 10 } },
    );
    // Ten minutes ask for four. The two warm-ups are repeated to fill the pool, but own cool-downs
    // are merely cut to the count, so three stay three.
    expect(slugs(workout.staticWarmups)).toBe('a b a b');
    expect(slugs(workout.staticCooldowns)).toBe('x y z');
  });

  it('are not needed for a workout that doesn’t allow them', () => {
    const workout = createWorkout({ allowWarmup: false, warmupExercises: undefined });
    expect(slugs(workout.getExercises())).toBe('squats lunges planks');
    expect(workout.hasCooldowns).toBe(false);
  });

  it('fit the workout; unfitting cool-downs only follow when there are too few', () => {
    const pool = [
      exercise('for-kids', { isKids: true }),
      exercise('arms', { bodyPart: ['biceps'] }),
      exercise('legs', { bodyPart: ['calves'] }),
      exercise('untold', { bodyPart: undefined }),
      exercise('with-bench', { equipmentType: 'bench' }),
      exercise('with-band', { equipmentType: 'band', bodyPart: ['biceps', 'chest'] }),
      exercise('anything'),
    ];
    // `legs` fits the workout's body parts but not the sub-category `upper`, `untold` names no
    // body part, and the bench isn't at hand. Three exercises pass, and fifteen minutes ask for
    // six. Warm-ups repeat the three; cool-downs take the rejected ones instead, with `for-kids`
    // sorted to the end and therefore cut off.
    const workout = createWorkout(
      { subCategory: 'upper', bodyParts: ['biceps', 'chest', 'calves'], equipmentTypes: ['band'] },
      { warmups: pool, cooldowns: pool, settings: { userWorkoutLength: 15 } },
    );
    expect(slugs(ExerciseListBuilder.getFilteredExercises(workout, 'availableWarmups'))).toBe(
      'arms with-band anything',
    );
    expect(slugs(workout.staticWarmups)).toBe('arms with-band anything arms with-band anything');
    expect(slugs(workout.staticCooldowns)).toBe('arms with-band anything legs untold with-bench');
  });

  // Two warm-ups are taken here. From the first list that would be `a twist-left`, whose other
  // side is missing, so `b` replaces the twist. In the second list both sides are already together
  // and stay, though `b` is free.
  it('don’t end with one side of a pair when another exercise can take its place', () => {
    const warmupsOf = (...list: string[]) =>
      slugs(createWorkout({ warmupExercises: exercises(...list) }, { options: { random: () => 0.999 } }).staticWarmups);
    expect(warmupsOf('a', 'twist-left', 'twist-right', 'b')).toBe('a b');
    expect(warmupsOf('twist-left', 'twist-right', 'b')).toBe('twist-left twist-right');
  });
});
