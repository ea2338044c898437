/*
 * Draws the workout list under a staff header; sorting, editing and playing come from
 * `WORKOUT_LIST`.
 */
import { Component } from '@stencil/core';
import { renderListPage } from './list-page';
import { WORKOUT_LIST } from './training-lists';

/** Staff's list of workouts. */
@Component({ tag: 'kv-workout-admin-page' })
export class KvWorkoutAdminPage {
  render() {
    return renderListPage('Workout Admin', '/settings', WORKOUT_LIST);
  }
}
