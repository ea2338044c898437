import { h } from '@stencil/core';

const PLACEHOLDERS = 10;

/** Stands where a grid of cards will be while its items are not known. */
export const renderCardPlaceholders = () => (
  <div key="placeholders" class="workouts-wrapper-grid" aria-hidden="true">
    {Array.from({ length: PLACEHOLDERS }, () => (
      <kv-workout-card />
    ))}
  </div>
);
