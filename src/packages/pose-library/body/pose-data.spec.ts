/*
 * Checks the measures against synthetic bodies whose joint angles are set by hand. `measure` turns
 * a posture into `PoseData`, which the tests read through `readVisible` or, for visibility alone,
 * through `hiddenKeys`. Where two values are expected, the left side comes first.
 */
import { expect, it } from 'vitest';
import { body, type Posture } from '../testing/synthetic-body';
import { jointAngle, scale, type Vector } from './geometry';
import { computePoseData, type PoseData, readVisible } from './pose-data';

const measure = (posture: Posture, threshold?: number) => computePoseData(body(posture).worldLandmarks, threshold);
const hiddenKeys = (pose: PoseData) =>
  Object.entries(pose).flatMap(([key, entry]) => (entry.aboveThreshold ? [] : [key]));

// An arm raised 60 degrees within the sagittal plane has an adduction of 0, and one raised
// overhead has 180. Flexion is taken against the trunk, so a lean of 20 leaves 0 and 60 as they
// are.
it.each<[Posture, string, string, number[]]>([
  [{ knee: [180, 90] }, 'knee', 'angle', [180, 90]],
  [{ elbow: [70, 150] }, 'elbow', 'angle', [70, 150]],
  [{ knee: [180, 60] }, 'leg_upper', 'angleFromVertical', [0, 60]],
  [{ lean: 30 }, 'back', 'angleFromVertical', [30]],
  [{ lean: 30 }, 'back', 'angleFromHorizontal', [90]],
  [{ arm: [0, 60], lean: 20 }, 'shoulder', 'flexionExtensionAngle', [0, 60]],
  [{ arm: [60, 180] }, 'shoulder', 'adductionAbductionAngle', [0, 180]],
  [{}, 'feet', 'shoulderWidthRatio', [0.2 / 0.36]],
  [{ knee: [180, 60] }, 'feet', 'yDiff', [0.42]],
])('%j: %s %s is %j', (posture, part, dataKey, expected) => {
  const values = readVisible(measure(posture), part, dataKey).map(({ value }) => value);
  expect(values).toEqual(expected.map((value) => expect.closeTo(value)));
});

it('gives a straight limb 180 degrees in every direction', () => {
  for (let turn = 1; turn < 200; turn++) {
    const direction: Vector = [Math.sin(turn), Math.cos(turn), turn / 100];
    expect(jointAngle(scale(direction, 0.1), scale(direction, 0.52), scale(direction, 0.9))).toBeCloseTo(180);
  }
});

it('trusts a measure only when its own landmarks score above the threshold', () => {
  expect(hiddenKeys(measure({ hidden: ['foot_index'] }))).toEqual([]);
  expect(hiddenKeys(measure({ hidden: ['left_ankle'] }))).toEqual(['knee_left', 'feet']);
  // The waist stays out of this list because `betterSeen` takes the right shoulder instead.
  expect(hiddenKeys(measure({ hidden: ['left_shoulder'] }))).toEqual([
    'shoulder_right',
    'shoulder_left',
    'back',
    'elbow_left',
  ]);
  expect(hiddenKeys(measure({}, 0.99))).toHaveLength(11);
});

it('takes the waist from the side that is seen better, and from the right in a tie', () => {
  // The scores tie, so the right leg with its knee at 60 decides. A precision of -1 allows 5
  // degrees either way.
  expect(measure({ knee: [180, 60] }).waist.angle).toBeCloseTo(120, -1);
  expect(measure({ knee: [180, 60], hidden: ['right_'] }).waist.angle).toBeGreaterThan(170);
});
