/*
 * Runs three frames through `recordFrame` and `buildPoseReport` and checks filtering, rounding and
 * order together.
 */
import { expect, it } from 'vitest';
import { buildPoseReport, type PoseSamples, recordFrame } from './pose-report';

const seen = (angle: number) => ({ angle, aboveThreshold: true });

it('reports the two ends of what was seen, the widest movement first', () => {
  const samples: PoseSamples = new Map();
  const frames = [
    { waist: seen(170), knee_left: seen(154.996), elbow_left: { angle: 5, aboveThreshold: false } },
    { waist: seen(Number.NaN), knee_left: { angle: 10, aboveThreshold: false } },
    { waist: seen(160.125), knee_left: seen(110.004) },
  ];
  for (const frame of frames) recordFrame(samples, frame, 0);

  // The knee runs from 110.004 to 154.996, rounded to 110 and 155, a range of 45; the waist's
  // 160.13 to 170 spans only 9.87 and comes second. The elbow and the knee's 10 were not visible,
  // and NaN is skipped.
  expect(buildPoseReport(samples).map(({ dataKey, min, max }) => [dataKey, min, max])).toEqual([
    ['knee_left-angle', 110, 155],
    ['waist-angle', 160.13, 170],
  ]);
});
