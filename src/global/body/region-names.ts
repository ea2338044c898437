/*
 * Gives each focus area and care area a function that returns its translated name. The text is
 * looked up at each call and not when the module loads. Both tables are typed as full records, so
 * an area added to either type without a name here doesn't compile.
 */
import { translate } from '../translations/translate';
import type { CareArea } from './care-areas';
import type { FocusArea } from './muscles';

export const FOCUS_AREA_NAMES: Record<FocusArea, () => string> = {
  abs: () => translate('ABS'),
  // FocusArea has no "arms", so the biceps carry the name of the whole arm.
  biceps: () => translate('ARMS'),
  calves: () => translate('CALVES'),
  chest: () => translate('CHEST'),
  glutes: () => translate('GLUTES'),
  hamstrings: () => translate('HAMSTRINGS'),
  hipFlexor: () => translate('HIP_FLEXORS'),
  lowerBack: () => translate('LOWER_BACK'),
  quadriceps: () => translate('QUADRICEPS'),
  shoulders: () => translate('SHOULDERS'),
  triceps: () => translate('TRICEPS'),
  upperBack: () => translate('UPPER_BACK'),
};

/**
 * The translation keys equal the area keys. The back is in both tables under different keys:
 * LOWER_BACK as a focus, lowerBack as an area to spare.
 */
export const CARE_AREA_NAMES: Record<CareArea, () => string> = {
  ankleLeft: () => translate('ankleLeft'),
  ankleRight: () => translate('ankleRight'),
  elbowLeft: () => translate('elbowLeft'),
  elbowRight: () => translate('elbowRight'),
  footLeft: () => translate('footLeft'),
  footRight: () => translate('footRight'),
  hipLeft: () => translate('hipLeft'),
  hipRight: () => translate('hipRight'),
  kneeLeft: () => translate('kneeLeft'),
  kneeRight: () => translate('kneeRight'),
  lowerBack: () => translate('lowerBack'),
  neck: () => translate('neck'),
  shoulderLeft: () => translate('shoulderLeft'),
  shoulderRight: () => translate('shoulderRight'),
  upperBack: () => translate('upperBack'),
  wristLeft: () => translate('wristLeft'),
  wristRight: () => translate('wristRight'),
};
