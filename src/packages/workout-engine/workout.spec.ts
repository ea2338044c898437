/*
 * Checks a workout as a whole, from the kind its record describes to the last seconds of its
 * cool-downs. Most cases create a sample workout, put it at a moment by setting index, second and
 * remaining time directly, and then read what it decides. No clock runs, so the numbers in a case
 * have to fit the lengths of the sample's items.
 */
import { describe, expect, it, vi } from 'vitest';
import type { WorkoutSettings } from './records';
import { createWorkout, exercise, exercises, slugs, writeDown } from './testing/sample-workout';

describe('the kind of a workout', () => {
  // Only the fields named in a row are compared. The rows pin what outranks what: yoga beats a
  // stored circuit style, a "seven-" slug beats a stored standard style, and an allowance in the
  // record beats the one derived from the kind.
  it.each([
    ['a plain one', {}, { timingStyle: 'standard', allowShuffle: true, allowWarmup: true, allowRestBreaks: true }],
    [
      'yoga, whatever its style',
      { category: 'yoga', timingStyle: 'circuit' },
      { timingStyle: 'yoga', allowWarmup: false },
    ],
    ['old custom yoga', { category: 3 }, { isYogaSequence: true, allowShuffle: false }],
    ['seven minutes', { slug: 'seven-abs', timingStyle: 'standard' }, { timingStyle: 'seven', allowShuffle: true }],
    ['stretching', { category: 'stretching' }, { isStretching: true, allowRestBreaks: false, allowShuffle: true }],
    ['its own allowances', { category: 'yoga', allowWarmup: true }, { allowWarmup: true }],
    ['a kids’ workout', { exercises: exercises('hop-kids') }, { isKids: true }],
  ])('%s', (_, record, expected) => {
    expect(createWorkout(record)).toMatchObject(expected);
  });

  // A leading "-" isn't enough for a custom workout: without a capital letter the log takes the
  // category.
  it.each([
    ['-MxYz1', 'custom'],
    ['-all-small', 'strength'],
    ['morning', 'strength'],
  ])('is logged by its slug %s as %s', (slug, type) => {
    expect(createWorkout({ slug, category: 'strength' }).log.type).toBe(type);
  });

  it('takes its breaks from the kids when it is for them', () => {
    expect(createWorkout({ isKids: true }).break.slug).toBe('rest-break-kids');
  });

  it('tells the player how long the poses of a yoga sequence are', () => {
    expect(createWorkout({ category: 'yoga', defaultExerciseLength: 35 }).workoutSettings.poseLength).toBe(35);
  });
});

describe('the playlist', () => {
  it('goes round', () => {
    const workout = createWorkout({ allowWarmup: false });
    expect([workout.previousIndex(0), workout.nextIndex(2), workout.previousIndex(2), workout.nextIndex(0)]).toEqual([
      2, 0, 1, 1,
    ]);
  });

  it('stays the same list for the screens until something in it changes', async () => {
    // Loaded files get a different address, which shows in the entries below.
    const preload = async (url: string) => `file:${url}`;
    const workout = createWorkout({}, { options: { preload: { audio: preload, video: preload, image: preload } } });
    const before = workout.getPlaylistEntries();
    expect(before[0]).toEqual({
      name: 'WARMUP-1',
      url: 'https://assets.example/images/exercises/standard/middle-frame/warmup-1.jpg',
      isBreak: false,
      isDownloaded: false,
    });
    // Neither the default assets nor a move to another item changes what an entry shows, so the
    // very same array must come back.
    await workout.assets.preloadDefaults();
    workout.currentExerciseIndex = 1;
    expect(workout.getPlaylistEntries()).toBe(before);

    await workout.getExercise(0).preloadAssets();
    const after = workout.getPlaylistEntries();
    expect(after[0]).toMatchObject({ isDownloaded: true, url: expect.stringMatching(/^file:/) });
    // Only the loaded item gets a new entry; the others keep their identity, not just their
    // content.
    expect(after.slice(1).every((entry, index) => entry === before[index + 1])).toBe(true);
  });

  it('loses its warm-ups when they are done, for good', () => {
    const workout = createWorkout();
    // Initializing again must not bring the warm-ups back.
    workout.removeWarmupsFromPlaylists();
    workout.initializeWorkout();
    expect(slugs(workout.getExercises())).toBe('squats lunges planks');
  });
});

describe('changed settings', () => {
  /** A workout in the middle of its second round. */
  function playing(record: Parameters<typeof createWorkout>[0], language = 'en') {
    const settings = { userCircuitRounds: 2, shouldPerformWarmUp: false };
    const preload = async (url: string) => url;
    const options = { preload: { audio: preload, video: preload, image: preload } };
    const workout = createWorkout(record, { settings, language, options });
    workout.onInitialLeadInBreak = false;
    workout.buildAllSeconds();
    workout.currentExerciseIndex = 5;
    workout.currentExerciseSecond = 20;
    return workout;
  }
  // Gives the item that is on and the count its current second shows. Index 20 lies 15 seconds
  // behind a transition of 5, so an exercise of 30 shows 15.
  const place = (workout: ReturnType<typeof playing>) => {
    const { slug, secondsList } = workout.getExercise(workout.currentExerciseIndex);
    return `${slug} ${secondsList![workout.currentExerciseSecond].seconds}`;
  };

  // A new voice or transition keeps the member's count. Another length or order starts an item
  // afresh: 5 is the first count of its transition.
  it.each<[string, object, Partial<WorkoutSettings>, string]>([
    ['another voice', {}, { trainerVoice: 'orvik' }, 'lunges 15'],
    ['a longer transition', {}, { leadInBreakSeconds: 10 }, 'lunges 15'],
    ['a fixed transition', { slug: 'seven-minutes' }, { countdownAudioStyle: 'beeps' }, 'lunges 20'],
    ['another length', {}, { exerciseLength: 40 }, 'lunges 5'],
    ['a shuffled order', {}, { shouldShuffleExercises: true }, 'squats 5'],
  ])('with %s', (_, record, changes, expected) => {
    const workout = playing({ timingStyle: 'circuit', ...record });
    // The slug turns the circuit into "seven", whose transition takes 10 seconds: index 20 is then
    // 10 seconds into the exercise and shows 20.
    expect(place(workout)).toBe(workout.timingStyle === 'seven' ? 'lunges 20' : 'lunges 15');
    workout.updateWorkoutSettings(changes);
    expect(place(workout)).toBe(expected);
  });

  it('are spoken by the new voice at once, warm-ups and breaks included', () => {
    const workout = createWorkout();
    // The new voice makes the workout load files; the stub keeps that from doing anything.
    vi.spyOn(workout.assets, 'preloadAsset').mockResolvedValue(undefined);
    workout.updateWorkoutSettings({ trainerVoice: 'orvik' });
    const spoken = [...workout.getExercises(), ...workout.staticCooldowns, workout.break].map(({ audio }) => audio);
    // Comparing the leftovers with an empty list makes a failure name the addresses that kept the
    // old voice.
    expect(spoken.filter((url) => !url.includes('/voices/en/orvik/'))).toEqual([]);
  });

  it('never choose the English voice for another language', () => {
    expect(
      playing({ timingStyle: 'circuit' }, 'de').updateWorkoutSettings({ trainerVoice: 'orvik' }).trainerVoice,
    ).toBe('lumi');
  });

  it('don’t send a member who cools down back to the exercises', () => {
    // Ten minutes give the sample at least three cool-downs, so index 2 exists.
    const workout = createWorkout({}, { settings: { userWorkoutLength: 10 } });
    workout.removeExercisesAndStartCooldown();
    workout.currentExerciseIndex = 2;
    workout.updateWorkoutSettings({ countdownAudioStyle: 'beeps', shouldShuffleExercises: true });
    expect(workout.getExercise(workout.currentExerciseIndex).slug).toBe('cooldown-3');
  });
});

describe('the end of a workout with a time limit', () => {
  it('is near when the next exercise is the last one', () => {
    const workout = createWorkout({ allowWarmup: false }, { settings: { shouldPerformWarmUp: false } });
    // Two exercises of 30 seconds with transitions of 5 take exactly 70. The limit itself still
    // counts as near, one second more doesn't.
    workout.totalTimeRemaining = 70;
    expect(workout.isOnSecondToLastExercise()).toBe(true);
    workout.totalTimeRemaining = 71;
    expect(workout.isOnSecondToLastExercise()).toBe(false);
  });

  it('is judged by the exercise that is on, not by the one before it', () => {
    const sided = exercise('plank', { switchOption: true });
    const workout = createWorkout({ allowWarmup: false, exercises: [...exercises('squats'), sided] });
    // During the opening its 8 seconds are added to the time left. With 48 instead of 40, the
    // plank would leave 7 seconds and not be the last.
    workout.onInitialLeadInBreak = false;
    workout.totalTimeRemaining = 40;
    workout.currentExerciseSecond = 1;
    workout.currentExerciseSecond = 0;
    // Squats take 35 of the 40 seconds. Less the one that is subtracted, 4 remain, and more than 1
    // means that another exercise may begin.
    expect(workout.isOnLastExercise).toBe(false);
    workout.currentExerciseIndex = 1;
    workout.buildBufferSeconds();
    // The change of sides makes the plank 5 seconds longer, so it uses up all 40. The answer given
    // for the squats must not be carried over to it.
    expect(workout.isOnLastExercise).toBe(true);
  });

  it('gives every cool-down its full announcement', () => {
    const workout = createWorkout();
    workout.onInitialLeadInBreak = false;
    // Room for two cool-downs of 30 seconds, each with a transition of 5.
    workout.totalTimeRemaining = 70;
    workout.currentExerciseIndex = 3;
    workout.removeExercisesAndStartCooldown();
    // The list now holds only cool-downs, so the old index 3 would point past its end.
    workout.currentExerciseIndex = 0;
    workout.buildBufferSeconds();
    // Entry 1 is the stretch of the cool-down itself. The first one announces the second with 10
    // seconds left; the second has nothing to announce.
    expect(workout.getExercises().map(({ secondsList }) => writeDown(secondsList)[1])).toEqual([
      'cooldown 30-1: 30 begin + cooldown-1-cue, 10 your-last-exercise-is + cooldown-2, 3 countdown',
      'cooldown 30-1: 30 begin + cooldown-2-cue, 3 countdown',
    ]);
  });
});
