import type { Pose } from './poses';

export type Point = [x: number, y: number];

/** The joints of a body, from the trunk outwards. */
interface Body {
  trunk: [head: Point, shoulder: Point, hip: Point];
  arm: Limb;
  farArm: Limb;
  leg: Limb;
  farLeg: Limb;
  toes: [near: Point, far: Point];
}

type Limb = [root: Point, joint: Point, end: Point];

/** Parts of the body in shares of the standing height. */
const ADULT = { head: 0.075, neck: 0.125, torso: 0.3, arm: 0.15, leg: 0.245 };
const CHILD = { head: 0.11, neck: 0.165, torso: 0.3, arm: 0.125, leg: 0.2 };

export const proportions = (child = false) => (child ? CHILD : ADULT);

/** A lying body may be this much larger than one that stands in the same room. */
const LARGEST = 1.4;

/** Where the joints of a body of this standing height lie, seen from its hip. */
export function jointsOf(pose: Pose, height: number, child?: boolean): Body {
  const size = proportions(child);
  const at = ([x, y]: Point, degrees: number, length: number): Point => {
    const angle = (degrees * Math.PI) / 180;
    return [x + Math.sin(angle) * length * height, y - Math.cos(angle) * length * height];
  };
  const limb = (root: Point, upper: number, lower: number, length: number): Limb => {
    const joint = at(root, upper, length);
    return [root, joint, at(joint, lower, length)];
  };

  const hip: Point = [0, 0];
  const shoulder = at(hip, pose.torso, size.torso);
  const head = at(shoulder, pose.head, size.neck);
  const [upperArm, lowerArm, farUpperArm, farLowerArm] = pose.arms;
  const [thigh, shin, farThigh, farShin] = pose.legs;
  const leg = limb(hip, thigh, shin, size.leg);
  const farLeg = limb(hip, farThigh, farShin, size.leg);
  return {
    trunk: [head, shoulder, hip],
    arm: limb(shoulder, upperArm, lowerArm, size.arm),
    farArm: limb(shoulder, farUpperArm, farLowerArm, size.arm),
    leg,
    farLeg,
    toes: [at(leg[2], shin - 84, 0.055), at(farLeg[2], farShin - 84, 0.055)],
  };
}

/**
 * The largest body that fits into the room in every one of the poses, and how far its hip then stands from the room's
 * middle. Whatever rests on the floor in all of them stays where it is.
 */
export function fitBody(poses: Pose[], room: { width: number; height: number }, child?: boolean) {
  const bodies = poses.map((pose) => allPoints(jointsOf(pose, 1, child)));
  const lowest = bodies.map((points) => Math.max(...points.map(([, y]) => y)));
  const resting = bodies[0].map((_, joint) => bodies.every((points, i) => lowest[i] - points[joint][1] < 0.06));
  const anchorOf = (points: Point[]) => {
    const xs = points.filter((_, joint) => resting[joint]).map(([x]) => x);
    return xs.length ? xs.reduce((sum, x) => sum + x, 0) / xs.length : 0;
  };

  const xs = bodies.flatMap((points) => points.map(([x]) => x - anchorOf(points)));
  const [left, right] = [Math.min(...xs), Math.max(...xs)];
  const height = Math.max(...bodies.map((points, i) => lowest[i] - Math.min(...points.map(([, y]) => y))));
  const size = Math.min(room.width / (right - left + 0.05), room.height / (height + 0.1), room.height * LARGEST);
  return { size, hipOffset: (body: Body) => -anchorOf(allPoints(body)) - ((left + right) / 2) * size };
}

export function allPoints(body: Body): Point[] {
  return Object.values(body).flat();
}
