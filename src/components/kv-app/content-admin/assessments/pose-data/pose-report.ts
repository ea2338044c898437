import type { PoseData } from '../../../../../packages/pose-library';

export interface PoseSample {
  value: number;
  /** Milliseconds. */
  timestamp: number;
  aboveThreshold: true;
}

/** In the order of their arrival, by keys such as "knee_left-angle". */
export type PoseSamples = Map<string, PoseSample[]>;

/** How far one measure moved. Its two ends have two decimals. */
export interface PoseReport {
  dataKey: string;
  data: PoseSample[];
  max: number;
  min: number;
}

export const POSE_MEASURE_LABELS: Record<string, string> = {
  'knee_left-angle': 'Left Knee Angle',
  'knee_right-angle': 'Right Knee Angle',
  'elbow_left-angle': 'Left Elbow Angle',
  'elbow_right-angle': 'Right Elbow Angle',
  'shoulder_left-angle': 'Left Shoulder Angle',
  'shoulder_right-angle': 'Right Shoulder Angle',
  'shoulder_left-flexionExtensionAngle': 'Left Shoulder Flexion/Extension Angle',
  'shoulder_right-flexionExtensionAngle': 'Right Shoulder Flexion/Extension Angle',
  'shoulder_left-adductionAbductionAngle': 'Left Shoulder Adduction/Abduction Angle',
  'shoulder_right-adductionAbductionAngle': 'Right Shoulder Adduction/Abduction Angle',
  'leg_upper_left-angleFromVertical': 'Upper Left Leg Angle from Vertical',
  'leg_upper_left-angleFromHorizontal': 'Upper Left Leg Angle from Horizontal',
  'leg_upper_right-angleFromVertical': 'Upper Right Leg Angle from Vertical',
  'leg_upper_right-angleFromHorizontal': 'Upper Right Leg Angle from Horizontal',
  'back-angleFromVertical': 'Back Angle from Vertical',
  'back-angleFromHorizontal': 'Back Angle from Horizontal',
  'waist-angle': 'Waist Angle',
  'feet-shoulderWidthRatio': 'Feet to Shoulder Width Ratio',
  'feet-xDiff': 'Feet X Difference',
  'feet-yDiff': 'Feet Y Difference',
};

/** Adds the measures of the visible body parts. One that has no value in this frame would spoil both ends. */
export function recordFrame(samples: PoseSamples, poseData: Partial<PoseData>, timestamp: number) {
  for (const [part, { aboveThreshold, ...measures }] of Object.entries(poseData)) {
    if (!aboveThreshold) continue;
    for (const [measure, value] of Object.entries<number>(measures)) {
      if (!Number.isFinite(value)) continue;
      const key = `${part}-${measure}`;
      if (!samples.has(key)) samples.set(key, []);
      samples.get(key)?.push({ value, timestamp, aboveThreshold });
    }
  }
}

/** A long recording has more samples than a call takes arguments. */
const extremeOf = (data: PoseSample[], pick: (a: number, b: number) => number) =>
  Math.round(data.reduce((extreme, { value }) => pick(extreme, value), data[0].value) * 100) / 100;

/** What moved most stands first. */
export const buildPoseReport = (samples: PoseSamples): PoseReport[] =>
  [...samples]
    .map(([dataKey, data]) => ({ dataKey, data, max: extremeOf(data, Math.max), min: extremeOf(data, Math.min) }))
    .sort((a, b) => b.max - b.min - (a.max - a.min));
