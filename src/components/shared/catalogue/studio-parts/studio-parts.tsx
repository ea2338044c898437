import { type FunctionalComponent, h } from '@stencil/core';
import { getCollectionCategory } from '../../../../global/catalogue/selectors';
import { translate } from '../../../../global/translations/translate';
import type { ContentCollection, StudioWorkout } from '../../../../packages/kv-api';
import { PicturePage, renderShareButton } from '../../page-frames/picture-page/picture-page';
import { CollectionCorner } from '../collection-corner/collection-corner';

/** The category that holds the studio's collections. */
export const getStudioCategory = () => getCollectionCategory('studio-on-demand-workouts');

/** Without those that the content lacks. */
export const getStudioCollections = (): ContentCollection[] =>
  getStudioCategory()?.collections?.filter((member) => member?.dataType === 'collections') ?? [];

/** Without the entries that the content lacks, and those that the studio's pages couldn't play. */
export const classesOf = (collection?: ContentCollection | null): StudioWorkout[] =>
  collection?.collection?.filter((item) => item?.dataType === 'studioWorkouts') ?? [];

/** The studio's landing; with a collection its page, and so on down to a class's "player". */
export const studioRoute = (...parts: string[]): string => ['/studio-workouts', ...parts].join('/');

/** The card of a class. `collectionSlug` travels with it into the log. */
export const renderStudioCard = (
  { slug, name, description, shortDescription, length }: StudioWorkout,
  collectionSlug: string,
  minutes = length,
) => (
  <kv-workout-card
    key={slug}
    role="listitem"
    aria-label={name}
    dataType="studioWorkouts"
    collectionSlug={collectionSlug}
    workoutSlug={slug}
    href={studioRoute(collectionSlug, slug)}
    badgeText={minutes}
    lowerLabel={name}
    description={description}
    shortDescription={shortDescription}
  />
);

interface StudioListPageProps {
  title?: string;
  image?: string;
  /** The page's own address, which is shared. */
  path: string;
  backHref: string;
}

/** The frame of the pages that list classes. */
export const StudioListPage: FunctionalComponent<StudioListPageProps> = ({ path, ...page }, children) => (
  <PicturePage
    {...page}
    buttons={renderShareButton(path, translate('CHECK_OUT_FROM_KAVORA', { name: page.title }))}
    onPicture={<CollectionCorner slot="bottom" icon="videocam-outline" color="secondary" />}
  >
    {children}
  </PicturePage>
);
