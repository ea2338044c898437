import type { ContentMeditation } from '../../packages/kv-api';
import { now } from '../clock/clock';
import { assetsBaseUrl } from '../deployment/deployment';
import type { ActivityDefaults } from './category-defaults';
import type { ContentDocBase } from './content-doc';

/** meditations/{id} */
export type MeditationDoc = ContentDocBase &
  Partial<ActivityDefaults> &
  Pick<ContentMeditation, 'duration' | 'subSection' | 'presentedBy' | 'writtenBy' | 'category' | 'equipmentTypes'>;

/** What a new meditation starts with. All that are made in one visit share a release time. */
export const MEDITATION_DEFAULTS = {
  category: 'meditation',
  activityKey: 'meditation',
  dataType: 'meditations',
  activityWeight: 2,
  googleActivity: 'MEDITATION',
  activityMFP: '134026256871277',
  appleActivityHK: 'HKWorkoutActivityTypeMindAndBody',
  goals: ['GOAL_RELAXATION'],
  releaseTimestamp: now(),
  equipmentTypes: ['bodyweight'],
  language: 'en',
} satisfies MeditationDoc;

/** The dividers under which meditations are listed. */
export const MEDITATION_SUB_SECTIONS = {
  'daily-practice': 'Daily Practice',
  'health-and-happiness': 'Health and Happiness',
  'controlling-stress-and-anxiety': 'Controlling Stress and Anxiety',
  sleep: 'Sleep',
  techniques: 'Techniques',
  unguided: 'Unguided',
  'for-kids': 'For Kids',
};

/** Below it lies a folder for each language, with a file for each slug. */
export const MEDITATION_AUDIO_BASE_URL = `${assetsBaseUrl}/meditations`;
