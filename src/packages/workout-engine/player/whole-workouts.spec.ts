/*
 * Plays complete workouts under a fake clock and checks what a member would have seen and heard.
 * Each test loads a record into a Diary, lets time pass, and compares the items, announcements,
 * events and logs that the diary wrote down. The first tests spell out whole workouts second by
 * second; the later ones run many combinations of records, settings and skips against general
 * rules. Loading has to be awaited before the clock is moved, because the clock advances
 * synchronously.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { WorkoutRecord, WorkoutSettings } from '../records';
import { exercise, exercises } from '../testing/sample-workout';
import { Diary, seededRandom } from './testing/diary';

describe('a whole workout', () => {
  beforeEach(() => {
    // The fixed start time makes the log's time stamps predictable. The fake timers must be in
    // place before a player sets any timer.
    vi.useFakeTimers({ now: new Date(2026, 2, 5, 7, 0, 0) });
    vi.spyOn(console, 'debug').mockImplementation(() => {});
  });
  afterEach(() => {
    // Also takes the silencing of console.debug back.
    vi.restoreAllMocks();
    vi.useRealTimers();
  });

  it('of five minutes repeats its exercises until the time is up', async () => {
    const diary = new Diary();
    await diary.load({ activityKey: 'strength_training', category: 'strength' });
    diary.playToTheEnd();
    // Each line is one item: its name, then its countdowns parted by bars, each with the numbers
    // at which something is said. The seconds add up to 38 for the first line, 45 for the one with
    // the lead-out and 35 for each of the other seven: 328, which is the 07:05:28 of the log.
    // Without the opening lead-in of 8 that leaves the 320 counted below, and 5.33 minutes are
    // logged as 5.5.
    expect(diary.lines).toEqual([
      'WARMUP-1 lead-in 8-1: 8 blank + here-we-go-warm-first-to-get-moving, 3 warmup-1 | warm-up 30-1: 30 begin + warmup-1-cue, 10 next + warmup-2, 3 countdown',
      'WARMUP-2 lead-in 5-1: 5 warmup-2 | warm-up 30-1: 30 begin + warmup-2-cue, 10 next + squats, 3 countdown',
      'SQUATS lead-in 5-1: 5 squats | exercise 30-1: 30 begin + squats-cue, 10 next + lunges, 3 countdown',
      'LUNGES lead-in 5-1: 5 lunges | exercise 30-1: 30 begin + lunges-cue, 10 next + planks, 3 countdown',
      'PLANKS lead-in 5-1: 5 planks | exercise 30-1: 30 begin + planks-cue, 10 next + squats, 3 countdown',
      'SQUATS lead-in 5-1: 5 squats | exercise 30-1: 30 begin + squats-cue, 10 next + lunges, 3 countdown',
      'LUNGES lead-in 5-1: 5 lunges | exercise 30-1: 30 begin + lunges-cue, 6 last-few-seconds, 3 countdown | lead-out 10-1',
      'COOLDOWN-1 lead-in 5-1: 5 cooldown-1 | cooldown 30-1: 30 begin + cooldown-1-cue, 10 your-last-exercise-is + cooldown-2, 3 countdown',
      'COOLDOWN-2 lead-in 5-1: 5 cooldown-2 | cooldown 30-1: 30 begin, 3 countdown',
    ]);
    // 320 seconds: the last cool-down is played to its end.
    expect(diary.logs).toEqual([
      {
        name: 'Sample',
        slug: 'sample',
        collectionSlug: 'mornings',
        type: 'strength',
        activityKey: 'strength_training',
        minutesCompleted: 5.5,
        calories: 36,
        createdOn: '2026-03-05 07:05:28',
        utcCreated: expect.any(String),
        timestampMillis: new Date(2026, 2, 5, 7, 5, 28).getTime(),
        heartRate: '{average: false, peak: false}',
        shouldSaveToHealth: true,
        savedToHealth: false,
      },
    ]);
    // The diary empties its list of spoken clips at each timer update, so what remains here was
    // queued after the last one.
    expect(diary.lastWords).toBe('congrats');
  });

  it('of two rounds rests between them', async () => {
    const diary = new Diary({ userCircuitRounds: 2 });
    await diary.load({ timingStyle: 'circuit' });
    diary.playToTheEnd();
    // The break has no lead-in, and the last round is announced during the last exercise before
    // it. All lines add up to 323 seconds; less the opening 8, that is the 315 below.
    expect(diary.lines).toEqual([
      'WARMUP-1 lead-in 8-1: 8 blank + here-we-go-warm-first-to-get-moving, 3 warmup-1 | warm-up 30-1: 30 begin + warmup-1-cue, 10 next + squats, 3 countdown',
      'SQUATS lead-in 5-1: 5 squats | exercise 30-1: 30 begin + squats-cue, 10 next + lunges, 3 countdown',
      'LUNGES lead-in 5-1: 5 lunges | exercise 30-1: 30 begin + lunges-cue, 10 next + planks, 3 countdown',
      'PLANKS lead-in 5-1: 5 planks | exercise 30-1: 30 begin + planks-cue, 12 last-round, 3 countdown',
      'BREAK exercise 30-1: 30 break, 10 next + squats, 3 countdown',
      'SQUATS lead-in 5-1: 5 squats | exercise 30-1: 30 begin + squats-cue, 10 next + lunges, 3 countdown',
      'LUNGES lead-in 5-1: 5 lunges | exercise 30-1: 30 begin + lunges-cue, 10 next + planks, 3 countdown',
      'PLANKS lead-in 5-1: 5 planks | exercise 30-1: 30 begin + planks-cue, 6 last-few-seconds, 3 countdown | lead-out 10-1',
      'COOLDOWN-1 lead-in 5-1: 5 cooldown-1 | cooldown 30-1: 30 begin + cooldown-1-cue, 3 countdown',
    ]);
    // 315 seconds, of which the break's 30 burn nothing.
    expect(diary.logs[0]).toMatchObject({ minutesCompleted: 5.5, calories: 32 });
  });

  it('of seven minutes leaves ten seconds between its exercises', async () => {
    const diary = new Diary();
    // The slug alone brings this format: the sample content offers warm-ups and cool-downs, yet
    // none are played, and the later lead-ins last 10 seconds instead of 5.
    await diary.load({ slug: 'seven-minutes' });
    diary.playToTheEnd();
    expect(diary.lines).toEqual([
      'SQUATS lead-in 8-1: 8 blank + here-we-go-great-workout, 3 squats | exercise 30-1: 30 begin + squats-cue, 10 next + lunges, 3 countdown',
      'LUNGES lead-in 10-1: 10 lunges | exercise 30-1: 30 begin + lunges-cue, 10 your-last-exercise-is + planks, 3 countdown',
      'PLANKS lead-in 10-1: 10 planks | exercise 30-1: 30 begin + planks-cue, 6 last-few-seconds, 3 countdown',
    ]);
    // 110 seconds.
    expect(diary.logs[0]).toMatchObject({ minutesCompleted: 2, calories: 12 });
  });

  it('of yoga changes sides', async () => {
    const diary = new Diary({ userYogaRounds: 2 });
    await diary.load({
      category: 'yoga',
      exercises: [exercise('dog'), exercise('warrior', { switchOption: true, videoTiming: [1500, 4000] })],
    });
    diary.playToTheEnd();
    // The 20 seconds are split at the change of sides: 20 to 11, a lead-in of 5, then 10 to 1.
    // With the first lead-in the item takes 30 seconds.
    const warrior =
      'WARRIOR lead-in 5-1: 5 warrior | exercise 20-11: 20 begin + warrior-cue | lead-in 5-1: 5 change | exercise 10-1: 9 begin';
    expect(diary.lines).toEqual([
      'DOG lead-in 8-1: 8 blank + welcome-back, 3 dog | exercise 20-1: 20 begin + dog-cue',
      warrior,
      'DOG lead-in 5-1: 5 dog | exercise 20-1: 20 begin + dog-cue',
      warrior,
    ]);
    // The clip rests in the pose, goes on at the change of sides, and rests again.
    const heldOnBothSides = ['video held at 2500', 'video on', 'video held at 7000'];
    // The dog has no video timing and adds no event. Each warrior adds three: the first hold at
    // 2500, the clip going on, and the second hold 4500 ms further, at 7000.
    expect(diary.events).toEqual(['begin', ...heldOnBothSides, ...heldOnBothSides, 'end']);
    // 105 seconds.
    expect(diary.logs[0]).toMatchObject({ minutesCompleted: 2, calories: 12 });
  });

  it('with counted exercises waits for the member', async () => {
    const diary = new Diary({ shouldPerformWarmUp: false, shouldPerformCooldown: false });
    await diary.load({ exercises: [exercise('push-ups', { timing: 'rep', repCount: 12 }), exercise('plank')] }, 1);
    diary.player.play();
    // The lead-in and the countdown take 18 of these 40 seconds; during the rest the last second
    // repeats. Of the 40, the opening 8 aren't counted, and the remaining 32 with the plank's 35
    // make the 67 below.
    diary.wait(40);
    diary.player.skip();
    diary.playToTheEnd();
    expect(diary.lines).toEqual([
      'PUSH-UPS lead-in 8-1: 8 blank + here-we-go-great-workout, 3 push-ups + number-twelve + x-reps | exercise 10-1: 10 begin + push-ups-cue | held',
      'PLANK lead-in 5-1: 5 plank | exercise 30-1: 30 begin + plank-cue, 6 last-few-seconds, 3 countdown',
    ]);
    // 67 seconds.
    expect(diary.logs[0]).toMatchObject({ minutesCompleted: 1 });
  });

  it('with counted exercises alone ends at the tap that follows its time', async () => {
    const exercises = [exercise('push-ups', { timing: 'rep', repCount: 12 })];
    const diary = new Diary({ shouldPerformWarmUp: false });
    await diary.load({ exercises });
    diary.player.play();
    // Four taps, 70 seconds apart, bring the workout to 280 seconds. Nobody taps after that, and a
    // counted exercise doesn't end by itself, so the cool-downs can follow only if the last tap
    // led to them. Otherwise playToTheEnd would give up with an error.
    for (let taps = 0; taps < 4; taps++) {
      diary.wait(70);
      diary.player.skip();
    }
    diary.playToTheEnd();
    expect(diary.names).toBe('PUSH-UPS COOLDOWN-1 COOLDOWN-2');

    const short = new Diary({ shouldPerformWarmUp: false, shouldPerformCooldown: false });
    await short.load({ exercises }, 1);
    short.player.play();
    short.wait(200);
    // No time passes between this tap and the check, so the log has to be written by then.
    short.player.skip();
    expect(short.logs).toHaveLength(1);
  });

  describe('plays each cool-down once', () => {
    // The numbers make every name unique, so a cool-down that comes twice can be told from two
    // different ones.
    const numbered = (name: string, count: number) => Array.from({ length: count }, (_, k) => exercise(`${name}-${k}`));
    const plan = {
      plan: 'fitter',
      warmupExercises: numbered('warm', 9),
      exercises: numbered('move', 39),
      cooldownExercises: numbered('calm', 10),
    };
    // CALM names come from the plan's own list, COOLDOWN names from the sample content. Splitting
    // at spaces works because these names contain none.
    const cooldowns = (diary: Diary) => diary.names.split(' ').filter((name) => /^(CALM|COOLDOWN)/.test(name));

    // Each row holds a title, the record, the member's settings and the number of cool-downs
    // expected. The plan offers ten of them, and the row of 30 minutes uses them all.
    it.each([
      ['in a plan of 15 minutes', { ...plan, workoutLength: 15, defaultExerciseLength: 25 }, {}, 5],
      ['in a plan of 20 minutes', { ...plan, workoutLength: 20, defaultExerciseLength: 25 }, {}, 8],
      ['in a plan of 30 minutes', { ...plan, workoutLength: 30, defaultExerciseLength: 25 }, {}, 10],
      ['in a plan with longer exercises', { ...plan, workoutLength: 15, defaultExerciseLength: 45 }, {}, 5],
      ['behind transitions of three seconds', {}, { leadInBreakSeconds: 3 }, 2],
    ])('%s', async (_, record, settings, count) => {
      const diary = new Diary(settings);
      await diary.load(record);
      diary.playToTheEnd();
      // The set shows that enough different ones were played; the plain length shows that none
      // came again.
      expect(new Set(cooldowns(diary)).size).toBe(count);
      expect(cooldowns(diary)).toHaveLength(count);
    });

    it('wherever an exercise is skipped', async () => {
      // Undisturbed, the second warm-up fills seconds 39 to 73, so the skips fall all along it and
      // reach the change to the first exercise, where the warm-ups leave the list.
      for (let second = 40; second < 75; second++) {
        const diary = new Diary();
        await diary.load();
        diary.player.play();
        diary.wait(second);
        diary.player.skip();
        diary.playToTheEnd();
        expect(cooldowns(diary)).toEqual(['COOLDOWN-1', 'COOLDOWN-2']);
      }
    });

    it('whoever steps back on the first one, as on the first warm-up', async () => {
      const diary = new Diary();
      await diary.load();
      diary.player.play();
      diary.wait(20);
      diary.player.previous();
      // A name appears in the diary once its first second has been shown, so this stops at the
      // very start of the cool-down.
      while (!diary.names.endsWith('COOLDOWN-1')) diary.wait(1);
      diary.player.previous();
      diary.playToTheEnd();
      // Stepping back on a first item may or may not open a new entry in the diary, and both are
      // accepted. What may not happen is a return to an exercise or a second COOLDOWN-2.
      expect(diary.names).toMatch(/^WARMUP-1 (WARMUP-1 )?WARMUP-2 SQUATS .* COOLDOWN-1 (COOLDOWN-1 )?COOLDOWN-2$/);
    });

    it('also when the last one is skipped', async () => {
      const diary = new Diary();
      await diary.load();
      diary.player.play();
      while (!diary.names.endsWith('COOLDOWN-2')) diary.wait(1);
      diary.player.skip();
      // The skip itself has to end the workout, without the clock moving, and as a finished one,
      // not a cancelled one.
      expect(diary.events).toEqual(['begin', 'end']);
    });
  });

  describe('from its first second to its last', () => {
    /** Of the workout's own, unlike the breaks that the member's settings bring. */
    const rest = exercise('break', { name: 'PAUSE' });
    const timed = (slug: string, exerciseLength: number) => exercise(slug, { timing: 'time', exerciseLength });
    // Keeps the name PAUSE. The diary therefore files it as an exercise, and only breaks with the
    // name of the workout's break count as rests.
    const ownRest = (exerciseLength: number) => ({ ...rest, timing: 'time' as const, exerciseLength });
    const sided = exercise('plank', { switchOption: true });
    const five = exercises('squats', 'push-ups', 'planks', 'burpees', 'hips');
    const numbered = (name: string, count: number) => Array.from({ length: count }, (_, k) => exercise(`${name}-${k}`));
    const plan = {
      plan: 'fitter',
      defaultExerciseLength: 25,
      warmupExercises: numbered('warm', 9),
      exercises: [sided, ...numbered('move', 38)],
      cooldownExercises: numbered('calm', 10),
    };
    // Title, record, and the lengths in minutes to try. Each length is played with every entry of
    // the habits below: six lengths and eleven habits make 66 workouts in the first row.
    const kinds: [string, Partial<WorkoutRecord>, number[]][] = [
      ['exercises alone', { exercises: [...five, sided] }, [1, 2, 3, 5, 7, 12]],
      ['a rest at its end', { exercises: [...five, rest] }, [1, 2, 4, 6, 9, 15]],
      ['a rest at its start', { exercises: [rest, ...five] }, [1, 2, 4, 6, 9]],
      ['rests everywhere', { exercises: [rest, five[0], rest, five[1], rest, rest] }, [1, 2, 3, 5, 8]],
      ['intervals', { exercises: five.flatMap(({ slug }) => [timed(slug, 20), ownRest(10)]) }, [1, 3, 6]],
      ['a long rest', { exercises: [...five.slice(0, 2), ownRest(90)] }, [1, 3, 5, 8]],
      ['stretching', { category: 'stretching', exercises: [...five, sided] }, [1, 2, 5, 7]],
      ['a plan', plan, [15, 20, 30]],
      ['rounds', { timingStyle: 'circuit' }, [1, 3]],
      ['rounds that end in a rest', { timingStyle: 'circuit', exercises: [...five, ownRest(10)] }, [1, 3]],
      ['rounds that begin with a rest', { timingStyle: 'circuit', exercises: [rest, ...five] }, [1, 3]],
      ['yoga with rests', { category: 'yoga', exercises: [rest, ...five, rest] }, [1, 3]],
      ['seven minutes', { slug: 'seven-minutes', exercises: [...five, rest] }, [1, 2]],
    ];
    const habits: Partial<WorkoutSettings>[] = [
      {},
      { shouldPerformCooldown: false },
      { shouldPlayRestBreaks: false },
      { shouldPlayRestBreaks: false, shouldPerformCooldown: false, shouldPerformWarmUp: false },
      { breakFrequency: 2, breakLength: 60, exerciseLength: 45 },
      { breakFrequency: 2, breakLength: 15, exerciseLength: 20, shouldPerformCooldown: false },
      ...[0, 3, 4, 6, 7].map((leadInBreakSeconds) => ({ leadInBreakSeconds, shouldShuffleExercises: true })),
    ];

    /** What went wrong, in words. */
    function faultsOf({ playedItems }: Diary) {
      const kindsInOrder = playedItems.map(({ kind }) => kind);
      const faults = kindsInOrder.includes('exercise') ? [] : ['has no exercise'];
      playedItems.forEach(({ name, kind, wasCalledLast, announced }, index) => {
        const next = playedItems.at(index + 1);
        // True for the item that ends its part: the final one, and the one before the first
        // cool-down. A cool-down that is followed by another isn't over. Exactly these items are
        // expected to be called the last.
        const isOver = !next || (next.kind === 'cool-down' && kind !== 'cool-down');
        if (kind === 'rest' && isOver) faults.push('ends in a rest');
        // The workout's own pauses are found by name, since their kind is exercise. For the first
        // item, index -1 gives undefined, which the optional chaining accepts.
        const isBesideRest = [playedItems[index - 1], next].some((item) => item?.name === rest.name);
        if (kind === 'rest' && isBesideRest) faults.push('rests twice');
        if (wasCalledLast && !isOver) faults.push(`${next.name} follows the last exercise, ${name}`);
        if (!wasCalledLast && isOver) faults.push(`${name} isn’t called the last one`);
        // The diary notes either the name of the next exercise or the word cool-down, so the
        // announcement may match the name or the kind of what follows.
        if (announced && announced !== next?.name && announced !== next?.kind) {
          faults.push(`${announced} is announced, ${next?.name} follows`);
        }
      });
      return faults;
    }

    it.each(kinds)('keeps its promises: %s', async (_name, record, lengths) => {
      const faults: string[] = [];
      for (const settings of habits) {
        for (const length of lengths) {
          // A new generator for each workout starts from the same state, so a failing combination
          // fails again when it is run alone.
          const diary = new Diary(settings, { random: seededRandom() });
          // A plan takes its length from the record, so it is set there as well as passed to load.
          await diary.load({ ...record, ...(record.plan && { workoutLength: length }) }, length);
          // Read before playing, because the list changes on the way: warm-ups are dropped, and
          // cool-downs can take the place of the exercises.
          const { ownItems } = diary;
          diary.playToTheEnd();
          const played = diary.playedItems.flatMap(({ kind, name }) => (kind === 'exercise' ? [name] : []));
          // The list starts over when it is used up: with three own items, the fifth one played
          // has index 4, and 4 % 3 = 1 asks for the second name. Shuffled workouts are compared
          // with their shuffled order.
          const isInOrder = played.every((name, index) => name === ownItems[index % ownItems.length]);
          const all = [...faultsOf(diary), ...(isInOrder ? [] : [`plays ${played}`])];
          // Faults are gathered with their length and settings, so one run reports every failing
          // combination instead of stopping at the first.
          faults.push(...all.map((fault) => `${length} ${JSON.stringify(settings)}: ${fault}`));
        }
      }
      expect(faults).toEqual([]);
    });

    it.each([
      ['with cool-downs', {}],
      ['without cool-downs', { shouldPerformCooldown: false }],
    ])('keeps them wherever somebody skips, %s', async (_name, settings) => {
      for (let second = 1; second < 300; second += 3) {
        const diary = new Diary({ breakFrequency: 2, ...settings });
        await diary.load({ exercises: [...five, rest] });
        diary.player.play();
        diary.wait(second);
        diary.player.skip();
        // If the skip has already ended the workout, playing on would wait for a second log and
        // finally throw.
        if (!diary.logs.length) diary.playToTheEnd();
        // Who is in a hurry gets no rest, also when it was announced.
        const faults = faultsOf(diary).filter((fault) => !fault.includes('is announced'));
        // The second stands on both sides so that a failure tells when the skip happened.
        expect({ second, faults }).toEqual({ second, faults: [] });
      }
    });
  });

  it('of rounds announces the cool-downs', async () => {
    const diary = new Diary();
    await diary.load({ timingStyle: 'circuit' });
    diary.player.play();
    while (!diary.names.endsWith('PLANKS')) diary.wait(1);
    // The loop stops on the first of the item's 35 seconds. Thirty more lead to the 26th second of
    // the exercise, where the countdown stands at 5, late enough for the preview.
    diary.wait(30);
    expect(diary.player.workoutPlayerState).toMatchObject({ isLastExercise: true, showCooldownNext: true });
  });
});
