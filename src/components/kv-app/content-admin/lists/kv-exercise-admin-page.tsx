/*
 * Shows the shared list page set up for exercises, with a way back to the data admin page and no
 * extra buttons.
 */
import { Component } from '@stencil/core';
import { renderListPage } from './list-page';
import { EXERCISE_LIST } from './training-lists';

/** Staff's list of exercises. */
@Component({ tag: 'kv-exercise-admin-page' })
export class KvExerciseAdminPage {
  render() {
    return renderListPage('Exercise Admin', '/data-admin', EXERCISE_LIST);
  }
}
