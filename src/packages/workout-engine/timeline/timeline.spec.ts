/*
 * Checks what a member sees and hears second by second, by comparing written-down timelines with
 * scripts. Whole workouts are read as createWorkout leaves them, one line for each playlist item.
 * Single items go through playedItem, which first places the workout at an item with a given time
 * left and then has the seconds rebuilt, so that cues depending on the remaining time can be
 * provoked. In a script, "10 next + squats" means that both files play from timer value 10.
 */
import { describe, expect, it } from 'vitest';
import { createWorkout, exercise, exercises, slugs, writeDown } from '../testing/sample-workout';
import type { Workout } from '../workout';

/** A line for each item of the playlist: its countdowns with what is said in them. */
const wholeTimeline = (workout: Workout) =>
  workout.getExercises().map(({ secondsList }) => writeDown(secondsList).join(' | '));

/** The seconds of an item in the middle of a workout, this many seconds before its end. */
function playedItem(workout: Workout, index: number, remaining: number) {
  // Cleared so that item 0 too gets the usual transition of 5 seconds instead of the opening of 8.
  workout.onInitialLeadInBreak = false;
  workout.totalTimeRemaining = remaining;
  workout.currentExerciseIndex = index;
  // Must follow the three assignments: a builder works out the time left once, in its constructor.
  workout.buildBufferSeconds();
  return workout.getExercise(index).secondsList!;
}

describe('a whole workout', () => {
  it('of two circuit rounds warms up, rests between the rounds, and cools down', () => {
    const workout = createWorkout({ timingStyle: 'circuit' }, { settings: { userCircuitRounds: 2 } });
    // The first planks end the second to last round. Their last-round line comes at 12, two
    // seconds before the preview at 10, where nothing is said because a break follows.
    expect(wholeTimeline(workout)).toEqual([
      'lead-in 8-1: 8 here-we-go-warm-first-to-get-moving, 3 warmup-1 | warm-up 30-1: 30 begin + warmup-1-cue, 10 next + squats, 3 countdown',
      'lead-in 5-1: 5 squats | exercise 30-1: 30 begin + squats-cue, 10 next + lunges, 3 countdown',
      'lead-in 5-1: 5 lunges | exercise 30-1: 30 begin + lunges-cue, 10 next + planks, 3 countdown',
      'lead-in 5-1: 5 planks | exercise 30-1: 30 begin + planks-cue, 12 last-round, 3 countdown',
      'exercise 30-1: 30 break, 10 next + squats, 3 countdown',
      'lead-in 5-1: 5 squats | exercise 30-1: 30 begin + squats-cue, 10 next + lunges, 3 countdown',
      'lead-in 5-1: 5 lunges | exercise 30-1: 30 begin + lunges-cue, 10 next + planks, 3 countdown',
      'lead-in 5-1: 5 planks | exercise 30-1: 30 begin + planks-cue, 6 last-few-seconds, 3 countdown | lead-out 10-1',
      'lead-in 5-1: 5 cooldown-1 | cooldown 30-1: 30 begin + cooldown-1-cue, 3 countdown',
    ]);
    // Transitions count towards what went before them; the opening isn't workout time.
    expect(workout.totalCircuitSeconds).toBe(315);
    // The 5 seconds leading to squats fall to the warm-up, 30 + 5. Exercise holds six exercises
    // and a break, 210, five transitions among them, 25, the lead-out, 10, and the transition to
    // the cool-down, 5.
    expect(workout.totalCircuitEstimates).toEqual({ 'warm-up': 35, exercise: 250, cooldown: 30 });
    // Only the warm-up's 30 seconds precede it, since the opening of 8 isn't counted.
    expect(workout.getExercise(1).secondsList![0].totalTimeIndex).toBe(30);
  });

  it('of seven minutes has ten seconds between its exercises and announces the last one', () => {
    // The settings ask for 5 seconds of transition and for a warm-up, but this workout gets 10 and
    // none.
    const workout = createWorkout({ slug: 'seven-minutes', exercises: exercises('jumps', 'wall-sit', 'crunches') });
    expect(wholeTimeline(workout)).toEqual([
      'lead-in 8-1: 8 here-we-go-great-workout, 3 jumps | exercise 30-1: 30 begin + jumps-cue, 10 next + wall-sit, 3 countdown',
      'lead-in 10-1: 10 wall-sit | exercise 30-1: 30 begin + wall-sit-cue, 10 your-last-exercise-is + crunches, 3 countdown',
      'lead-in 10-1: 10 crunches | exercise 30-1: 30 begin + crunches-cue, 6 last-few-seconds, 3 countdown',
    ]);
  });

  it('of yoga changes sides and is otherwise quiet', () => {
    const workout = createWorkout(
      {
        category: 'yoga',
        timingStyle: 'circuit',
        exercises: [exercise('dog'), exercise('warrior', { switchOption: true })],
      },
      { settings: { userYogaRounds: 2, shouldShuffleExercises: true } },
    );
    const dog = 'lead-in 5-1: 5 dog | exercise 20-1: 20 begin + dog-cue';
    // The pose lasts 20 seconds, so the sides change after 10 of them and "begin" comes at 9.
    const warrior =
      'lead-in 5-1: 5 warrior | exercise 20-11: 20 begin + warrior-cue | lead-in 5-1: 5 change | exercise 10-1: 9 begin';
    expect(wholeTimeline(workout)).toEqual([
      'lead-in 8-1: 8 welcome-back, 3 dog | exercise 20-1: 20 begin + dog-cue',
      warrior,
      dog,
      warrior,
    ]);
  });

  it('of a goal plan takes its numbers from the length of the plan', () => {
    const workout = createWorkout({
      plan: 'stronger',
      recommendedLength: 15,
      defaultExerciseLength: 25,
      exercises: Array.from({ length: 30 }, (_, k) => exercise(`move-${k + 1}`)),
      warmupExercises: exercises('a', 'b', 'c', 'd'),
      cooldownExercises: exercises('x', 'y', 'z'),
    });
    const played = slugs(workout.getExercises());
    // Of four warm-ups three are played, and of thirty moves twenty; the three cool-downs are
    // repeated to fill five places.
    expect(played).toMatch(/^a b c break move-1 move-2 .* move-20$/);
    expect(slugs(workout.staticCooldowns)).toBe('x y z x y');
    // Only a break of exactly 30 seconds is announced with its length, so one of 25 gets the
    // general line.
    expect(writeDown(playedItem(workout, 3, 800))).toEqual([
      'exercise 25-1: 25 take-break, 8 next + move-1, 3 countdown',
    ]);
    expect(writeDown(playedItem(workout, 4, 770))).toEqual([
      'lead-in 5-1: 5 move-1',
      'exercise 25-1: 25 begin + move-1-cue, 8 next + move-2, 3 countdown',
    ]);
  });
});

describe('an exercise of a workout with a time limit', () => {
  const plankAndSquats = [exercise('plank', { switchOption: true }), ...exercises('squats', 'lunges')];
  const noWarmup = { shouldPerformWarmUp: false };

  it('changes sides halfway, and shows what it needs to show', () => {
    const workout = createWorkout(
      { exercises: [...exercises('lunges'), ...plankAndSquats] },
      { settings: { ...noWarmup, userWorkoutLength: 20 } },
    );
    const seconds = playedItem(workout, 1, 900);
    expect(writeDown(seconds)).toEqual([
      'lead-in 5-1: 5 plank',
      'exercise 30-16: 30 begin + plank-cue',
      'lead-in 5-1: 5 change',
      'exercise 15-1: 14 begin, 10 next + squats, 3 countdown',
    ]);
    // Gives places in the list, not timer values: 0 to 4 are the transition, 5 to 19 the first
    // side, 20 to 24 the change and 25 to 39 the second side. Place 30 is therefore timer value
    // 10.
    const places = (test: (second: (typeof seconds)[number]) => unknown) =>
      seconds.flatMap((s, k) => (test(s) ? [k] : []));
    expect(places((second) => second.videoUrl)).toEqual([0]);
    expect(places((second) => second.workoutExerciseBegin && second.preload)).toEqual([5]);
    expect(places((second) => second.changeSides)).toEqual([20]);
    expect(places((second) => second.nextExercisePreview)).toEqual([30, 31, 32, 33, 34, 35, 36, 37, 38, 39]);
    expect(places((second) => second.nextExercisePreviewUrl?.endsWith('/middle-frame/squats.jpg'))).toEqual([30]);
    expect(places((second) => second.calculateNext)).toEqual([39]);
  });

  // Half of 20 minutes is 600 seconds, which lies between the start at 610 and the end at 580.
  // With 10 minutes, 300 lies between 310 and 280 too, but the rule wants more than 10.
  it.each([
    ['half of the workout is over', 20, 610, {}, '10 next + lunges + youve-got-this, 3 countdown'],
    [
      'that is so, but nobody wants to be cheered',
      20,
      610,
      { shouldPlayMotivationalAudio: false },
      '10 next + lunges, 3 countdown',
    ],
    ['the workout is short', 10, 310, {}, '10 next + lunges, 3 countdown'],
  ])('cheers when %s', (_, userWorkoutLength, remaining, settings, said) => {
    const workout = createWorkout({}, { settings: { ...noWarmup, userWorkoutLength, ...settings } });
    const lastLine = writeDown(playedItem(workout, 0, remaining)).at(-1);
    expect(lastLine).toBe(`exercise 30-1: 30 begin + squats-cue, ${said}`);
  });

  it('leads to the cool-downs when only they have time left', () => {
    const workout = createWorkout({}, { settings: noWarmup });
    // Two cool-downs of 35 seconds, ten on the way to them, and the exercise itself.
    const last = playedItem(workout, 1, 35 + 10 + 70);
    expect(writeDown(last)).toEqual([
      'lead-in 5-1: 5 lunges',
      'exercise 30-1: 30 begin + lunges-cue, 6 last-few-seconds, 3 countdown',
      'lead-out 10-1',
    ]);
    // The image address is set on one second only, the one where the preview starts, so find leads
    // straight to it.
    const preview = last.find((second) => second.nextExercisePreviewUrl)!;
    expect(preview).toMatchObject({ seconds: 10, nextExercisePreview: false, cooldownNextPreview: true });
    expect(preview.nextExercisePreviewUrl).toContain(workout.staticCooldowns[0].slug);

    // Five seconds more are enough for another exercise, so the lead-out disappears and the
    // preview shows an exercise instead of a cool-down.
    const lastButOne = playedItem(workout, 1, 35 + 10 + 70 + 5);
    expect(lastButOne.at(-1)).toMatchObject({ timerType: 'exercise', nextExercisePreview: true });
  });

  it('may be seen to reach zero when the time runs out within it', () => {
    const workout = createWorkout({}, { settings: { ...noWarmup, shouldPerformCooldown: false } });
    expect(playedItem(workout, 1, 20).at(-1)).toMatchObject({ seconds: 0, maxSeconds: 30, timerType: 'exercise' });
  });

  it('starts at once, with its video and its name, when the member wants no transition', () => {
    const workout = createWorkout({}, { settings: { ...noWarmup, leadInBreakSeconds: 0 } });
    const [first] = playedItem(workout, 1, 250);
    // Without a transition nothing has started the video or said the name before, so second 30
    // does both, and "begin" is left out.
    expect(first).toMatchObject({ seconds: 30, videoTimingType: 'start', workoutExerciseBegin: true });
    expect(writeDown([first])).toEqual(['exercise 30-30: 30 lunges + lunges-cue']);
  });

  it.each([
    [
      'counted',
      { timing: 'rep', repCount: 12 },
      'plank + number-twelve + x-reps',
      'exercise 10-1: 10 begin + plank-cue',
    ],
    [
      'counted on each side',
      { timing: 'rep', repCount: 21, switchOption: true },
      'plank + number-twenty + number-one + x-reps + x-per-side',
      'exercise 10-1: 10 begin + plank-cue',
    ],
    [
      'timed',
      { timing: 'time', exerciseLength: 45 },
      'plank + number-forty + number-five + x-seconds',
      'exercise 45-1: 45 begin + plank-cue, 15 next + squats, 3 countdown',
    ],
    // No trainer has recorded "seventeen".
    [
      'timed oddly',
      { timing: 'time', exerciseLength: 17 },
      'plank',
      'exercise 17-1: 17 begin, 6 next + squats, 3 countdown',
    ],
  ] as const)('is announced with its length when it is %s', (_, timing, announced, played) => {
    const workout = createWorkout(
      { exercises: [exercise('plank', timing), ...exercises('squats')] },
      { settings: noWarmup },
    );
    // Repetitions get a plain countdown from 10, without preview, spoken countdown or change of
    // sides. The 17-second plank also loses its cue, which needs more than 19 seconds.
    expect(writeDown(playedItem(workout, 0, 250))).toEqual([`lead-in 5-1: 5 ${announced}`, played]);
  });

  it('says in other languages only what is recorded there', () => {
    const timed = exercise('plank', { timing: 'time', exerciseLength: 40, switchOption: true });
    const workout = createWorkout(
      { exercises: [timed, ...exercises('squats')] },
      { language: 'de', settings: { ...noWarmup, userWorkoutLength: 20 } },
    );
    const script = ['lead-in 5-1: 5 plank', 'exercise 40-21: 40 begin', 'lead-in 5-1: 5 change'];
    // In English this moment would also bring the cheer, since 600 lies within the exercise.
    const halfTime = playedItem(workout, 0, 610);
    expect(writeDown(halfTime)).toEqual([...script, 'exercise 20-1: 19 begin, 13 next + squats, 3 countdown']);
    expect(halfTime[0].audioUrl).toEqual(['https://assets.example/voices/de/lumi/plank.mp3']);
    // slice(0, 4) ends with the second side and leaves out whatever follows it. The
    // last-few-seconds line is missing because motivates accepts English only.
    expect(writeDown(playedItem(workout, 0, 70)).slice(0, 4)).toEqual([
      ...script,
      'exercise 20-1: 19 begin, 3 countdown',
    ]);
  });

  it('beeps, or counts down in silence, as the member prefers', () => {
    const countdown = (countdownAudioStyle: 'beeps' | 'none') => {
      const workout = createWorkout({ exercises: plankAndSquats }, { settings: { ...noWarmup, countdownAudioStyle } });
      return writeDown(playedItem(workout, 0, 250)).slice(2);
    };
    expect(countdown('beeps')).toEqual([
      'lead-in 5-1: 5 beep-change',
      'exercise 15-1: 14 begin, 10 next + squats, 3 beep-sequence',
    ]);
    // The change of sides is still spoken: there, every style but beeps gets the voice.
    expect(countdown('none')).toEqual(['lead-in 5-1: 5 change', 'exercise 15-1: 14 begin, 10 next + squats']);
  });
});

describe('a rest break after an exercise', () => {
  it('is as long as the member wants, and announces the exercise behind it', () => {
    const workout = createWorkout({}, { settings: { shouldPerformWarmUp: false, breakLength: 45 } });
    playedItem(workout, 1, 200);
    // playedItem leaves the workout on lunges at index 1; with onBreak set, the rest follows that
    // exercise, so planks come next.
    workout.onBreak = true;
    const { slug, secondsList } = workout.getBreakWithSeconds();
    expect(slug).toBe('break');
    // The preview starts at 10 although the break lasts 45 seconds, because its second is looked
    // up by the index of the exercise just done, not by the length of the break.
    expect(writeDown(secondsList)).toEqual(['exercise 45-1: 45 take-break, 10 next + planks, 3 countdown']);
    expect(secondsList![0]).toMatchObject({ videoUrl: 'https://assets.example/video/ios/break.mp4', isLoggable: true });
  });
});
