/**
 * What members can say about themselves, by the keys that the profile keeps and in the order shown. Each call makes a
 * new table in the current language, which is the caller's to change.
 */
import { translate } from '../translations/translate';
import { mapValues } from '../utils/map-values';

export interface InjuryAreaOption {
  name: string;
  isChecked: boolean;
}

export interface PainScaleOption {
  name: string;
  /** From 0 to 4, as the profile keeps it. */
  level: number;
  emoji: string;
}

const LEVELS = {
  'getting-started': 'LEVEL_GETTING_STARTED_DESC',
  beginner: 'LEVEL_BEGINNER_DESC',
  intermediate: 'LEVEL_INTERMEDIATE_DESC',
  advanced: 'LEVEL_ADVANCED_DESC',
};

/** The labels in lower case are the names of outside activities. */
const INTERESTS = {
  undecided: 'UNDECIDED',
  strength: 'STRENGTH',
  cardio: 'CARDIO',
  yoga: 'YOGA',
  stretching: 'STRETCHING',
  pilates: 'PILATES',
  pt: 'PHYSICAL_THERAPY_SHORT',
  kettlebell: 'KETTLEBELL',
  bodyweight: 'BODYWEIGHT',
  dumbbell: 'DUMBBELL',
  band: 'BAND',
  loop: 'LOOP',
  foamroller: 'FOAMROLLER',
  barre: 'BARRE',
  chair: 'CHAIR',
  lowImpact: 'LOW_IMPACT',
  kidFriendly: 'KID_FRIENDLY',
  mobility: 'MOBILITY',
  injuryRecovery: 'INJURY_RECOVERY',
  injuryPrevention: 'INJURY_PREVENTION',
  weightLoss: 'WEIGHT_LOSS',
  absCore: 'CORE_AND_ABS',
  glutes: 'GLUTES',
  arms: 'ARMS',
  legs: 'LEGS',
  back: 'BACK_GROUP',
  hotelTravel: 'HOTEL_TRAVEL',
  running: 'running.jogging',
  cycling: 'CYCLING',
  swimming: 'swimming',
  hiit: 'HIIT',
};

/** The goals editor alone offers these too. */
const FURTHER_INTERESTS = {
  meditation: 'MEDITATION',
  nutrition: 'NUTRITION',
  boxing: 'boxing',
  pelvic: 'PELVIC_FLOOR',
  dance: 'dancing',
  'tai-chi': 'TAI_CHI',
  pilatesball: 'PILATESBALL',
};

const INJURY_AREAS = {
  none: 'PAIN_NONE',
  preferNotToDisclose: 'preferNotToDisclose',
  lowerBack: 'BACK_GROUP',
  upperBack: 'UPPER_BACK',
  knee: 'KNEE_GROUP',
  neck: 'NECK_GROUP',
  shoulder: 'SHOULDER_GROUP',
  hip: 'HIP_GROUP',
  wrist: 'WRIST_GROUP',
  ankleOrFoot: 'ANKLE_OR_FOOT_GROUP',
  elbow: 'ELBOW_GROUP',
};

export const getLevelDescriptions = (): Record<string, string> => mapValues(LEVELS, (text) => translate(text));

export const getWorkoutInterestLabels = (): Record<string, string> =>
  mapValues({ ...INTERESTS, ...FURTHER_INTERESTS }, (text) => translate(text));

export const getOfferedInterestLabels = (): Record<string, string> => mapValues(INTERESTS, (text) => translate(text));

export const getInjuryAreaOptions = (): Record<string, InjuryAreaOption> =>
  mapValues(INJURY_AREAS, (text, area) => ({ name: translate(text), isChecked: area === 'none' }));

export const getPainScaleOptions = (): Record<string, PainScaleOption> => ({
  none: { name: translate('PAIN_NONE'), level: 0, emoji: '😀' },
  mild: { name: translate('MILD'), level: 1, emoji: '😐' },
  moderate: { name: translate('MODERATE'), level: 2, emoji: '😕' },
  intense: { name: translate('INTENSE'), level: 3, emoji: '😫' },
  severe: { name: translate('SEVERE'), level: 4, emoji: '😭' },
});
