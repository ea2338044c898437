export type Vector = readonly [x: number, y: number, z: number];

export const plus = (a: Vector, b: Vector): Vector => [a[0] + b[0], a[1] + b[1], a[2] + b[2]];
export const minus = (a: Vector, b: Vector): Vector => [a[0] - b[0], a[1] - b[1], a[2] - b[2]];
export const scale = (v: Vector, factor: number): Vector => [v[0] * factor, v[1] * factor, v[2] * factor];
export const midpoint = (a: Vector, b: Vector) => scale(plus(a, b), 0.5);

const dot = (a: Vector, b: Vector) => a[0] * b[0] + a[1] * b[1] + a[2] * b[2];
const length = (v: Vector) => Math.sqrt(dot(v, v));

export const distance = (a: Vector, b: Vector) => length(minus(a, b));

export const cross = (a: Vector, b: Vector): Vector => [
  a[1] * b[2] - a[2] * b[1],
  a[2] * b[0] - a[0] * b[2],
  a[0] * b[1] - a[1] * b[0],
];

export function normalize(v: Vector): Vector {
  if (length(v) === 0) throw new Error('Cannot normalize a zero vector');
  return scale(v, 1 / length(v));
}

export const projectOntoPlane = (v: Vector, normal: Vector) =>
  minus(v, scale(normal, dot(v, normal) / dot(normal, normal)));

/** Degrees: 0 against the axis, 180 along it. Not a number for a vector without length. */
export function angleToAxis(v: Vector, axis: Vector): number {
  // Rounding takes the cosine of parallel vectors just past 1, where there is no arc cosine.
  const cosine = Math.max(-1, Math.min(1, dot(v, axis) / (length(v) * length(axis))));
  return 180 - (Math.acos(cosine) * 180) / Math.PI;
}

/** The inner angle at `b`: 180 for a straight limb. */
export const jointAngle = (a: Vector, b: Vector, c: Vector) => angleToAxis(minus(a, b), minus(b, c));
