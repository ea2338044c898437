/*
 * Turns the world landmarks of one frame into angles and distances, each entry with a visibility
 * flag. `computePoseData` names the landmarks, derives the trunk and builds the entries from small
 * closures over both, keeping nothing between frames. `readVisible` then looks entries up by part
 * and measure and drops those whose flag is false.
 */
import { bodyPartSides, type Side, sideOf } from './body-parts';
import {
  angleToAxis,
  cross,
  distance,
  jointAngle,
  midpoint,
  minus,
  normalize,
  projectOntoPlane,
  type Vector,
} from './geometry';
import { type Landmark, type LandmarkName, nameLandmarks } from './landmarks';

/** Measures are to be trusted only with `aboveThreshold`: all the landmarks that they need are visible. */
type Entry<Measure extends string> = Record<Measure, number> & { aboveThreshold: boolean };

/** The measures of one frame. Angles are degrees from 0 to 180, differences metres. */
export type PoseData = Record<`knee_${Side}` | `elbow_${Side}` | 'waist', Entry<'angle'>> &
  Record<`shoulder_${Side}`, Entry<'adductionAbductionAngle' | 'flexionExtensionAngle' | 'angle'>> &
  Record<`leg_upper_${Side}` | 'back', Entry<'angleFromVertical' | 'angleFromHorizontal'>> &
  Record<'feet', Entry<'shoulderWidthRatio' | 'yDiff' | 'xDiff'>>;

type PoseDataKey = keyof PoseData;

export const DEFAULT_SCORE_THRESHOLD = 0.6;

/**
 * Since y grows towards the feet, a direction pointing up runs against this axis and `angleToAxis`
 * gives it 0. A trunk leaning 30 degrees gets 30.
 */
const VERTICAL: Vector = [0, 1, 0];
const HORIZONTAL: Vector = [1, 0, 0];

/**
 * Throws when a landmark that it reads is missing, or when the middle of the shoulders falls on
 * the origin and the trunk has no direction.
 */
export function computePoseData(worldLandmarks: Landmark[], scoreThreshold = DEFAULT_SCORE_THRESHOLD): PoseData {
  const named = nameLandmarks(worldLandmarks);
  const at = (name: LandmarkName) => named[name].position;
  // A score equal to the threshold fails. So does a missing visibility, which has become NaN, as
  // no comparison with NaN holds.
  const visible = (...names: LandmarkName[]) => names.every((name) => named[name].score > scoreThreshold);
  // Chooses for each landmark separately, so knee, hip and shoulder can come from different sides.
  // Equal or NaN scores give the right one.
  const betterSeen = (part: 'knee' | 'hip' | 'shoulder'): LandmarkName =>
    named[`left_${part}`].score > named[`right_${part}`].score ? `left_${part}` : `right_${part}`;

  // The origin lies between the hips, so the middle of the shoulders is the trunk's direction.
  const trunk = normalize(midpoint(at('left_shoulder'), at('right_shoulder')));

  const joint = (a: LandmarkName, b: LandmarkName, c: LandmarkName) => ({
    angle: jointAngle(at(a), at(b), at(c)),
    aboveThreshold: visible(a, b, c),
  });
  const segment = (direction: Vector, ...needs: LandmarkName[]) => ({
    angleFromVertical: angleToAxis(direction, VERTICAL),
    angleFromHorizontal: angleToAxis(direction, HORIZONTAL),
    aboveThreshold: visible(...needs),
  });
  const knee = (side: Side) => joint(`${side}_hip`, `${side}_knee`, `${side}_ankle`);
  const elbow = (side: Side) => joint(`${side}_shoulder`, `${side}_elbow`, `${side}_wrist`);
  // The direction runs from knee to hip, so that a standing thigh is at 0 like an upright trunk.
  const thigh = (side: Side) => segment(minus(at(`${side}_hip`), at(`${side}_knee`)), `${side}_hip`, `${side}_knee`);
  const shoulder = (side: Side, other: Side) => {
    const own = at(`${side}_shoulder`);
    // Normal of the plane through both shoulders and the origin. Its sign differs between the
    // sides, but neither sign nor length matters to `projectOntoPlane`.
    const frontalNormal = cross(minus(at(`${other}_shoulder`), own), own);
    const sagittalNormal = cross(frontalNormal, trunk);
    const arm = minus(at(`${side}_elbow`), own);
    const { angle, aboveThreshold } = joint(`${side}_elbow`, `${side}_shoulder`, `${side}_hip`);
    // A hanging arm points against the trunk and gives 0, one stretched overhead gives 180.
    return {
      adductionAbductionAngle: angleToAxis(projectOntoPlane(arm, frontalNormal), trunk),
      flexionExtensionAngle: angleToAxis(projectOntoPlane(arm, sagittalNormal), trunk),
      angle,
      aboveThreshold: aboveThreshold && visible(`${other}_shoulder`),
    };
  };
  const [leftAnkle, rightAnkle] = [at('left_ankle'), at('right_ankle')];

  return {
    knee_right: knee('right'),
    knee_left: knee('left'),
    shoulder_right: shoulder('right', 'left'),
    shoulder_left: shoulder('left', 'right'),
    leg_upper_left: thigh('left'),
    leg_upper_right: thigh('right'),
    back: segment(trunk, 'left_shoulder', 'right_shoulder'),
    elbow_left: elbow('left'),
    elbow_right: elbow('right'),
    feet: {
      shoulderWidthRatio: distance(leftAnkle, rightAnkle) / distance(at('left_shoulder'), at('right_shoulder')),
      aboveThreshold: visible('left_ankle', 'right_ankle'),
      yDiff: Math.abs(leftAnkle[1] - rightAnkle[1]),
      xDiff: Math.abs(leftAnkle[0] - rightAnkle[0]),
    },
    waist: joint(betterSeen('knee'), betterSeen('hip'), betterSeen('shoulder')),
  };
}

/** One measure on one side of the body. */
export interface Reading {
  key: string;
  /** Absent for a part that has no sides. */
  side?: Side;
  value: number;
}

/** The measure on each visible side of a part, left first. A part that isn't measured is never visible. */
export function readVisible(pose: PoseData, part: string, dataKey: string): Reading[] {
  return bodyPartSides(part).flatMap((key) => {
    // The cast lets any string through, so the entry can be undefined. An unknown `dataKey` on a
    // visible entry yields NaN.
    const entry: Record<string, number | boolean> | undefined = pose[key as PoseDataKey];
    return entry?.aboveThreshold ? [{ key, side: sideOf(key), value: Number(entry[dataKey]) }] : [];
  });
}
