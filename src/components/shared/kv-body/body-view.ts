import type { CareArea } from '../../../global/body/care-areas';
import type { Muscle } from '../../../global/body/muscles';

/** One side of the body as paths in a drawing of 155 by 390. What comes first lies at the bottom. */
export interface BodyView {
  head: string;
  body: string;
  /** Drawn a second time as their own mirror image. */
  leftMuscles: Partial<Record<Muscle, string[]>>;
  /** Muscles that cross the middle. */
  middleMuscles: Partial<Record<Muscle, string[]>>;
  careAreas: Partial<Record<CareArea, { path: string; isMirrored?: boolean }>>;
}

/** Turns the left half of the drawing into the right one. */
export const MIRROR = 'matrix(-1 0 0 1 155 0)';

/** The joints of arms and legs, at the same places from the front and from the back. */
export const LIMB_JOINTS: { careArea: CareArea; x: number; y: number; radius: number }[] = [
  { careArea: 'shoulderLeft', x: 37.5, y: 81, radius: 7.5 },
  { careArea: 'shoulderRight', x: 117.5, y: 81, radius: 7.5 },
  { careArea: 'elbowLeft', x: 27, y: 141, radius: 7.5 },
  { careArea: 'elbowRight', x: 128, y: 141, radius: 7.5 },
  { careArea: 'wristLeft', x: 16, y: 189, radius: 7.5 },
  { careArea: 'wristRight', x: 139, y: 189, radius: 7.5 },
  { careArea: 'hipLeft', x: 53.5, y: 186, radius: 7.5 },
  { careArea: 'hipRight', x: 101.5, y: 186, radius: 7.5 },
  { careArea: 'kneeLeft', x: 60, y: 282, radius: 9.5 },
  { careArea: 'kneeRight', x: 95, y: 282, radius: 9.5 },
  { careArea: 'ankleLeft', x: 60.5, y: 360, radius: 7.5 },
  { careArea: 'ankleRight', x: 94.5, y: 360, radius: 7.5 },
];
