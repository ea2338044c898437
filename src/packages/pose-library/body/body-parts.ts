export type Side = 'left' | 'right';

/** What the editor offers for a position criterion. Only the parts of `BODY_PART_DATA_KEYS` are measured. */
export const BODY_PART_KEYS = [
  'knee',
  'hip',
  'shoulder',
  'waist',
  'back',
  'leg_upper',
  'arm_upper',
  'leg_lower',
  'arm_lower',
  'heel',
  'foot',
  'head',
  'neck',
  'elbow',
  'ankle',
  'wrist',
  'feet',
  'wrists',
];

/** What the editor offers as coach areas. */
export const SIDED_BODY_PART_KEYS = [
  'knee_left',
  'knee_right',
  'hip_left',
  'hip_right',
  'shoulder_left',
  'shoulder_right',
  'leg_upper_left',
  'leg_upper_right',
  'arm_upper_left',
  'arm_upper_right',
  'leg_lower_left',
  'leg_lower_right',
  'arm_lower_left',
  'arm_lower_right',
  'ankle_left',
  'ankle_right',
  'heel_left',
  'heel_right',
  'elbow_left',
  'elbow_right',
  'waist',
  'back',
  'head',
  'neck',
  'feet',
  'wrists',
];

const UNSIDED_BODY_PARTS = ['waist', 'back', 'head', 'neck', 'feet', 'wrists'];

const SHOULDER_MEASURES = ['adductionAbductionAngle', 'flexionExtensionAngle', 'angle'];
const SEGMENT_MEASURES = ['angleFromVertical', 'angleFromHorizontal'];

/** The measures of each entry of `PoseData`. */
export const BODY_PART_DATA_KEYS: Record<string, string[]> = {
  knee_right: ['angle'],
  knee_left: ['angle'],
  shoulder_right: SHOULDER_MEASURES,
  shoulder_left: SHOULDER_MEASURES,
  waist: ['angle'],
  back: SEGMENT_MEASURES,
  leg_upper_right: SEGMENT_MEASURES,
  leg_upper_left: SEGMENT_MEASURES,
  elbow_right: ['angle'],
  elbow_left: ['angle'],
  feet: ['shoulderWidthRatio', 'yDiff', 'xDiff'],
};

/** What the editor offers for a rep criterion. */
export const MEASURED_BODY_PARTS = [
  ...new Set(Object.keys(BODY_PART_DATA_KEYS).map((key) => key.replace(/_(left|right)$/, ''))),
];

export const isSidedBodyPart = (part: string) => !UNSIDED_BODY_PARTS.includes(part);

/** The side that a name such as "knee_left" ends in. */
export function sideOf(key: string): Side | undefined {
  if (key.endsWith('_left')) return 'left';
  return key.endsWith('_right') ? 'right' : undefined;
}

/** The keys of `PoseData` to read for a part. A name that has its side already stands for that side alone. */
export const bodyPartSides = (part: string): string[] =>
  isSidedBodyPart(part) && !sideOf(part) ? [`${part}_left`, `${part}_right`] : [part];

export const measuresOf = (part: string): string[] => BODY_PART_DATA_KEYS[bodyPartSides(part)[0]] ?? [];

/** `dataKey` if the part has that measure, else its first: new criteria start as "angle", which the back has not. */
export function measureFor(part: string, dataKey: string): string {
  const measures = measuresOf(part);
  return measures.includes(dataKey) ? dataKey : (measures[0] ?? dataKey);
}
