/*
 * Exercises the workout player on simulated time. A test builds a `Diary`, loads a sample record
 * into its player, works the controls and moves the clock on second by second; it then compares
 * what the diary noted (seconds shown, names in order, events) with the player's own counters and
 * snapshot. The player advances by a one-second interval, so the first second appears one second
 * after `play()`, and a test has to wait before it looks at a new item. Loading is asynchronous:
 * tests with slow files must advance the clock while the load is still pending, or it would never
 * finish.
 */
import { resolveObjectURL } from 'node:buffer';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { ContentWorkout } from '../../kv-api/records';
import type { WorkoutRecord } from '../records';
import { exercise, exercises } from '../testing/sample-workout';
import { Diary, sampleContent, sampleRecord } from './testing/diary';

/** The opening transition is shown and not counted. */
const OPENING = 8;

describe('the workout player', () => {
  beforeEach(() => {
    // The interval of the loop, the scheduled end and the clip timeout all run on these timers, so
    // they have to be fake before a player is made.
    vi.useFakeTimers();
    // `skip()` and refused settings write to the debug console.
    vi.spyOn(console, 'debug').mockImplementation(() => {});
  });
  afterEach(() => {
    vi.restoreAllMocks();
    // `download()` replaces the global `fetch`; left in place, it would answer the tests that
    // follow.
    vi.unstubAllGlobals();
    vi.useRealTimers();
  });

  /** A workout of ten minutes with breaks, played for 3:20. */
  async function inTheMiddle(record = {}) {
    // The length 10 is handed to the load and so holds for this workout alone; the usual length
    // stays at its default of 5. Of the 200 seconds shown, 192 count as completed.
    const diary = new Diary();
    await diary.load(record, 10);
    diary.player.play();
    diary.wait(200);
    return diary;
  }

  describe.each([
    ['standard', {}],
    ['circuit', { timingStyle: 'circuit' }],
    ['yoga', { category: 'yoga' }],
  ])('in the middle of a %s workout', (_style, record) => {
    // The third entry is the number of seconds expected to show in the ten after the interference.
    // It is left out where the workout plays on, which means 10.
    it.each<[string, (diary: Diary) => unknown, number?]>([
      ['a pause', (diary) => diary.player.pause(), 0],
      ['a skip', (diary) => diary.player.skip()],
      ['a step back', (diary) => diary.player.previous()],
      ['a jump', (diary) => diary.player.playExercise(1)],
      ['another length', (diary) => diary.player.setWorkoutLength(12)],
      ['the loss of the network', (diary) => diary.player.toggleOnline(false)],
      [
        'other settings, which need a pause',
        (diary) => {
          // Settings are refused while the workout plays, so without the pause this case would
          // change nothing and still pass.
          diary.player.pause();
          diary.player.updateWorkoutSettings({ exerciseLength: 40, shouldPlayRestBreaks: false });
          diary.player.play();
        },
      ],
    ])('%s loses no second and counts none twice', async (_name, interfere, secondsWhilePaused) => {
      const diary = await inTheMiddle(record);
      const { player } = diary;
      // Not awaited: `setWorkoutLength()` is async but awaits nothing itself, so the new length is
      // in force when the call returns.
      interfere(diary);
      diary.wait(10);
      expect(diary.secondsShown).toBe(200 + (secondsWhilePaused ?? 10));
      // Resumes the paused cases. For the others `isPlaying` is still true, so no second loop is
      // started and no second is shown twice.
      player.play();
      diary.playToTheEnd();
      // The player's count and the log's count must both equal the seconds seen less the opening,
      // however the workout was disturbed.
      expect(player.totalTimeCompleted).toBe(diary.secondsShown - OPENING);
      expect(player.workout?.log.totalTimeCompleted).toBe(player.totalTimeCompleted);
      // Both the timer and the member can end a workout. The end is scheduled only if none is
      // pending, and `end()` does nothing once `playable` is gone.
      expect(diary.events.filter((event) => event === 'end')).toHaveLength(1);
    });
  });

  it('goes on at the same second after a pause, and stays paused through a skip', async () => {
    const diary = await inTheMiddle();
    const { player } = diary;
    player.pause();
    const { exerciseName, exerciseTime } = player.workoutPlayerState;
    diary.wait(60);
    // After a pause the loop gets no position and goes on from `currentExerciseSecond`; a position
    // of 0 would begin the exercise again.
    player.play();
    diary.wait(1);
    expect(player.workoutPlayerState).toMatchObject({ exerciseName, exerciseTime });

    player.pause();
    // `playExercise()` sets the item and its second 0, but restarts the loop only if `isPlaying`
    // is true, which the pause has ended.
    player.skip();
    diary.wait(60);
    // 200 seconds before the first pause and one after it; the minute behind the skip adds none.
    expect(diary.secondsShown).toBe(201);
    player.play();
    diary.wait(1);
    expect(player.workoutPlayerState).toMatchObject({ exerciseTime: 5, timerType: 'lead-in' });
  });

  it.each([
    ['standard', {}],
    ['circuit', { timingStyle: 'circuit' }],
  ])('never skips an item unseen, however late the tap: %s', async (_style, record) => {
    // A fresh workout for each moment of the tap, from second 10 to 109, so that taps also fall on
    // the change between two items. There the next item has already begun while the screen shows
    // the old one; `isAheadOfScreen` then makes `skip()` refresh the snapshot only, instead of
    // moving on a second time.
    for (let second = 10; second < 110; second++) {
      const diary = new Diary();
      await diary.load(record);
      diary.player.play();
      diary.wait(second);
      // Has to be read before the skip, which replaces the snapshot.
      const { nextExerciseName: announced } = diary.player.workoutPlayerState;
      diary.player.skip();
      // The second is part of both objects only so that a failure tells which tap went wrong.
      expect({ second, shown: diary.player.workoutPlayerState.exerciseName }).toEqual({ second, shown: announced });
      diary.wait(1);
      expect(diary.player.workoutPlayerState).toMatchObject({ exerciseName: announced, exerciseTime: 5 });
    }
  });

  it('waits for the play button after a skip before the start', async () => {
    const diary = new Diary();
    await diary.load();
    // Moves to index 1 without starting the loop, since nothing plays yet. The later `play()`
    // starts that item from its first second.
    diary.player.skip();
    diary.wait(5);
    expect(diary.secondsShown).toBe(0);
    diary.player.play();
    diary.wait(1);
    expect(diary.player.workoutPlayerState).toMatchObject({ currentExerciseIndex: 1, exerciseTime: 5 });
  });

  it('refuses other settings while it plays', async () => {
    const { player } = await inTheMiddle();
    // Returns early with a debug message, so the default of 30 seconds stays.
    player.updateWorkoutSettings({ exerciseLength: 40 });
    expect(player.workoutSettings.exerciseLength).toBe(30);
  });

  it('keeps the length of this one workout when other settings change', async () => {
    const { player } = await inTheMiddle();
    player.pause();
    player.updateWorkoutSettings({ countdownAudioStyle: 'beeps' });
    expect(player.workout?.workoutLength).toBe(10);
    // Ten minutes are 600 seconds. 200 were shown, 8 of them the opening, so 192 are done and 408
    // are left. The settings setter works this out anew after each change.
    expect(player.totalTime).toBe(600 - 200 + OPENING);
    // Even a new usual length doesn't touch this workout: the length chosen at the load goes
    // first, and once a workout has played the setter no longer renews its length.
    player.updateWorkoutSettings({ userWorkoutLength: 15 });
    expect(player.workout?.workoutLength).toBe(10);
  });

  describe('when the time is up', () => {
    /** The last second but one has played: the end is due in a second. */
    async function beforeTheEnd() {
      const diary = new Diary({ shouldPerformCooldown: false, shouldPerformWarmUp: false });
      await diary.load({}, 1);
      diary.player.play();
      // The tick sets `scheduledEnd` when the second that comes next is the last one, outside a
      // lead-in. One more second of waiting therefore fires it.
      while (!diary.player.scheduledEnd) diary.wait(1);
      return diary;
    }

    // The third entry lists the events that may follow the interference. `pause()` stops the
    // interval but leaves the scheduled end alone, whereas ending or cancelling clears it. An end
    // left over from the old workout would otherwise close the one loaded after it.
    it.each<[string, (diary: Diary) => unknown, string[]]>([
      ['ends after the last second, even when that is paused', ({ player }) => player.pause(), ['end']],
      ['ends once when the member is quicker', ({ player }) => player.end(), ['end']],
      ['stays cancelled', ({ player }) => player.cancel(), ['cancel']],
      ['leaves the next workout alone', ({ player }) => player.loadWorkout(sampleRecord()), []],
    ])('%s', async (_name, interfere, events) => {
      const diary = await beforeTheEnd();
      await interfere(diary);
      diary.wait(5);
      expect(diary.events).toEqual(['begin', 'first exercise SQUATS', ...events]);
    });

    // The number is how often `stopAudio()` is called. When time is up while the workout plays,
    // the trainer may finish, hence 0. After a pause `isPlaying` is false, so the same scheduled
    // end cuts the sound once; an end by the member does so at once.
    it.each<[string, (diary: Diary) => unknown, number]>([
      ['lets the trainer count to the end', () => {}, 0],
      ['drops a countdown that is paused', ({ player }) => player.pause(), 1],
      ['interrupts the trainer when the member ends it', ({ player }) => player.end(), 1],
    ])('%s', async (_name, interfere, stops) => {
      const diary = await beforeTheEnd();
      // Set up only now, so that calls made on the way to this point don't count.
      const stopAudio = vi.spyOn(diary.player, 'stopAudio');
      interfere(diary);
      diary.wait(5);
      expect(stopAudio).toHaveBeenCalledTimes(stops);
    });

    it('ignores the controls of a workout that is over', async () => {
      const diary = await beforeTheEnd();
      // Fires the scheduled end, which clears `playable`. The controls below check it first and
      // return.
      diary.wait(1);
      const { secondsShown } = diary;
      diary.player.play();
      diary.player.skip();
      diary.player.previous();
      diary.player.playExercise(0);
      diary.wait(5);
      expect(diary.secondsShown).toBe(secondsShown);
    });
  });

  it('plays one workout at a time', async () => {
    const diary = await inTheMiddle();
    const stopAudio = vi.spyOn(diary.player, 'stopAudio');
    await diary.load({ exercises: exercises('hops') });
    // Opening a workout silences the one that plays, exactly once.
    expect(stopAudio).toHaveBeenCalledOnce();
    diary.wait(5);
    // The new workout waits for the play button. The diary goes on counting across both workouts,
    // so it stands at 200 here and at 205 after five more seconds.
    expect(diary.secondsShown).toBe(200);
    diary.player.play();
    diary.wait(5);
    expect(diary.secondsShown).toBe(205);
  });

  it.each([false, true])(
    'begins after all when play was pressed during a reload (cancelled: %s)',
    async (isCancelled) => {
      const { player } = new Diary();
      // `cancel()` reads the log and the files of the loaded workout, so there has to be one
      // before the reload begins.
      await player.loadWorkout(sampleRecord());
      player.api = { ...sampleContent, getKavoraWorkout: async () => sampleRecord() as ContentWorkout };
      const reload = player.loadWorkout('sample');
      // No workout is playable during the load, so the tap is only kept in `beginsOnceLoaded`.
      player.play();
      // Takes the kept tap back. The call needs no await, because `cancel()` does its work before
      // it returns its promise.
      if (isCancelled) void player.cancel();
      await reload;
      expect(player.isPlaying).toBe(!isCancelled);
      // A kept tap is good for one load: the next workout must not start by itself.
      await player.loadWorkout('sample');
      expect(player.isPlaying).toBe(false);
    },
  );

  // Index 3 is the lunges as long as the two warm-ups stand before the squats. Removing the
  // warm-ups shifts the list, so `playExercise()` corrects the index by what the removal returns;
  // without that the jump would land on a later item.
  it.each<[string, (diary: Diary) => void, string]>([
    ['plays on', () => {}, 'WARMUP-1 WARMUP-2 SQUATS'],
    ['jumps to the lunges', ({ player }) => player.playExercise(3), 'LUNGES PLANKS'],
  ])('drops the warm-ups when the member %s', async (_name, interfere, names) => {
    const diary = new Diary();
    await diary.load();
    interfere(diary);
    diary.player.play();
    diary.wait(90);
    expect(diary.names).toMatch(new RegExp(`^${names}`));
  });

  it('begins with the first exercise also behind fewer warm-ups than planned', async () => {
    const diary = new Diary();
    // Four warm-ups belong to ten minutes; the workout's own one can be repeated to three.
    await diary.load({ warmupExercises: exercises('stretch') }, 10);
    diary.player.play();
    diary.wait(130);
    // Where the exercises begin has to follow from the three warm-ups that are there. Reckoning
    // with the planned four would pass over the squats.
    expect(diary.names).toBe('STRETCH STRETCH STRETCH SQUATS');
  });

  it('takes a break after every fifth exercise, and none between two sides', async () => {
    const diary = new Diary({ shouldPerformWarmUp: false });
    const sides = exercises('a', 'b', 'c', 'd', 'kick-left', 'kick-right', 'e');
    await diary.load({ exercises: sides }, 10);
    diary.playToTheEnd();
    // The fifth exercise is the left kick, so the break moves behind the right one. Counting then
    // starts again: E, A, B, C and D make five, and the next break follows although the list has
    // begun anew in between.
    expect(diary.names).toMatch(/^A B C D KICK-LEFT KICK-RIGHT BREAK E A B C D BREAK KICK-LEFT/);
  });

  it('moves on behind a break also when the workout has become shorter meanwhile', async () => {
    const diary = new Diary({ shouldPerformWarmUp: false, breakFrequency: 2 });
    await diary.load({}, 10);
    diary.player.play();
    while (!diary.player.onBreak) diary.wait(1);
    diary.wait(5);
    // Given while the workout plays, the length is for this workout alone. The list is rebuilt
    // during the break, and the item after the break must still be found in the shorter one.
    await diary.player.setWorkoutLength(2);
    diary.playToTheEnd();
    expect(diary.names).toBe('SQUATS LUNGES BREAK PLANKS COOLDOWN-1');
  });

  it('ends the exercises with a skip on the way to the cool-downs', async () => {
    const diary = new Diary();
    await diary.load();
    diary.player.play();
    while (!diary.player.workoutPlayerState.showLeadOut) diary.wait(1);
    // In the lead-out the next thing is the first cool-down, so the skip must go there and not to
    // another exercise.
    diary.player.skip();
    diary.wait(1);
    expect(diary.player.workoutPlayerState).toMatchObject({
      exerciseName: 'COOLDOWN-1',
      isCooldown: true,
      exerciseTime: 5,
    });
  });

  it.each<[string, Partial<WorkoutRecord>, string]>([
    ['yoga that allows warm-ups', { category: 'yoga', allowWarmup: true }, 'SQUATS LUNGES PLANKS'],
    ['"seven" by its style alone', { timingStyle: 'seven' }, 'WARMUP-1 SQUATS LUNGES PLANKS'],
    [
      'a plan that names none',
      { plan: 'fitter', workoutLength: 15, defaultExerciseLength: 300 },
      'BREAK SQUATS LUNGES',
    ],
  ])('ends without cool-downs where there are none: %s', async (_name, record, names) => {
    const diary = new Diary();
    await diary.load(record);
    diary.playToTheEnd();
    // Compares the whole list, so an added cool-down fails the test just as a missing exercise
    // does.
    expect(diary.names).toBe(names);
  });

  it('goes to the end of the rounds when the one that plays is taken away', async () => {
    const diary = new Diary({ shouldPerformWarmUp: false, shouldPerformCooldown: false });
    await diary.load({ timingStyle: 'circuit' }, 3);
    // Index 9 exists in a list of three rounds only.
    diary.player.playExercise(9);
    diary.player.pause();
    // One round leaves three items. `renewLength()` limits the index to the last of them, 2, which
    // is the planks.
    await diary.player.setWorkoutLength(1);
    // This index is gone now, so the call is ignored and the planks stay.
    diary.player.playExercise(9);
    diary.playToTheEnd();
    expect(diary.names).toBe('PLANKS');
  });

  it('gives a plan the warm-ups of the length that the member chooses', async () => {
    const diary = new Diary();
    // Spreading the string gives nine warm-ups, enough that the supply doesn't limit the longer
    // workout.
    await diary.load({ plan: 'fitter', workoutLength: 15, warmupExercises: exercises(...'abcdefghi') });
    expect(diary.player.workout?.staticWarmups).toHaveLength(3);
    // A plan has no usual length, so this one is kept for the workout alone, though saving is the
    // default.
    await diary.player.setWorkoutLength(30);
    expect(diary.player.workout?.staticWarmups).toHaveLength(9);
  });

  describe('gives the memory of its files back', () => {
    /** Answers which kinds of files of the loaded workout are still in memory. */
    async function download() {
      vi.stubGlobal('fetch', async () => new Response('file'));
      // Without the diary's own preload functions the files go through the stubbed `fetch` and are
      // held as object URLs.
      const diary = new Diary({}, { preload: undefined });
      await diary.load();
      const item = diary.player.currentExercise();
      const copies = Object.entries({ voice: item.audioUrl(), video: item.videoUrl() });
      // The URLs are noted now but looked up at each call: a revoked one resolves to `undefined`
      // and drops out of the answer.
      return { diary, inMemory: () => copies.filter(([, copy]) => resolveObjectURL(copy)).map(([kind]) => kind) };
    }

    it('at the end, but for the voice that congratulates', async () => {
      const { diary, inMemory } = await download();
      expect(inMemory()).toEqual(['voice', 'video']);
      diary.player.end();
      // `cancel()` keeps the voice files of a completed workout, because the congratulation is
      // queued just before the release.
      expect(inMemory()).toEqual(['voice']);
      await diary.load();
      // The kept voice goes with the next load, or each finished workout would leave its files
      // behind.
      expect(inMemory()).toEqual([]);
    });

    it.each<[string, (diary: Diary) => Promise<unknown>]>([
      ['at a cancel', ({ player }) => player.cancel()],
      ['when another workout is opened', (diary) => diary.load()],
    ])('%s', async (_name, leave) => {
      const { diary, inMemory } = await download();
      await leave(diary);
      expect(inMemory()).toEqual([]);
    });
  });

  describe('loading', () => {
    it('plans by the whole time also when the length is the member’s usual one', async () => {
      const diary = new Diary({ userWorkoutLength: 30 });
      await diary.load();
      expect(diary.player.workoutPlayerState).toMatchObject({ estimatedTotalTime: '30:00', isLastExercise: false });
      diary.player.play();
      diary.wait(60);
      // A minute into half an hour only warm-ups have played.
      expect(diary.names).toBe('WARMUP-1 WARMUP-2');
    });

    it.each([
      ['exercise', { exercises: [exercise('plank', { timing: 'time', exerciseLength: 1e9 })] }],
      ['pose', { category: 'yoga', defaultExerciseLength: 1e9 }],
    ])('bounds the length of a member’s own %s', async (_, record) => {
      const diary = new Diary({ shouldPerformWarmUp: false });
      await diary.load(record);
      diary.player.play();
      // The first second behind the opening, when the exercise itself is on the screen. Its length
      // is cut from a billion seconds to 600.
      diary.wait(OPENING + 1);
      expect(diary.player.workoutPlayerState.exerciseTotalTime).toBe(600);
    });

    it('bounds a length that came with the address', async () => {
      // Text is read as a number and kept between 1 and 60; what is no number, or not there, gives
      // the usual length of 5.
      for (const [length, minutes] of [
        ['20', 20],
        ['9000', 60],
        ['-3', 1],
        ['soon', 5],
        [undefined, 5],
      ] as const) {
        const diary = new Diary();
        const ready = vi.fn();
        // `onReady` is called during the load, so it has to be set before.
        diary.player.setEvents({ onReady: ready });
        await diary.load({}, length);
        expect(ready).toHaveBeenCalledWith(diary.player, minutes);
        expect(diary.player.workoutPlayerState).toMatchObject({ workoutLength: minutes, kvWorkoutReady: true });
        // A length from the address must not become the member's usual one.
        expect(diary.player.workoutSettings.userWorkoutLength).toBe(5);
      }
    });

    it('keeps the workout that was asked for last', async () => {
      const { player } = new Diary();
      let answerFirst: (record: ContentWorkout) => void = () => {};
      // Holds the first request open until the test answers it, after the second load is done.
      player.api!.getKavoraWorkout = () => new Promise((resolve) => (answerFirst = resolve));
      const first = player.loadWorkout('slow');
      await player.loadWorkout(sampleRecord({ slug: 'quick' }));
      answerFirst({ slug: 'slow', name: 'Slow', exercises: exercises('squats') });
      // The late load must also settle quietly; only then is it certain that it has replaced
      // nothing.
      await first;
      expect(player.workout?.slug).toBe('quick');
    });

    it('reports a workout that does not exist, and is not ready', async () => {
      const error = vi.spyOn(console, 'error').mockImplementation(() => {});
      const { player } = new Diary();
      // Resolves in spite of the failure: a load logs its error instead of rejecting.
      await player.loadWorkout('nowhere');
      expect(error).toHaveBeenCalledWith('get workout error', new Error('no workout for slug: nowhere'));
      expect(player.isReady).toBe(false);
    });

    it('is ready without its files, and says that they are missing', async () => {
      vi.spyOn(console, 'error').mockImplementation(() => {});
      const fail = async () => {
        throw new Error('offline');
      };
      const diary = new Diary({}, { preload: { audio: fail, video: fail, image: fail } });
      await diary.load();
      expect(diary.player.workoutPlayerState).toMatchObject({ preloadError: true, kvWorkoutReady: true });
    });

    it('waits for a slow line, but not for a file that gets no answer', async () => {
      const arriveAfter = (wait: number) => (url: string) =>
        new Promise<string>((resolve) => setTimeout(() => resolve(url), wait));
      const image = () => new Promise<never>(() => {});
      const diary = new Diary({}, { preload: { audio: arriveAfter(7000), video: arriveAfter(12_000), image } });
      // Awaiting here would hang, since the files arrive only when the clock is advanced below.
      void diary.load();
      // All that is said has arrived after 14 seconds. The clip comes later, and is not waited for.
      await vi.advanceTimersByTimeAsync(21_000);
      // With the next check this puts readiness between 21 and 23 seconds, though the picture
      // never answers. Giving up on it doesn't count as an error either.
      expect(diary.player.isReady).toBe(false);
      await vi.advanceTimersByTimeAsync(2000);
      expect(diary.player.workoutPlayerState).toMatchObject({ kvWorkoutReady: true, preloadError: false });
    });

    it('lets the files travel in the order in which they are needed', async () => {
      vi.spyOn(console, 'error').mockImplementation(() => {});
      const clips: string[] = [];
      const arrive = (url: string) => new Promise<string>((resolve) => setTimeout(() => resolve(url), 100));
      const video = (url: string) => {
        // Notes the bare name when a clip is requested, not when it arrives, so the array shows
        // the order of the requests.
        clips.push(url.replace(/.*\//, '').replace('.mp4', ''));
        return new Promise<string>((resolve) => setTimeout(() => resolve(url), 3000));
      };
      const diary = new Diary({}, { preload: { audio: arrive, video, image: arrive } });
      await Promise.all([diary.load({ exercises: exercises('a', 'b', 'c', 'd') }), vi.advanceTimersByTimeAsync(1000)]);
      // Long before the first clip is there.
      expect(diary.player.isReady).toBe(true);
      // Clips are fetched one after another: a second in, the first is still on its way and no
      // other has been asked for.
      expect(clips).toEqual(['warmup-1']);

      void diary.player.preloadAllWorkoutAssets();
      await vi.advanceTimersByTimeAsync(7000);
      // Eight seconds in all, with three for each clip: requests start at about 0, 3 and 6
      // seconds, and a fourth would come at about 9.
      expect(clips).toEqual(['warmup-1', 'warmup-2', 'break']);
      // The screen fetches the clip that plays, and the next one goes before all that was passed over.
      diary.player.play();
      // Behind two warm-ups, a and b, index 4 is c. The queue is put in a new order, so d goes
      // next, and a and b wait.
      diary.player.playExercise(4);
      await vi.advanceTimersByTimeAsync(20_000);
      expect(clips.slice(3, 5)).toEqual(['d', 'cooldown-1']);
    });

    it('waits for no warm-up that is switched off', async () => {
      const arrive = (url: string) => new Promise<string>((resolve) => setTimeout(() => resolve(url), 100));
      const video = (url: string) => new Promise<string>((resolve) => setTimeout(() => resolve(url), 3000));
      const diary = new Diary({ shouldPerformWarmUp: false }, { preload: { audio: arrive, video, image: arrive } });
      await Promise.all([diary.load(), vi.advanceTimersByTimeAsync(1000)]);
      // A clip takes 3000 ms, so being ready within 1000 leaves no room for waiting for one.
      expect(diary.player.isReady).toBe(true);
    });

    it('plays by settings that arrive while the files are on their way', async () => {
      const diary = new Diary();
      const loading = diary.load();
      // Goes into the settings without touching a workout, so the load under way picks it up. In
      // any language but English the voice "orvik" is replaced by "lumi".
      diary.player.setWorkoutSettings({ shouldPerformWarmUp: false, trainerVoice: 'orvik' }, 'de');
      await loading;
      expect(diary.player.workout?.workoutSettings).toMatchObject({ shouldPerformWarmUp: false, trainerVoice: 'lumi' });
      expect(diary.player.workoutPlayerState.exercises[0].name).toBe('SQUATS');
    });

    it('keeps the length of its yoga poses meanwhile', async () => {
      const diary = new Diary();
      const loading = diary.load({ category: 'yoga', defaultExerciseLength: 45 });
      diary.player.setWorkoutSettings({ poseLength: 20, userWeightInLbs: 200 }, 'en');
      await loading;
      // The 45 seconds of the workout's own win over the member's 20, while the weight, which the
      // workout doesn't set, is taken over.
      expect(diary.player.workout?.workoutSettings).toMatchObject({ poseLength: 45, userWeightInLbs: 200 });
    });
  });

  it('leaves the next clip alone when the member skips one that is about to rest', async () => {
    const diary = new Diary({ shouldPerformWarmUp: false });
    await diary.load({ exercises: [exercise('a', { videoTiming: [1500, 4000] }), ...exercises('b')] });
    diary.player.play();
    diary.wait(2);
    // `playExercise()` clears the pending clip timeout. Otherwise it would fire within the next
    // ten seconds and hold the clip of b.
    diary.player.skip();
    diary.wait(10);
    expect(diary.events).not.toContain('video held at 2500');
  });

  describe('the snapshot', () => {
    it('shows a rest break with what comes after it', async () => {
      const diary = new Diary({ shouldPerformWarmUp: false, breakFrequency: 2 });
      await diary.load({ exercises: [exercise('a'), exercise('b', { switchOption: true }), exercise('c')] });
      diary.player.play();
      while (!diary.player.onBreak) diary.wait(1);
      // `onBreak` turns true while the screen still shows the last second of b. The break itself
      // appears one tick later.
      diary.wait(1);
      expect(diary.player.workoutPlayerState).toMatchObject({
        exerciseName: 'BREAK',
        canChangeSides: false,
        nextExerciseName: 'C',
        isTimerReset: true,
      });
      diary.wait(1);
      expect(diary.player.workoutPlayerState.isTimerReset).toBe(false);
    });

    it('keeps the playlist while nothing in it changes', async () => {
      const diary = await inTheMiddle();
      // Lets the files arrive first, so that they can't alter the playlist between the two
      // snapshots.
      await diary.player.preloadAllWorkoutAssets();
      diary.wait(1);
      const { exercises: playlist, timeEstimates } = diary.player.workoutPlayerState;
      diary.wait(3);
      // Compares by identity: an equal copy would fail.
      expect(diary.player.workoutPlayerState.exercises).toBe(playlist);
      expect(diary.player.workoutPlayerState.timeEstimates).toBe(timeEstimates);
    });

    it('is reported once for all files of the workout', async () => {
      const diary = new Diary();
      await diary.load({}, 30);
      // Lets reports still pending from the load run out before the spy starts counting.
      await vi.runOnlyPendingTimersAsync();
      const stateChanged = vi.spyOn(diary.player, 'stateChanged');
      await diary.player.preloadAllWorkoutAssets();
      await vi.runOnlyPendingTimersAsync();
      expect(stateChanged).toHaveBeenCalledOnce();
    });

    it('shows no second early when the last file arrives', async () => {
      const diary = await inTheMiddle();
      const { exerciseTime } = diary.player.workoutPlayerState;
      await diary.player.preloadAllWorkoutAssets();
      // Runs what is due now without letting a second pass. The loop already points to the second
      // that comes next, and a report caused by a file must not show it early.
      await vi.advanceTimersByTimeAsync(0);
      expect(diary.player.workoutPlayerState.exerciseTime).toBe(exerciseTime);
    });

    it('says at once that the workout plays', async () => {
      const diary = new Diary();
      await diary.load();
      diary.player.play();
      // No wait comes before this: `play()` itself reports the new state, as the first tick is a
      // second away.
      expect(diary.player.workoutPlayerState).toMatchObject({ isPlaying: true, workoutStarted: true });
    });

    it('leads over to the cool-downs on the last exercise', async () => {
      const diary = new Diary();
      await diary.load();
      diary.player.play();
      while (!diary.player.workoutPlayerState.isLastExercise) diary.wait(1);
      // The offer of the cool-downs is checked at ten seconds left of the last exercise.
      while (diary.player.workoutPlayerState.exerciseTime !== 10) diary.wait(1);
      expect(diary.player.workoutPlayerState).toMatchObject({
        showNextExercise: false,
        showCooldownNext: true,
        firstCooldownExerciseName: 'COOLDOWN-1',
      });
    });
  });

  it('remembers no more than the last hour', async () => {
    const diary = new Diary({ shouldPerformWarmUp: false });
    // An exercise by repetitions isn't ended by the clock, so it can run far beyond the five
    // minutes of the workout.
    await diary.load({ exercises: [exercise('push-ups', { timing: 'rep' })] });
    diary.player.play();
    diary.wait(4000);
    // Of 4000 seconds played only the last 3600 are kept for the graph, while the total goes on to
    // 3992.
    expect(diary.player.secondsRecord).toHaveLength(3600);
    expect(diary.player.totalTimeCompleted).toBe(4000 - OPENING);
  });
});
