/*
 * Feeds filmed push-ups to the pose library and takes both the processor time per frame and the
 * count it arrives at. The same movement is filmed at 6, 15 and 30 results a second, and each film
 * gets a library of its own. The densest film has to count exactly, or no figures are returned.
 */
import { expect } from 'vitest';
import { type Detection, type PoseImage, systemClock, VoDoveVezida } from '../src/packages/pose-library';
import { film, MOVEMENTS } from '../src/packages/pose-library/testing/synthetic-body';
import { measure, processorTime } from './support/figures';

const REPETITIONS = 20;

/** The detector answers at once, so all the time is ours. */
async function countPushUps(resultsPerSecond: number) {
  const library = new VoDoveVezida({
    loadDetector: async () => ({ detect: async (image) => image as Detection }),
    clock: systemClock,
    sounds: { preload() {}, playAudioSequence() {}, stop() {} },
    voice: { baseUrl: '', voiceId: '' },
  });
  await library.initialize({}, () => {});
  const frames = film(MOVEMENTS['push-up'], { repetitions: REPETITIONS, secondsEach: 1, resultsPerSecond });

  let count = 0;
  const milliseconds = await processorTime(async () => {
    const events = library.initExercise({ slug: 'push-up' });
    events.on('event-count', (counted) => (count = counted));
    library.startCounting();
    library.startCoaching();
    for (const frame of frames) {
      library.sendPoseFrame(frame as PoseImage);
      // Lets the promises that a frame has set off go on before the next frame is sent.
      await new Promise(setImmediate);
    }
    library.releaseExercise(events);
  });
  // The time is the median for one whole film, so it is shared out among its frames.
  return { count, each: milliseconds / frames.length };
}

measure('Counting repetitions', async () => {
  const runs = [await countPushUps(6), await countPushUps(15), await countPushUps(30)];
  expect(runs[2].count).toBe(REPETITIONS);
  // Too many and too few weigh the same: counts of 19, 22 and 20 give 2.
  const lost = Math.max(...runs.map(({ count }) => Math.abs(REPETITIONS - count)));
  return [
    { name: 'our work on a result takes', value: runs[2].each, unit: 'ms', limit: 1 },
    { name: 'miscounted at 30, 15 or 6 results a second', value: lost, unit: 'times', limit: 0 },
  ];
});
