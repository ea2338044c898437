import { h } from '@stencil/core';
import { contentImageUrl } from '../../../../global/workouts/images';
import { workoutRoute } from '../../../../global/workouts/slugs';
import type { ContentItem } from '../../../../packages/kv-api';
import { CardRow } from '../../lists/kv-scrollable-row/card-row';

/** Cards in a line that scrolls. `collectionSlug` is what the log will say about where a workout was found. */
export const renderWorkoutRow = (title: string | undefined, workouts: ContentItem[], collectionSlug: string) => (
  <CardRow label={title}>
    {workouts.map(({ slug, name, dataType }) => (
      <kv-workout-card
        key={slug}
        role="listitem"
        aria-label={name}
        lowerLabel={name}
        image={contentImageUrl(slug, dataType)}
        href={workoutRoute(collectionSlug, slug)}
      />
    ))}
  </CardRow>
);
