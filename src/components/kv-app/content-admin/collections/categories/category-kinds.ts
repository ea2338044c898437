import { ALL_ENVIRONMENT_BOXES, type EnvironmentBox } from '../../kit/base-form';

/** All in which the two kinds of category differ for staff. */
interface CategoryKind {
  title: string;
  environments: readonly EnvironmentBox[];
  /** The page that picks the members, and what it calls the record. */
  picker: `kv-add-${string}`;
  property: 'collectionCategory' | 'superCategory';
  /** What can be a member, in the order offered. */
  memberTypes: readonly ('collections' | 'collectionCategories')[];
  searchPlaceholder: string;
}

export type CategoryType = 'collectionCategories' | 'superCategories';

export const CATEGORY_KINDS: Record<CategoryType, CategoryKind> = {
  collectionCategories: {
    title: 'Collection Category Details',
    environments: ALL_ENVIRONMENT_BOXES,
    picker: 'kv-add-collection-category',
    property: 'collectionCategory',
    memberTypes: ['collections'],
    searchPlaceholder: 'Search Collections',
  },
  superCategories: {
    title: 'Super Category Details',
    environments: ALL_ENVIRONMENT_BOXES.filter(([flag]) => flag !== 'isDev'),
    picker: 'kv-add-super-category',
    property: 'superCategory',
    memberTypes: ['collections', 'collectionCategories'],
    searchPlaceholder: 'Search Collections and Categories',
  },
};
