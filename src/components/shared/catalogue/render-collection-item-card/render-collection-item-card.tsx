import { h } from '@stencil/core';
import { showLockedWorkoutWarning } from '../../../../global/challenges/locked-workout-warning';
import { kvApi } from '../../../../global/content/content-client';
import { translate } from '../../../../global/translations/translate';
import { isNewRelease } from '../../../../global/user-doc/release-data';
import type { ReleaseData } from '../../../../global/user-doc/user-doc';
import { type CompletionMap, toggleCollectionItemCompleted } from '../../../../global/workouts/collection-progress';
import { isTodaysChallengeItem, itemRoute } from '../../../../global/workouts/slugs';
import type { ContentItem } from '../../../../packages/kv-api';

/** What a card reads of content of any type. An entry whose content is missing has no data type. */
export interface CardItem extends Partial<ContentItem> {
  slug: string;
  /** Minutes of a meditation. */
  duration?: string;
  /** Minutes of a class. */
  length?: number;
  mediaType?: string;
}

export interface CollectionItemCardOptions {
  workout?: CardItem;
  collectionSlug: string;
  /** Position in the collection: in a challenge, 0 is the first day. */
  index?: number;
  isChallengeCollection?: boolean;
  locked?: boolean;
  releaseData?: Partial<ReleaseData>;
  collectionWorkoutsCompleted?: CompletionMap;
  enableLongPressToMarkComplete?: boolean;
}

const MEDIA_BADGES: Record<string, string> = { article: 'ARTICLE', video: 'VIDEO' };

const isToday = ({ collectionSlug, index }: CollectionItemCardOptions) =>
  index !== undefined && isTodaysChallengeItem(collectionSlug, index);

export function badgeOf(item: CardItem, options: CollectionItemCardOptions): string | number | undefined {
  const { index, isChallengeCollection, releaseData } = options;
  if (item.dataType === 'learningLibrary') return translate(MEDIA_BADGES[item.mediaType ?? '']);
  if (item.dataType === 'meditations') return item.duration;
  if (isChallengeCollection && item.dataType !== 'assessments') {
    if (index === undefined) return undefined;
    return isToday(options) ? translate('TODAY') : index + 1;
  }
  if (item.dataType === 'studioWorkouts') return item.length;
  return isNewRelease(releaseData, item.releaseTimestamp, kvApi.previousReleaseTimestamp)
    ? translate('NEW')
    : undefined;
}

/**
 * The card of one item of a collection, with the link, badge, tick and lock that its type asks for. There is none for an
 * entry without content, such as a lesson that the member's language lacks.
 */
export function renderCollectionItemCard(options: CollectionItemCardOptions) {
  const { workout: item, collectionSlug, isChallengeCollection, locked, collectionWorkoutsCompleted = {} } = options;
  if (!item?.dataType) return undefined;
  const { slug, dataType, name = slug } = item;
  const card = {
    role: 'listitem',
    'aria-label': name,
    collectionSlug,
    workoutSlug: slug,
    lowerLabel: name,
    description: item.description,
    shortDescription: item.shortDescription,
    badgeText: badgeOf(item, options),
  };
  if (dataType === 'assessments')
    return <kv-workout-card {...card} dataType={dataType} href={itemRoute(collectionSlug, item)} />;

  const href = locked ? undefined : itemRoute(collectionSlug, item);
  const completed = !!collectionWorkoutsCompleted[slug];
  const toggle = () => toggleCollectionItemCompleted(collectionWorkoutsCompleted, collectionSlug, slug);
  if (dataType === 'learningLibrary') {
    return <kv-learning-library-card {...card} href={href} completed={completed} tickable onLongPress={toggle} />;
  }

  const canPress = !!options.enableLongPressToMarkComplete;
  return (
    <kv-workout-card
      {...card}
      class={{ 'challenge-workout': !!isChallengeCollection, 'today-badge': isToday(options) }}
      // A class's badge counts minutes, and the day of a challenge must not read as "5 min".
      dataType={isChallengeCollection && dataType === 'studioWorkouts' ? undefined : dataType}
      href={href}
      locked={!!locked}
      completed={!!isChallengeCollection && completed}
      enableLongPress={canPress}
      tickable={canPress && !!isChallengeCollection && !locked}
      onLongPress={toggle}
      onClick={locked ? showLockedWorkoutWarning : undefined}
    />
  );
}
