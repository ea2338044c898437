/*
 * Draws the studio workout list under a staff header; `STUDIO_WORKOUT_LIST` decides how its rows
 * are read, edited and played.
 */
import { Component } from '@stencil/core';
import { renderListPage } from './list-page';
import { STUDIO_WORKOUT_LIST } from './training-lists';

/** Staff's list of studio workouts. */
@Component({ tag: 'kv-studio-workout-admin-page' })
export class KvStudioWorkoutAdminPage {
  render() {
    return renderListPage('Studio Workout Admin', '/settings', STUDIO_WORKOUT_LIST);
  }
}
