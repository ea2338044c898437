import { Component, Element, h, Listen, Prop, State } from '@stencil/core';
import { withExerciseTiming } from '../../../../global/custom-workouts/custom-workout';
import { askBeforeDiscarding } from '../../../../global/ui/ask-before-discarding';
import { closeModal } from '../../../../global/ui/modals';
import { dispatchResizeEvent } from '../../../../global/utils/page';
import { deepEqual } from '../../../../global/utils/records';
import { type ExerciseWithOptions, type HydratedExercise, slugsToExerciseOptions } from '../../../../packages/kv-api';
import { renderEditorHeader } from '../../../shared/inputs/form/form';

/** Edits one list of exercises for another editor. It stores nothing: its modal closes with the new list. */
@Component({ tag: 'kv-edit-exercise-list', styleUrl: '../kit/editor.css' })
export class KvEditExerciseList {
  @Element() el!: HTMLElement;

  /** The list to start from. */
  @Prop() exercisesWithOptions: ExerciseWithOptions[] = [];

  /** For the title. */
  @Prop() exerciseListName = 'exercises';

  /** A tapped exercise gets a length of its own. */
  @Prop() advancedTiming = false;

  @State() entries: ExerciseWithOptions[] = [];

  componentWillLoad() {
    this.entries = [...this.exercisesWithOptions];
    askBeforeDiscarding(this.el, () => !deepEqual(this.entries, this.exercisesWithOptions));
  }

  /** The windowed list had no size under the filters. */
  @Listen('ionViewWillEnter')
  updateFilters() {
    dispatchResizeEvent();
  }

  @Listen('kvTapExercise')
  addExercise({ detail: { slug } }: CustomEvent<HydratedExercise>) {
    this.entries = [...this.entries, withExerciseTiming({ slug }, this.advancedTiming) as ExerciseWithOptions];
  }

  render() {
    return [
      renderEditorHeader(
        `Edit ${this.exerciseListName}`,
        () => closeModal(this.el),
        () => closeModal(this.el, this.entries),
      ),
      <kv-exercise-picker
        entries={this.entries}
        onKvAddEntries={({ detail }) => (this.entries = [...this.entries, ...slugsToExerciseOptions(detail)])}
        onKvRemoveEntry={({ detail }) => (this.entries = this.entries.filter((_, position) => position !== detail))}
      />,
    ];
  }
}
