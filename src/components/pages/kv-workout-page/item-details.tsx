/*
 * Renders the part of the item page below the picture, chosen by the item's data type. Workouts
 * and studio workouts get details, a tip and the exercise list, and meditations get cards with an
 * overview. Assessments and lessons that are no articles get the overview alone, while articles go
 * to their own component. The functions keep no state and draw from the item passed in.
 */
import { Fragment, h } from '@stencil/core';
import { kvApi } from '../../../global/content/content-client';
import { assetsBaseUrl } from '../../../global/deployment/deployment';
import { showExercisePreview } from '../../../global/exercises/show-exercise-preview';
import { formatNumber } from '../../../global/translations/numbers';
import { translate } from '../../../global/translations/translate';
import { isCustomWorkoutId } from '../../../global/workouts/slugs';
import type { LearningLibraryItem } from '../../../packages/kv-api';
import { DetailCard } from '../../shared/catalogue/kv-detail-cards/detail-card';
import { renderTimelineMarker } from '../../shared/catalogue/timeline/timeline';
import { WorkoutDetails } from '../../shared/catalogue/workout-details/workout-details';
import { isArticle, type ShownItem } from './shown-item';

/** What stands under the picture. */
export function renderItemDetails(item: ShownItem) {
  // A type without a case here gives null, so nothing is drawn below the picture.
  switch (item.dataType) {
    case 'workouts':
    case 'studioWorkouts':
      return renderWorkout(item);
    case 'meditations':
      return renderMeditation(item);
    case 'assessments':
      return <div class="about">{renderOverview(item)}</div>;
    case 'learningLibrary':
      return isArticle(item) ? renderArticle(item) : <div class="about">{renderOverview(item)}</div>;
    default:
      return null;
  }
}

/** Only the English content has descriptions; what a member wrote is shown as it is. */
const shouldShowDescription = ({ description, slug }: ShownItem) =>
  !!description && (kvApi.language === 'en' || isCustomWorkoutId(slug));

/**
 * The description goes through shouldShowDescription, so in a language other than English it
 * appears for custom workouts alone.
 */
const renderWorkout = (workout: ShownItem) => (
  <Fragment>
    <div class="about">
      <WorkoutDetails workout={workout} />
      {shouldShowDescription(workout) && <p class="description">{workout.description}</p>}
      {workout.tip && (
        <aside class="tip">
          <img src={`${assetsBaseUrl}/images/trainers/${workout.tip.trainerImage}`} alt="" />
          <p>{workout.tip.text}</p>
        </aside>
      )}
    </div>
    {renderExercises(workout)}
  </Fragment>
);

function renderExercises({ exercises, timingStyle }: ShownItem) {
  // Covers a missing list as well as an empty one. Without it a circuit would show its leading
  // rows with no exercise after them, and a missing list would throw at map.
  if (!exercises?.length) return null;
  // A circuit gets two rows ahead of the exercises, with markers 0 and 1. The exercises are still
  // counted from 0, so in a list of four, index 3 is the last item.
  const leadingRows = timingStyle === 'circuit' ? ['WARM_UPS', 'START_CIRCUIT'] : [];
  return (
    <div class="exercises">
      {leadingRows.map((key, index) => (
        <div class="leading-row">
          {renderTimelineMarker(index)}
          {translate(key)}
        </div>
      ))}
      {exercises.map((exercise, index) => (
        <kv-exercise-item
          exercise={exercise}
          index={index}
          lastItem={index === exercises.length - 1}
          showCircuit={timingStyle === 'yoga' || timingStyle === 'circuit'}
          tapItemToPreview
          enableLongPress
          onLongPress={() => showExercisePreview(exercise.slug)}
        />
      ))}
    </div>
  );
}

/** Staff may have written "5 min", or nothing yet. */
const minutesOf = ({ duration }: ShownItem) => Number.parseFloat(String(duration)) || 0;

/**
 * A duration of "5 min" is parsed to 5 and gets a card with the raw text as its tooltip. A missing
 * one parses to NaN, falls back to 0 and gets no card. The goals are not read one by one: having
 * any at all shows the relaxation card.
 */
const renderMeditation = (meditation: ShownItem) => (
  <div class="about">
    <kv-detail-cards>
      {minutesOf(meditation) > 0 && (
        <DetailCard heading={translate('DURATION')} tooltip={meditation.duration}>
          {`${formatNumber(minutesOf(meditation))} ${translate('MINUTES', minutesOf(meditation))}`}
        </DetailCard>
      )}
      {!!meditation.goals?.length && <DetailCard heading={translate('GOOD_FOR')}>{translate('RELAXATION')}</DetailCard>}
    </kv-detail-cards>
    {renderOverview(meditation, translate('CREDITS'))}
  </div>
);

/**
 * Parts drop out when their text is missing. The credits heading needs both a heading passed in
 * and at least one name, so that it doesn't stand over nothing. Of the callers, renderMeditation
 * passes a heading and the others leave it out.
 */
const renderOverview = ({ description, writtenBy, presentedBy }: ShownItem, creditsHeading?: string) => (
  <Fragment>
    {description && (
      <section>
        <h2>{translate('OVERVIEW')}</h2>
        <p class="description">{description}</p>
      </section>
    )}
    <section class="credits">
      {creditsHeading && (writtenBy || presentedBy) && <h2>{creditsHeading}</h2>}
      {writtenBy && <p>{`${translate('WRITTEN_BY')}: ${writtenBy}`}</p>}
      {presentedBy && <p>{`${translate('PRESENTED_BY')}: ${presentedBy}`}</p>}
    </section>
  </Fragment>
);

/**
 * The duration is put before a fixed unit as it stands, without the parsing a meditation gets. The
 * cast checks nothing at run time; isArticle has chosen the item in renderItemDetails.
 */
const renderArticle = (article: ShownItem) => (
  <div class="article">
    <header>
      <strong>{translate('ARTICLE')}</strong>
      {article.duration && <span>{`${translate('DURATION')}: ${article.duration} ${translate('MINS')}`}</span>}
    </header>
    <kv-learning-library-article-page learningLibrary={article as LearningLibraryItem} />
  </div>
);
