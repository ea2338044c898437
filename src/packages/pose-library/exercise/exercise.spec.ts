/*
 * Runs the exercise side of the library on synthetic bodies and a fake clock, and checks the
 * events that come out. `start` sets up a library with one exercise selected, counting and
 * coaching on, and the counts being recorded; a test then feeds postures or filmed movements and
 * compares the recorded lists. The groups go from counting through shallow attempts, meters and
 * readiness to coaching, and the last two tests cover the change from one exercise to the next.
 */
import { describe, expect, it } from 'vitest';
import {
  type AssessmentExerciseObject,
  BUILT_IN_ASSESSMENT_EXERCISES,
  type CoachingCriterion,
  type RepCriterion,
} from '..';
import { film, MOVEMENTS, NOBODY, swing } from '../testing/synthetic-body';
import { record, testLibrary, useFakeClock, waitSeconds } from '../testing/test-library';

useFakeClock();

/**
 * The built-in squat criterion with some fields replaced. The values may have the wrong type on
 * purpose, hence `unknown` and the cast.
 */
const squatWith = (changes: Partial<Record<keyof RepCriterion, unknown>>) => ({
  repCriteria: [{ ...BUILT_IN_ASSESSMENT_EXERCISES[0].repCriteria![0], ...changes } as RepCriterion],
});

async function start(slug: string, changes: Partial<AssessmentExerciseObject> = {}) {
  const rig = testLibrary();
  await rig.library.initialize({}, () => {});
  // The changes go into every exercise of the list, so they apply whichever slug is selected.
  const exerciseData = BUILT_IN_ASSESSMENT_EXERCISES.map((exercise) => ({ ...exercise, ...changes }));
  const events = rig.library.initExercise({ slug, exerciseData });
  rig.library.startCounting();
  rig.library.startCoaching();
  return { ...rig, events, counts: record(events, 'event-count') };
}

describe('counting', () => {
  // At 6 results a second a push-up of 0.9 s gets 5.4 frames. Its turns lie at frames 2.7, 8.1 and
  // so on, so no frame ever catches the lowest point itself.
  describe.each([30, 15, 6])('at %i results a second', (resultsPerSecond) => {
    // One running repetition is a step of each leg and the legs count separately: 20 give 40, or
    // 20 with the right side hidden. One visible side is enough for a squat, but without the
    // ankles neither knee has an angle to read.
    it.each([
      ['squat', 1.3, [], 20],
      ['squat', 1.3, ['left_'], 20],
      ['squat', 1.3, ['ankle'], 0],
      ['push-up', 0.9, [], 20],
      ['running-in-place', 1.1, [], 40],
      ['running-in-place', 1.1, ['right_'], 20],
    ] as const)('20 times %s of %d s, hiding %j, count %i', async (slug, secondsEach, hidden, expected) => {
      const { show, counts } = await start(slug);
      await show(
        ...film(MOVEMENTS[slug], { repetitions: 20, secondsEach, resultsPerSecond, noise: 0.003, hidden: [...hidden] }),
      );
      // Without a single event the list is empty and `at(-1)` is undefined, which stands for 0.
      expect(counts.at(-1) ?? 0).toBe(expected);
    });

    it.each([0.1, 0.25, 0.45])('a squat counts once when one knee lags by %d of it', async (lag) => {
      const { show, bendKnees, counts } = await start('squat');
      // The right knee stays at 175 until the lag has passed, then follows the same curve as the
      // left.
      const uneven = (cycle: number) => ({
        knee: [swing(175, 80, cycle), swing(175, 80, Math.max(0, cycle - lag))] as [number, number],
      });
      await show(...film(uneven, { repetitions: 10, secondsEach: 2, resultsPerSecond }));
      // The film ends while the late knee is still bent, at about 82 degrees for a lag of 0.45.
      // This frame lets it finish the tenth squat.
      await bendKnees(175);
      expect(counts.at(-1)).toBe(10);
    });
  });

  // The three returns to 175 count for "a". For "b" the first descent adds nothing, which leaves
  // two, and "both" is the sum. A word that is no threshold key counts nowhere.
  it.each([
    ['a', 3],
    ['b', 2],
    ['both', 5],
    ['neither', 0],
  ])('counts at "%s" with a single frame at each end', async (countThreshold, expected) => {
    const { bendKnees, counts } = await start('squat', squatWith({ countThreshold }));
    await bendKnees(175, 90, 175, 90, 175, 90, 175);
    expect(counts).toHaveLength(expected);
  });

  it('counts neither standing, nor trembling at a threshold, nor holding one knee bent', async () => {
    const { bendKnees, counts } = await start('squat');
    // Standing still, then going to and fro between 150 and 160 without ever reaching the bent
    // position.
    await bendKnees(175, 175, 150, 160, 150, 160);
    expect(counts).toEqual([]);
    // After one full bend the left knee straightens and the right stays at 90 for ten frames. That
    // is one repetition, not ten.
    await bendKnees(90, ...Array(10).fill([175, 90]));
    expect(counts).toEqual([1]);
  });

  it('names each arrival, and where it counts', async () => {
    const { pose, events } = await start('squat');
    const arrivals = record(events, 'threshold');
    // Only the right knee can be read. The second frame at 90 is no new arrival, so three frames
    // give two events.
    await pose(...[90, 90, 175].map((knee) => ({ knee, hidden: ['left_'] })));
    expect(arrivals).toMatchObject([
      { position: 'down', side: 'right', countPosition: 'up' },
      { position: 'up', side: 'right', countPosition: 'up' },
    ]);
  });

  it('reads numbers stored as text, missing lists, and the first measure of a part without "angle"', async () => {
    // A lean of 0 lies below 9.5 and one of 50 above 40, so the pair of postures is one
    // repetition. The squat's "angle" stays in the criterion and has to be exchanged for a measure
    // of the back.
    const bow = squatWith({ bodyPart: 'back', thresholdA: '40', thresholdB: '9.5' });
    const { pose, counts } = await start('squat', { ...bow, positionCriteria: undefined, coachingCriteria: undefined });
    await pose({ lean: 0 }, { lean: 50 });
    expect(counts).toEqual([1]);
  });

  // The condition must hold on both sides: one elbow at 120, or one that cannot be read for want
  // of a wrist, stops the count. Such a frame never reaches the counter.
  it.each([
    ['elbow', { elbow: 60 }, 1],
    ['elbow', { elbow: [60, 120] as [number, number] }, 0],
    ['elbow', { elbow: 60, hidden: ['left_wrist'] }, 0],
    ['head', {}, 0],
  ])('with the %s to stay below 90, %j counts %i', async (bodyPart, posture, expected) => {
    const { pose, counts } = await start('squat', {
      positionCriteria: [{ bodyPart, dataKey: 'angle', threshold: 90, type: 'max' }],
    });
    await pose({ ...posture, knee: 90 }, { ...posture, knee: 175 });
    expect(counts).toHaveLength(expected);
  });
});

describe('shallow repetitions', () => {
  const shallow = (times: number) => Array(times).fill([120, 175]).flat();

  it('are coached from the third on, and end the streak', async () => {
    const { bendKnees, events } = await start('squat');
    const coaching = record(events, 'rep-coaching');
    // The four descents to 120 meet shortfalls of 1, 2, 3 and 4, and those above 2 are reported.
    // The full squat at the end is not scolded and starts a new streak at 1. "success 1" comes
    // twice at first because the next descent repeats the praise.
    await bendKnees(175, 90, 175, 90, 175, ...shallow(4), 90, 175);
    expect(coaching.map(({ type, count }) => `${type} ${count}`)).toEqual([
      'success 1',
      'success 1',
      'success 2',
      'fail 3',
      'fail 4',
      'success 1',
    ]);
  });

  it('are coached before anything was counted', async () => {
    const { bendKnees, events } = await start('squat');
    const coaching = record(events, 'rep-coaching');
    // With no repetition before them the shortfalls are 0, 1, 2 and 3, so here the fourth attempt
    // is the first to be reported.
    await bendKnees(175, ...shallow(4));
    expect(coaching).toMatchObject([{ type: 'fail', count: 3 }]);
  });
});

describe('meters and readiness', () => {
  // The squat counts when upright and running when the knee is lifted, so the same angles fill the
  // meters in opposite directions. The one visible side is highest and lowest at once, which makes
  // three equal events a frame.
  it.each([
    ['squat', [100, 132.5, 170], [0, 50, 100]],
    ['running-in-place', [175, 140, 90], [0, 20, 100]],
  ])('the meter of %s fills towards the position that counts', async (slug, knees, expected) => {
    const { pose, events } = await start(slug);
    const meters = record(events, 'exercise-meter');
    await pose(...knees.map((knee) => ({ knee, hidden: ['right_'] })));
    expect(meters.map(({ meter }) => meter)).toEqual(expected.flatMap((meter) => [meter, meter, meter]));
  });

  it('tells the higher side from the lower', async () => {
    const { bendKnees, events } = await start('squat');
    const meters = record(events, 'exercise-meter');
    await bendKnees([100, 170]);
    expect(meters.map(({ bodyPart, type }) => `${bodyPart} ${type}`)).toEqual([
      'knee_left body-part',
      'knee_left min',
      'knee_right body-part',
      'knee_right max',
    ]);
  });

  it('is ready while one side is in view, and says each change once', async () => {
    const { pose, events } = await start('squat');
    const changes = record(events, 'exercise-ready');
    // Hidden, both sides, right side only, hidden, hidden: five frames with two changes. The first
    // causes no event, because an exercise starts as not ready.
    await pose({ hidden: ['knee'] }, {}, { hidden: ['left_'] }, { hidden: ['knee'] }, { hidden: ['knee'] });
    expect(changes.map(({ ready }) => ready)).toEqual([true, false]);
  });
});

describe('coaching', () => {
  type Rig = Awaited<ReturnType<typeof start>>;

  it.each<[string, (rig: Rig) => unknown]>([
    ['the back is upright', ({ pose }) => pose({ lean: 10 })],
    ['the shoulders are hidden', ({ pose }) => pose({ lean: 35, hidden: ['shoulder'] })],
    ['the room is empty', ({ show }) => show(NOBODY)],
    ['the screen leaves', ({ library, events }) => library.releaseExercise(events)],
  ])('comes once a second until %s', async (_, end) => {
    const rig = await start('squat');
    // `start` has already switched coaching on. The second call must not lead to two messages a
    // second.
    rig.library.startCoaching();
    const coaching = record(rig.events, 'coaching');
    await rig.pose({ lean: 35 });
    await waitSeconds(2);
    await end(rig);
    await waitSeconds(5);
    // Two seconds give two messages, and the five seconds after the end add none. The match also
    // checks the length of the list.
    expect(coaching).toMatchObject([{ coachArea: 'back', side: undefined }, { coachArea: 'back' }]);
  });

  it.each([
    ['knee', ['left', 'right']],
    ['knee_left', ['left']],
    ['knee_right', ['right']],
    ['hip_left', []],
  ])('of the area %s is for the sides %j', async (coachArea, sides) => {
    // Knees at 80 are below the beginner's 100 but not below 0, so the other two goals would give
    // no message.
    const goals = { beginner: 100, intermediate: 0, advanced: 0 };
    const criterion: CoachingCriterion = { coachArea, dataKey: 'angle', goals, type: 'min' };
    const { bendKnees, events } = await start('squat', { coachingCriteria: [criterion] });
    const coaching = record(events, 'coaching');
    await bendKnees(80);
    await waitSeconds(1);
    expect(coaching.map(({ side }) => side)).toEqual(sides);
  });
});

it('says what is wrong with a choice, and keeps nothing of the exercise before', async () => {
  const { library } = await start('squat');
  // An empty slug fails before it is kept, an unknown one after. That is why `startCoaching` gives
  // a different reason each time.
  expect(() => library.initExercise({ slug: '' })).toThrow('set exercise slug on ExerciseOptions');
  expect(() => library.startCoaching()).toThrow('pick an exercise');
  expect(() => library.initExercise({ slug: 'plank' })).toThrow('existing slugs: squat,push-up,running-in-place');
  expect(() => library.startCoaching()).toThrow('initialize an exercise first');
});

it('leaves the next screen its exercise when the earlier one cleans up late', async () => {
  const { library, bendKnees, events: earlier, counts: earlierCounts } = await start('squat');
  const counts = record(library.initExercise({ slug: 'squat' }), 'event-count');
  // Selecting again has switched counting off, so this squat adds nothing to either list.
  await bendKnees(90, 175);
  library.startCounting();
  // The earlier handle is used in each way a departing screen might use it. The new listener and
  // the new exercise must survive all three calls.
  earlier.off('event-count', 0);
  earlier.unsubscribe();
  library.releaseExercise(earlier);
  await bendKnees(90, 175);
  expect([earlierCounts, counts]).toEqual([[], [1]]);
});
