import { h } from '@stencil/core';
import { translateDivider } from '../../../global/challenges/dividers';
import { showLockedWorkoutWarning } from '../../../global/challenges/locked-workout-warning';
import { translate } from '../../../global/translations/translate';
import { searchContent } from '../../../global/workouts/lookups';
import { workoutRoute } from '../../../global/workouts/slugs';
import type { CardItem } from '../../shared/catalogue/render-collection-item-card/render-collection-item-card';
import type { ChallengeView } from './challenge-view';
import { workoutSections } from './workout-sections';

const renderWorkoutCard = ({ challenge, membership, isLocked }: ChallengeView, item: CardItem) => (
  <kv-workout-card
    key={item.slug}
    collectionSlug={challenge.id}
    workoutSlug={item.slug}
    dataType={item.dataType}
    lowerLabel={item.name}
    description={item.description}
    shortDescription={item.shortDescription}
    badgeText={item.dataType === 'meditations' ? item.duration : undefined}
    completed={(membership?.workoutSlugsCompleted?.[item.slug] ?? 0) > 0}
    locked={isLocked}
    href={isLocked ? undefined : workoutRoute('workout-library', item.slug)}
    onClick={isLocked ? showLockedWorkoutWarning : undefined}
  />
);

export function renderChallengeWorkouts(view: ChallengeView) {
  const sections = view.challenge.challengeFormat === 'workouts' ? workoutSections(view.challenge, searchContent) : [];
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
