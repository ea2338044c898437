/*
 * Lets a member build a workout draft that lives in the app store. The picker's events and the
 * taps on exercises that reach this page become dispatched actions, and the changed state comes
 * back through the store mapping as the entries and name that are rendered. The draft found on
 * load is kept as a baseline: the question before discarding compares against it, and the details
 * page receives it together with the workout's id. Removing the page from the document resets the
 * draft.
 */
import { Component, Element, h, Listen, Prop, State } from '@stencil/core';
import {
  editWorkoutAddExercises,
  removeEditWorkoutExercise,
  resetEditWorkoutState,
  setEditWorkout,
} from '../../../actions/edit-workout';
import type { CustomWorkoutDraft } from '../../../global/custom-workouts/custom-workout';
import { pushPage } from '../../../global/routing/go-to';
import { translate } from '../../../global/translations/translate';
import { askBeforeDiscarding } from '../../../global/ui/ask-before-discarding';
import { closeModal } from '../../../global/ui/modals';
import { dispatchResizeEvent } from '../../../global/utils/page';
import { deepEqual } from '../../../global/utils/records';
import type { ExerciseWithOptions, HydratedExercise } from '../../../packages/kv-api';
import { appStore, type Dispatched } from '../../../stores/app-store';

/** The editor's first step: the member picks exercises and rests. */
@Component({ tag: 'kv-edit-workout-page' })
export class KvEditWorkoutPage {
  @Element() el!: HTMLElement;

  /** The member's workout that is changed. Without it a new one is made. */
  @Prop() editExistingWorkoutId?: string;

  /** What was made of the draft before the page was loaded anew. */
  @Prop() unsaved?: CustomWorkoutDraft;

  @State() entries: ExerciseWithOptions[] = [];
  @State() name: string | null = null;

  editWorkoutAddExercises!: Dispatched<typeof editWorkoutAddExercises>;
  removeEditWorkoutExercise!: Dispatched<typeof removeEditWorkoutExercise>;
  resetEditWorkoutState!: Dispatched<typeof resetEditWorkoutState>;
  setEditWorkout!: Dispatched<typeof setEditWorkout>;
  /**
   * A plain field is enough, as nothing rendered depends on it. It is undefined when the store has
   * no state yet.
   */
  private opened?: CustomWorkoutDraft;
  private releaseStore?: () => void;

  connectedCallback() {
    appStore.mapDispatchToProps(this, {
      editWorkoutAddExercises,
      removeEditWorkoutExercise,
      resetEditWorkoutState,
      setEditWorkout,
    });
    this.releaseStore = appStore.mapStateToProps(this, ({ editWorkout }) => ({
      entries: editWorkout.exercisesWithOptions,
      name: editWorkout.name,
    }));
  }

  componentWillLoad() {
    const draft = () => appStore.getState()?.editWorkout;
    // The baseline has to be read before the unsaved draft is put in the store. The other way
    // round, the restored changes could count as the baseline and be discarded without a question.
    this.opened = draft();
    if (this.unsaved) this.setEditWorkout(this.unsaved);
    // Both sides are read when the question comes up, so the comparison sees the draft of that
    // moment and not the one from loading.
    askBeforeDiscarding(this.el, () => !deepEqual(draft(), this.opened));
  }

  /** This page lives as long as the editor, so the draft ends here however it was closed. */
  disconnectedCallback() {
    // The subscription is released first, so that the reset is not mapped back onto a page that is
    // going away.
    this.releaseStore?.();
    this.resetEditWorkoutState();
  }

  /** The windowed list had no size while another page stood over it. */
  @Listen('ionViewWillEnter')
  willEnter() {
    dispatchResizeEvent();
  }

  @Listen('kvTapExercise')
  exerciseTapped({ detail }: CustomEvent<HydratedExercise>) {
    // The action takes a list of slugs, so the single tapped exercise is wrapped in one.
    this.editWorkoutAddExercises([detail.slug]);
  }

  render() {
    const { editExistingWorkoutId } = this;
    // While an existing workout's name is null or empty, the general edit title stands in. A new
    // workout keeps the create title even when the draft already has a name.
    const title = editExistingWorkoutId
      ? this.name || translate('EDIT_CUSTOM_WORKOUT')
      : translate('CREATE_CUSTOM_WORKOUT');
    return [
      <ion-header>
        <ion-toolbar>
          <ion-buttons slot="start">
            <ion-button onClick={() => closeModal(this.el)}>{translate('CANCEL')}</ion-button>
          </ion-buttons>
          <ion-title>
            <div class="kv-long-title">{title}</div>
          </ion-title>
          <ion-buttons slot="end">
            <ion-button
              strong
              onClick={() =>
                pushPage(this.el, 'kv-edit-workout-details-page', { editExistingWorkoutId, opened: this.opened })
              }
            >
              {translate('NEXT')}
            </ion-button>
          </ion-buttons>
        </ion-toolbar>
      </ion-header>,
      <kv-exercise-picker
        entries={this.entries}
        onKvAddEntries={({ detail }) => this.editWorkoutAddExercises(detail)}
        onKvRemoveEntry={({ detail }) => this.removeEditWorkoutExercise(detail)}
      />,
    ];
  }
}
