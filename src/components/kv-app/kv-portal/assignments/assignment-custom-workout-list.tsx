/*
 * Shows the custom workouts from the app store as a list of checkboxes and hands the ticked ids to
 * a callback. The ticks start from the given assignment and live in this page until saving;
 * leaving by the header's other button reports nothing. The workouts arrive through the store:
 * attaching maps its state onto the fields, and loading dispatches the subscription that fills it.
 */
import { Component, Element, Host, h, Prop, State } from '@stencil/core';
import { subscribeToCustomEditWorkouts } from '../../../../actions/custom-workouts';
import type { CustomWorkoutDoc } from '../../../../global/custom-workouts/custom-workout';
import type { Assignment } from '../../../../global/organizations/organization';
import { leavePage } from '../../../../global/pages/leave-page';
import { translate } from '../../../../global/translations/translate';
import { appStore } from '../../../../stores/app-store';
import { renderEditorHeader } from '../../../shared/inputs/form/form';
import { withTicks } from '../people/ticks';

/** Picks some of the teacher's own workouts for an assignment. */
@Component({ tag: 'assignment-custom-workout-list' })
export class AssignmentCustomWorkoutList {
  @Element() el!: HTMLElement;

  /** Its workouts are ticked at first. */
  @Prop() assignment?: Pick<Assignment, 'workouts'>;

  /** Hears the ticked ids on saving. */
  @Prop() selectWorkoutSlugs?: (ids: string[]) => void;

  /**
   * This and the next two fields are written by the store mapping, not by the page itself.
   */
  @State() workoutsById: Record<string, CustomWorkoutDoc> = {};
  @State() sortedIds: string[] = [];
  @State() isLoaded = false;
  /**
   * Each change puts a new set here. Stencil compares references, so adding to the same set would
   * not render again.
   */
  @State() ticked: ReadonlySet<string> = new Set();

  private releaseStore?: () => void;

  connectedCallback() {
    // The mapping is made on attaching and released on detaching, so a page that is attached again
    // gets a fresh one.
    this.releaseStore = appStore.mapStateToProps(this, ({ customWorkouts }) => ({
      workoutsById: customWorkouts.customEditWorkoutsById,
      sortedIds: customWorkouts.sortedCustomWorkoutIds,
      isLoaded: customWorkouts.customWorkoutsLoaded,
    }));
  }

  componentWillLoad() {
    // Without an assignment this is `new Set(undefined)`, an empty set.
    this.ticked = new Set(this.assignment?.workouts);
    void appStore.getStore()?.dispatch(subscribeToCustomEditWorkouts(true));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  private addWorkouts = () => {
    // Ids come in the order of the list, not of ticking. Ticked ids that are not in the list, such
    // as slugs of library workouts, are left out, so the receiver must not take the result for the
    // assignment's whole list.
    this.selectWorkoutSlugs?.(this.sortedIds.filter((id) => this.ticked.has(id)));
    void leavePage(this.el);
  };

  private renderWorkouts() {
    // Loading is asked first: until then an empty list does not mean that there are no workouts.
    if (!this.isLoaded) return <kv-loading-items showLabel />;
    if (!this.sortedIds.length) return <kv-zero-state labelText={translate('NO_CUSTOM_WORKOUTS_TO_ASSIGN')} />;
    // Ids and records are separate in the store. A row whose record is absent still renders,
    // without a name and with a count of 0.
    return this.sortedIds.map((id) => (
      <ion-item key={id}>
        <ion-checkbox
          checked={this.ticked.has(id)}
          onIonChange={({ detail }) => (this.ticked = withTicks(this.ticked, [id], detail.checked))}
        >
          {this.workoutsById[id]?.name}
          <div class="kv-quiet">
            {translate('SMART_EXERCISE_COUNT', this.workoutsById[id]?.exercisesWithOptions?.length ?? 0)}
          </div>
        </ion-checkbox>
      </ion-item>
    ));
  }

  render() {
    return (
      <Host>
        {renderEditorHeader(translate('SELECT_CUSTOM_WORKOUT'), () => leavePage(this.el), this.addWorkouts)}
        <ion-content>{this.renderWorkouts()}</ion-content>
      </Host>
    );
  }
}
