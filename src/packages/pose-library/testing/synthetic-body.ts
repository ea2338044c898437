import type { Side } from '../body/body-parts';
import { plus, scale, type Vector } from '../body/geometry';
import { type LandmarkName, POSE_LANDMARK_NAMES } from '../body/landmarks';
import type { Detection } from '../detector/detector';

/** Degrees: one for both sides, or left and right. */
type Angles = number | [left: number, right: number];

/** Upright, straight and fully visible, except for what is given. */
export interface Posture {
  knee?: Angles;
  elbow?: Angles;
  /** How far the arms are raised to the front. */
  arm?: Angles;
  /** How far the trunk leans forward. */
  lean?: number;
  /** Landmarks whose names hold one of these words, such as "left_" or "foot_index", are hardly visible. */
  hidden?: string[];
}

export const NOBODY: Detection = {};

/** A step from `start`, turned forward from straight down. The body faces the camera, which lies towards -z. */
function limb(start: Vector, metres: number, degrees: number): Vector {
  const radians = (degrees * Math.PI) / 180;
  return plus(start, scale([0, Math.cos(radians), -Math.sin(radians)], metres));
}

function jointsOf(side: Side, { knee = 180, elbow = 180, arm = 0, lean = 0 }: Posture): Record<string, Vector> {
  const own = (angles: Angles) => (typeof angles === 'number' ? angles : angles[side === 'left' ? 0 : 1]);
  const outwards = side === 'left' ? 1 : -1;
  const hip: Vector = [0.1 * outwards, 0, 0];
  const shoulder = limb([0.18 * outwards, 0, 0], 0.5, 180 - lean);
  const thighAngle = (180 - own(knee)) / 2;
  const kneeJoint = limb(hip, 0.42, thighAngle);
  const ankle = limb(kneeJoint, 0.42, -thighAngle);
  const armAngle = own(arm) - lean;
  const elbowJoint = limb(shoulder, 0.28, armAngle);
  const wrist = limb(elbowJoint, 0.26, armAngle + 180 - own(elbow));
  const hand = { wrist, pinky: wrist, index: wrist, thumb: wrist };
  const foot = { ankle, heel: limb(ankle, 0.05, -30), foot_index: limb(ankle, 0.16, 70) };
  return { hip, shoulder, knee: kneeJoint, elbow: elbowJoint, ...hand, ...foot };
}

/** What a faultless detector would report of a body in this posture. */
export function body(posture: Posture = {}): Required<Detection> {
  const joints = { left: jointsOf('left', posture), right: jointsOf('right', posture) };
  const head = limb([0, 0, 0], 0.7, 180 - (posture.lean ?? 0));
  const positionOf = (name: LandmarkName) =>
    joints[name.startsWith('left') ? 'left' : 'right'][name.replace(/^(left|right)_/, '')] ?? head;

  const worldLandmarks = POSE_LANDMARK_NAMES.map((name) => {
    const [x, y, z] = positionOf(name);
    return { x, y, z, visibility: posture.hidden?.some((word) => name.includes(word)) ? 0.1 : 0.99 };
  });
  // Seen a little from the side, so that a bend shows in the picture.
  const landmarks = worldLandmarks.map((point) => ({
    ...point,
    x: 0.5 + point.x * 0.4 + point.z * 0.2,
    y: 0.47 + point.y * 0.5,
  }));
  return { worldLandmarks, landmarks };
}

/** An angle that goes from `start` to `turn` and back once in every whole `cycle`. */
export const swing = (start: number, turn: number, cycle: number) =>
  start + ((turn - start) * (1 - Math.cos(2 * Math.PI * cycle))) / 2;

/** Postures by how many repetitions are done: 0.5 is the turn of the first. In running, one is a step of each leg. */
export const MOVEMENTS = {
  squat: (cycle: number): Posture => ({ knee: swing(175, 80, cycle), lean: swing(0, 20, cycle) }),
  'push-up': (cycle: number): Posture => ({ elbow: swing(165, 80, cycle), arm: 80 }),
  'running-in-place': (cycle: number): Posture => {
    const lifted = swing(175, 65, cycle * 2);
    return { knee: cycle % 1 < 0.5 ? [lifted, 175] : [175, lifted] };
  },
};

interface Filming {
  repetitions: number;
  secondsEach: number;
  resultsPerSecond: number;
  /** Metres by which each coordinate may be off. The same on every run. */
  noise?: number;
  hidden?: string[];
}

/** The detections of a movement, from rest to rest. */
export function film(
  movement: (cycle: number) => Posture,
  { repetitions, secondsEach, resultsPerSecond, noise = 0, hidden }: Filming,
): Detection[] {
  let seed = 1;
  const blur = (value: number) => {
    seed = (seed * 48271) % 2147483647;
    return value + (seed / 2147483647 - 0.5) * 2 * noise;
  };
  const framesEach = secondsEach * resultsPerSecond;
  return Array.from({ length: Math.ceil(repetitions * framesEach) + 1 }, (_, frame) => {
    const { landmarks, worldLandmarks } = body({ ...movement(Math.min(frame / framesEach, repetitions)), hidden });
    return {
      landmarks,
      worldLandmarks: worldLandmarks.map((point) => ({
        ...point,
        x: blur(point.x),
        y: blur(point.y),
        z: blur(point.z),
      })),
    };
  });
}
