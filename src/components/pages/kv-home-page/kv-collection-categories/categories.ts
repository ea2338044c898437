import { getCategoryOrSuperCategory } from '../../../../global/catalogue/selectors';
import type { ContentCategory } from '../../../../packages/kv-api';

export const collectionCategorySlugOrder = [
  'trending',
  'getting-started',
  'mindfulness',
  'recovery',
  'nutrition',
  'mind-body',
  'daily-movement',
  'healthy-aging',
  'strength-and-conditioning',
  'toning-and-fun',
  'mobility-and-flexibility',
  'equipment-based',
  'womens-health',
  'prenatal-and-postnatal',
  'sports-performance',
  'challenges',
];

/** The categories that the home feed offers, as far as the content has them. */
export const getHomeCategories = (): ContentCategory[] =>
  collectionCategorySlugOrder.flatMap((slug) => getCategoryOrSuperCategory(slug) ?? []);
