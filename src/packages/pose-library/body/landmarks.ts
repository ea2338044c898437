import type { Vector } from './geometry';

/** In the detector's order. */
export const POSE_LANDMARK_NAMES = [
  'nose',
  'left_eye_inner',
  'left_eye',
  'left_eye_outer',
  'right_eye_inner',
  'right_eye',
  'right_eye_outer',
  'left_ear',
  'right_ear',
  'left_mouth',
  'right_mouth',
  'left_shoulder',
  'right_shoulder',
  'left_elbow',
  'right_elbow',
  'left_wrist',
  'right_wrist',
  'left_pinky',
  'right_pinky',
  'left_index',
  'right_index',
  'left_thumb',
  'right_thumb',
  'left_hip',
  'right_hip',
  'left_knee',
  'right_knee',
  'left_ankle',
  'right_ankle',
  'left_heel',
  'right_heel',
  'left_foot_index',
  'right_foot_index',
] as const;

export type LandmarkName = (typeof POSE_LANDMARK_NAMES)[number];

/** The lines of the skeleton, as pairs of landmark indices. */
export const POSE_CONNECTIONS: readonly (readonly [number, number])[] = [
  [0, 1],
  [1, 2],
  [2, 3],
  [3, 7],
  [0, 4],
  [4, 5],
  [5, 6],
  [6, 8],
  [9, 10],
  [11, 12],
  [11, 13],
  [13, 15],
  [15, 17],
  [15, 19],
  [15, 21],
  [17, 19],
  [12, 14],
  [14, 16],
  [16, 18],
  [16, 20],
  [16, 22],
  [18, 20],
  [11, 23],
  [12, 24],
  [23, 24],
  [23, 25],
  [24, 26],
  [25, 27],
  [26, 28],
  [27, 29],
  [28, 30],
  [29, 31],
  [30, 32],
  [27, 31],
  [28, 32],
];

/**
 * A world landmark is in metres from the middle of the hips, with y towards the feet. An image landmark's x and y are
 * fractions of the picture's width and height.
 */
export interface Landmark {
  x: number;
  y: number;
  z: number;
  visibility?: number;
}

export type NamedLandmarks = Record<LandmarkName, { position: Vector; score: number }>;

export function nameLandmarks(landmarks: Landmark[]): NamedLandmarks {
  const named = {} as NamedLandmarks;
  landmarks.forEach(({ x, y, z, visibility }, index) => {
    named[POSE_LANDMARK_NAMES[index]] = { position: [x, y, z], score: Number(visibility) };
  });
  return named;
}
