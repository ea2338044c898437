/*
 * Plays whole assessments on a fake clock and checks what the events, the rep counts and the sound
 * player report. Most run tests go through `begin`, which starts a run and records its seconds and
 * results, and then let time pass with `waitSeconds` between movements and library calls. The cue
 * tests need no run: they read the list of seconds directly, or drive `CueAudio` with hand-made
 * audio elements.
 */
import { describe, expect, it, vi } from 'vitest';
import { type AssessmentOptions, BUILT_IN_ASSESSMENT_EXERCISES, CueAudio } from '..';
import { record, testLibrary, useFakeClock, waitSeconds } from '../testing/test-library';
import { buildExerciseSeconds } from './seconds';

useFakeClock();

const assessmentOf = (exercises?: string[]) => ({
  slug: 'own',
  assessmentData: [{ slug: 'own', name: 'Own', exercises }],
});
/**
 * One run lasts 8 seconds: indexes 0 to 2 are the lead-in, 3 to 7 the exercise.
 */
const SHORT = { ...assessmentOf(['squat']), leadInLength: 3, exerciseLength: 5 };

async function begin(options: AssessmentOptions) {
  const rig = testLibrary();
  await rig.library.initialize({}, () => {});
  const events = rig.library.initAssessment(options);
  const [seconds, ends] = [record(events, 'assessment-second'), record(events, 'assessment-end')];
  const coaching = vi.fn();
  // Has to be registered before the start, because the first tick already emits
  // `exercise-initialized`.
  events.on('exercise-initialized', ({ listener }) => listener.on('coaching', coaching));
  rig.library.startAssessment();
  // Works only after the end, since `ends[0]` is undefined until then.
  const reps = () => ends[0].results.map((result) => result.reps);
  return { ...rig, events, seconds, ends, coaching, reps, squat: () => rig.bendKnees(90, 175) };
}

describe('a run', () => {
  // Three exercises of 8 + 60 seconds make 204 ticks. `totalTime` is the index of the last one,
  // 203, so nothing may have ended after 203 seconds.
  it('ends once, on its last second, however often it is started', async () => {
    const { library, seconds, ends, sounds } = await begin({ slug: 'basic', leadInLength: 8, language: 'de' });
    library.startAssessment();
    await waitSeconds(203);
    expect(ends).toEqual([]);
    await waitSeconds(1);
    library.startAssessment();
    await waitSeconds(300);

    const results = ['squat', 'push-up', 'running-in-place'].map((exerciseSlug) => ({
      exerciseSlug,
      reps: 0,
      totalTime: 60,
    }));
    expect(ends).toEqual([{ assessmentSlug: 'basic', totalTime: 203, results }]);
    expect([seconds.length, vi.getTimerCount()]).toEqual([204, 0]);
    // Each call holds one array of files, so two levels are flattened to get the files in playing
    // order.
    const played = sounds.playAudioSequence.mock.calls.flat(2);
    expect(played[0]).toBe('/audio/de/ada/assessment-exercises/fa-first-exercise.mp3');
    expect(played.filter((url) => /-exercise\.mp3|complete/.test(url)).join()).toMatch(
      /^[^,]*first[^,]*,[^,]*next[^,]*,[^,]*final[^,]*,[^,]*complete[^,]*$/,
    );
    expect(sounds.preload).toHaveBeenCalledWith(played);
  });

  // Each movement comes after its tick. With a lead-in of 3, those after indexes 3 to 6 count,
  // while index 7 has already ended the exercise, which leaves 4 of 5. With no lead-in, index 5
  // must select the second exercise and start counting in the same tick.
  it.each([3, 0])(
    'counts the same exercise twice in a row apart, and nothing in a lead-in of %i or a last second',
    async (leadInLength) => {
      const { squat, reps } = await begin({ ...SHORT, ...assessmentOf(['squat', 'squat']), leadInLength });
      for (let second = 0; second < 2 * (leadInLength + 5); second++) {
        await waitSeconds(1);
        await squat();
      }
      expect(reps()).toEqual([4, 4]);
    },
  );

  // The columns are the name, the seconds played before the pause and the reps expected. After 3
  // seconds only the lead-in has played, so even the movement after resuming comes too early;
  // after 4 the exercise has begun and that movement counts.
  it.each([
    ['in the lead-in', 1, 0],
    ['in the last second of the lead-in', 3, 0],
    ['in the exercise', 4, 1],
  ])('paused %s, stands still and afterwards counts only what belongs to the exercise', async (_, before, expected) => {
    const { library, squat, reps, ends, seconds, sounds } = await begin(SHORT);
    await waitSeconds(before);
    library.pauseAssessment();
    await squat();
    await waitSeconds(20);
    // A paused run still emits every second, but the same object each time.
    expect(new Set(seconds.slice(-20)).size).toBe(1);
    library.resumeAssessment();
    await squat();
    await waitSeconds(8 - before);
    expect([reps(), ends[0].totalTime]).toEqual([[expected], 7]);
    // The lead-in, the beginning and the countdown. The cue for 10 seconds left falls on second -5
    // of a 5 second exercise and never plays.
    expect(sounds.playAudioSequence).toHaveBeenCalledTimes(3);
  });

  it('lasts as long as it says while the detector holds up the timers, and stands still while the page sleeps', async () => {
    const { ends, seconds } = await begin(SHORT);
    for (let detections = 0; detections < 10; detections++) {
      // Moves the clock without firing timers, so each round has one beat for 700 ms. Ten rounds
      // make 7 seconds, one short of the end.
      vi.setSystemTime(Date.now() + 600);
      await vi.advanceTimersByTimeAsync(100);
    }
    expect([seconds.length, ends.length]).toEqual([7, 0]);

    const { ends: woken } = await begin(SHORT);
    // One gap counts for 5 seconds at most, so this minute plays 5 of the 8.
    vi.setSystemTime(Date.now() + 60_000);
    await vi.advanceTimersByTimeAsync(100);
    expect(woken).toEqual([]);
  });

  it('falls silent when stopped, and goes on from there when started again', async () => {
    const { library, pose, squat, reps, coaching, sounds } = await begin(SHORT);
    await waitSeconds(4);
    await pose({ lean: 50 });
    sounds.stop.mockClear();
    library.stopAssessment();
    // Resuming affects only a paused run, so a stopped one has to stay still here.
    library.resumeAssessment();
    await waitSeconds(20);
    await squat();
    expect([coaching.mock.calls.length, sounds.stop.mock.calls.length, vi.getTimerCount()]).toEqual([0, 1, 0]);

    library.startAssessment();
    // Counting must restart with the run, because the stop came inside the exercise. The movement
    // made while stopped must not show up in the result.
    await squat();
    await pose({ lean: 50 });
    await waitSeconds(4);
    expect(reps()).toEqual([1]);
    expect(coaching).toHaveBeenCalled();
  });

  it('lets the closing words finish when the page leaves after the end', async () => {
    const { library, events, sounds } = await begin(SHORT);
    sounds.stop.mockClear();
    await waitSeconds(8);
    library.releaseAssessment(events);
    expect(sounds.stop).not.toHaveBeenCalled();
  });

  it('replaces an earlier run, whose page then cleans up without harm', async () => {
    const { library, events: earlier, ends: earlierEnds } = await begin(SHORT);
    await waitSeconds(5);
    const ends = record(library.initAssessment(SHORT), 'assessment-end');
    library.startAssessment();
    // Releasing the earlier emitter must leave the new run alone, which still needs its own full 8
    // seconds.
    library.releaseAssessment(earlier);
    await waitSeconds(7);
    expect(ends).toEqual([]);
    await waitSeconds(1);
    expect([earlierEnds.length, ends.length]).toEqual([0, 1]);
  });

  it('leaves no timer behind when its page leaves halfway', async () => {
    const { library, events } = await begin(SHORT);
    await waitSeconds(5);
    library.releaseAssessment(events);
    expect(vi.getTimerCount()).toBe(0);
  });

  // A missing list fails the check of the exercises, whereas an empty one passes it and is refused
  // by the check after it.
  it.each([
    [{ slug: '' }, 'by setting slug option'],
    [{ slug: 'unknown' }, 'slug that matches your data'],
    [assessmentOf(undefined), 'make sure all exercises'],
    [assessmentOf(['squat', 'plank']), 'make sure all exercises'],
    [assessmentOf([]), "doesn't have an exercise list"],
  ])('is refused for %j', (options, message) => {
    const { library } = testLibrary();
    expect(() => library.initAssessment(options)).toThrow(message);
    expect(() => library.startAssessment()).toThrow();
  });
});

describe('cues', () => {
  // Quarter and half are rounded: 45 gives 11 and 23. Below 45 both are left out. At 10 the cue
  // for 10 seconds left lands on 0 and replaces the beginning; at 9 it lands on -1 and is lost.
  it.each([
    [undefined, '0 begin, 15 motivation, 30 halfway, 50 10, 57 countdown'],
    ['45', '0 begin, 11 motivation, 23 halfway, 35 10, 42 countdown'],
    [44, '0 begin, 34 10, 41 countdown'],
    [10, '0 10, 7 countdown'],
    [9, '0 begin, 6 countdown'],
  ])('of an exercise with the length %j', (defaultExerciseLength, expected) => {
    const exerciseData = [{ ...BUILT_IN_ASSESSMENT_EXERCISES[0], defaultExerciseLength }];
    const seconds = buildExerciseSeconds(
      { ...assessmentOf(['squat']), exerciseData, leadInLength: 0 },
      { baseUrl: '', voiceId: '' },
    );
    // Takes only the first word after "fa-", so the random choice of motivation doesn't matter.
    expect(
      seconds.flatMap(({ audio }, index) => (audio ? `${index} ${audio[0].match(/fa-(\w+)/)![1]}` : [])).join(', '),
    ).toBe(expected);
  });

  // The unknown file breaks the chain before "c", and stopping removes the handler that would have
  // gone on from the second "a".
  it('follow each other until one is missing or all are stopped', () => {
    const sounding: { url: string; onended?: (() => void) | null }[] = [];
    const player = new CueAudio((url) => {
      const audio = { url, pause() {}, play: async () => void sounding.push(audio) };
      return audio as unknown as HTMLAudioElement;
    });
    const finish = () => sounding.at(-1)?.onended?.();
    player.preload(['a', 'b', 'c']);

    player.playAudioSequence(['a', 'b', 'unknown', 'c']);
    finish();
    finish();
    player.playAudioSequence(['a', 'c']);
    player.stop();
    finish();
    expect(sounding.map(({ url }) => url)).toEqual(['a', 'b', 'a']);
  });
});
