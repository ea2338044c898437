import type { LearningLibraryItem } from '../../packages/kv-api';
import { now } from '../clock/clock';
import { assetsBaseUrl } from '../deployment/deployment';
import { translate } from '../translations/translate';

/** In the order in which the editors offer them. */
const SUB_SECTIONS = new Map([
  ['creating-a-healthy-lifestyle', 'CREATING_A_HEALTHY_LIFESTYLE'],
  ['practical-healthy-eating', 'PRACTICAL_HEALTHY_EATING'],
  ['positive-eating-habits', 'POSITIVE_EATING_HABITS'],
  ['chronic-condition-management', 'CHRONIC_CONDITION_MANAGEMENT'],
  ['weight-management', 'WEIGHT_MANAGEMENT'],
  ['optimal-sports-performance', 'OPTIMAL_SPORTS_PERFORMANCE'],
  ['muscle-and-toning', 'MUSCLE_AND_TONING'],
  ['kids-nutrition', 'KIDS_NUTRITION'],
  ['ask-a-nutritionist', 'ASK_A_NUTRITIONIST'],
  ['food-prep-skills', 'FOOD_PREP_SKILLS'],
]);

/** What a new nutrition item starts from. */
export const NUTRITION_DEFAULTS = {
  category: 'nutrition',
  releaseTimestamp: now(),
  language: 'en',
  mediaType: 'video',
} satisfies Partial<LearningLibraryItem>;

/** By slug, in the language of the moment. */
export const nutritionSubSectionLabels = (): Record<string, string> =>
  Object.fromEntries([...SUB_SECTIONS].map(([slug, key]) => [slug, translate(key)]));

/** Some items store their sub-section as a list of one. */
export function nutritionSubSectionLabel(subSection?: string | string[] | null): string | undefined {
  const [slug, ...others] = [subSection].flat();
  const key = slug && !others.length ? SUB_SECTIONS.get(slug) : undefined;
  return key && translate(key);
}

export const nutritionVideoUrl = (language: string, slug: string, folder = 'nutrition'): string =>
  `${assetsBaseUrl}/${folder}/${language}/${slug}.mp4`;
