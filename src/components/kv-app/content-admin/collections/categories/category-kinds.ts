import type { EnvironmentBox } from '../../kit/base-form';

/** All in which the two kinds of category differ for staff. */
interface CategoryKind {
  title: string;
  environments: readonly EnvironmentBox[];
  /** What can be a member, in the order offered. */
  memberTypes: readonly ('collections' | 'collectionCategories')[];
  searchPlaceholder: string;
}

const ENVIRONMENTS: readonly EnvironmentBox[] = [
  ['isAlpha', 'Alpha'],
  ['isBeta', 'Beta'],
  ['isDev', 'Dev'],
  ['isKids', 'Kids'],
  ['isProd', 'Prod'],
];

export type CategoryType = 'collectionCategories' | 'superCategories';

export const CATEGORY_KINDS: Record<CategoryType, CategoryKind> = {
  collectionCategories: {
    title: 'Collection Category Details',
    environments: ENVIRONMENTS,
    memberTypes: ['collections'],
    searchPlaceholder: 'Search Collections',
  },
  superCategories: {
    title: 'Super Category Details',
    environments: ENVIRONMENTS.filter(([flag]) => flag !== 'isDev'),
    memberTypes: ['collections', 'collectionCategories'],
    searchPlaceholder: 'Search Collections and Categories',
  },
};
