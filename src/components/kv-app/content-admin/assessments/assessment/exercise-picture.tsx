/*
 * Renders the thumbnail that both assessment steps show beside an exercise.
 */
import { h } from '@stencil/core';
import { exerciseImageUrl } from '../../../../../global/workouts/images';
import { showStandInPicture } from '../../../../../global/workouts/local-picture';

/**
 * Keyed by slug, so another exercise gets a fresh img element instead of a reused one.
 */
export const renderExercisePicture = (slug: string) => (
  <ion-thumbnail slot="start" class="kv-assessment-picture">
    <img key={slug} loading="lazy" src={exerciseImageUrl(slug)} alt="" onError={showStandInPicture} />
  </ion-thumbnail>
);
