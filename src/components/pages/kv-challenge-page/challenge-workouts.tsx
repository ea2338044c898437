/*
 * Draws the workouts of a challenge as a grid of cards under their headings. The sections come
 * from workoutSections, which looks up each slug in the content, and the view supplies what the
 * viewer has completed and whether the cards are locked.
 */
import { h } from '@stencil/core';
import { translateDivider } from '../../../global/challenges/dividers';
import { showLockedWorkoutWarning } from '../../../global/challenges/locked-workout-warning';
import { translate } from '../../../global/translations/translate';
import { searchContent } from '../../../global/workouts/lookups';
import { itemRoute } from '../../../global/workouts/slugs';
import { badgeOf, type CardItem } from '../../shared/catalogue/render-collection-item-card/render-collection-item-card';
import type { ChallengeView } from './challenge-view';
import { workoutSections } from './workout-sections';

/**
 * A locked card has no href and shows a warning when tapped; an unlocked one has the href and no
 * click handler. A slug that is missing from the membership's counts is taken as 0 and so isn't
 * completed, while 1 or more is.
 */
function renderWorkoutCard({ challenge, membership, isLocked }: ChallengeView, item: CardItem) {
  const card = {
    key: item.slug,
    collectionSlug: challenge.id,
    workoutSlug: item.slug,
    lowerLabel: item.name,
    description: item.description,
    shortDescription: item.shortDescription,
    badgeText: badgeOf(item, { collectionSlug: challenge.id, isChallengeCollection: true }),
    completed: (membership?.workoutSlugsCompleted?.[item.slug] ?? 0) > 0,
    locked: isLocked,
    href: isLocked ? undefined : itemRoute('workout-library', item),
    enableLongPress: false,
    onClick: isLocked ? showLockedWorkoutWarning : undefined,
  };
  return item.dataType === 'learningLibrary' ? (
    <kv-learning-library-card {...card} />
  ) : (
    <kv-workout-card {...card} dataType={item.dataType} />
  );
}

export function renderChallengeWorkouts(view: ChallengeView) {
  const sections = view.challenge.challengeFormat === 'workouts' ? workoutSections(view.challenge, searchContent) : [];
  // Sections without workouts are already filtered out, so this also covers a challenge whose
  // workouts have all gone from the content: no heading is left over an empty grid.
  if (!sections.length) return null;
  return (
    <section key="workouts" class="workouts">
      <h2>{translate('WORKOUTS', 2)}</h2>
      {sections.map(({ divider, workouts }) => [
        divider && <h3>{translateDivider(divider)}</h3>,
        <div class="workouts-wrapper-grid">{workouts.map((item) => renderWorkoutCard(view, item as CardItem))}</div>,
      ])}
    </section>
  );
}
