/*
 * Checks the preview at the change of an exercise and at the end of the loop.
 */
import { expect, it } from 'vitest';
import { previewMoment } from './preview-moment';

// At 299 seconds, block 29 of ten seconds gives clip 29 % 6 = 5, the last one; 300 wraps to the
// start.
it.each([
  [9, 291, 1, 'plank-jack'],
  [10, 290, 10, 'mountain-climber'],
  [299, 1, 1, 'hand-to-hand-kettlebell-swing'],
  [300, 300, 10, 'plank-jack'],
])('after %i seconds has %i left, %i of them in %s', (played, secondsLeft, exerciseSecondsLeft, clip) => {
  expect(previewMoment(played)).toEqual({ secondsLeft, exerciseSecondsLeft, clip: `/assets/video/${clip}.mp4` });
});
