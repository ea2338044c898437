/*
 * Shows the member's own workouts and lets them be opened, reordered, deleted or newly begun. The
 * rows come from the store, which a dispatched subscription fills, while a second listener of the
 * page notices failures. In edit mode a drag sets a local order at once and writes the new
 * positions in the background; the local order lies over the store's until edit mode is switched
 * or a write fails.
 */
import { Component, h, State, Watch } from '@stencil/core';
import { confirmDeleteWorkout } from '../../../actions/confirm-delete-workout';
import { subscribeToCustomEditWorkouts } from '../../../actions/custom-workouts';
import type { CustomWorkoutDoc } from '../../../global/custom-workouts/custom-workout';
import { listenCustomWorkouts, updateCustomWorkoutDoc } from '../../../global/custom-workouts/custom-workout-documents';
import { openCustomWorkoutEditor } from '../../../global/custom-workouts/open-editor';
import { PageReads } from '../../../global/pages/page-reads';
import { translate } from '../../../global/translations/translate';
import { CUSTOM_WORKOUT_IMAGE } from '../../../global/workouts/images';
import { workoutRoute } from '../../../global/workouts/slugs';
import { appStore, type Dispatched } from '../../../stores/app-store';
import {
  ReorderList,
  renderRemoveButton,
  renderReorderHandle,
  withItemMoved,
} from '../../shared/lists/reorder-list/reorder-list';

/** The workouts that the member made: to open, to put in order, to delete, and to begin another. */
@Component({ tag: 'kv-custom-page', styleUrl: 'kv-custom-page.css' })
export class KvCustomPage {
  @State() isAuthenticated = false;
  /**
   * This field and the next two are filled by spreading the store's customWorkouts slice, so their
   * names must match the keys there.
   */
  @State() customEditWorkoutsById: Record<string, CustomWorkoutDoc> = {};
  @State() customWorkoutsLoaded = false;
  @State() sortedCustomWorkoutIds: string[] = [];
  @State() isReordering = false;

  /** The order that the member chose. The store's gets there write by write, and the rows would jump about. */
  @State() arrangedIds: string[] = [];

  /**
   * Both actions are put on the instance by mapDispatchToProps, which has to run before either is
   * called.
   */
  confirmDeleteWorkout!: Dispatched<typeof confirmDeleteWorkout>;
  subscribeToCustomEditWorkouts!: Dispatched<typeof subscribeToCustomEditWorkouts>;
  private releaseStore?: () => void;
  private reads = new PageReads(this);

  /**
   * Actions are mapped first, because the callback for the member calls one of them through
   * listen.
   */
  connectedCallback() {
    appStore.mapDispatchToProps(this, { confirmDeleteWorkout, subscribeToCustomEditWorkouts });
    this.releaseStore = appStore.mapStateToProps(this, ({ auth, customWorkouts }) => ({
      isAuthenticated: auth.isAuthenticated,
      ...customWorkouts,
    }));
    // The store's listener tells no page of a failure, so the page listens too, and revives that one when it is answered.
    this.reads.forMember(() => {
      this.listen();
      this.reads.live('own workouts', listenCustomWorkouts, () => this.listen());
    });
  }

  /**
   * Ends both the store subscription and the page's own reads; connectedCallback sets them up
   * again if the page is attached once more.
   */
  disconnectedCallback() {
    this.releaseStore?.();
    this.reads.end();
  }

  private listen() {
    void this.subscribeToCustomEditWorkouts(true);
  }

  /**
   * Edit mode has to end with the last workout. The button that leaves it is hidden for an empty
   * list, and the button for a new workout is hidden during edit mode, so the member would be
   * stuck with neither.
   */
  @Watch('sortedCustomWorkoutIds')
  listChanged(ids: string[]) {
    if (!ids.length) this.setReordering(false);
  }

  /**
   * Forgets the local order on entering and on leaving, so each switch starts from what the store
   * holds.
   */
  private setReordering(isReordering: boolean) {
    this.isReordering = isReordering;
    this.arrangedIds = [];
  }

  /**
   * Sorts a copy, as sort would change the store's array in place. Without a local order each
   * index is -1, the differences are 0 and the stable sort keeps the store's order. An id missing
   * from the local order goes first: with a, b, c in the store and c, a arranged, the result is b,
   * c, a. Deleted ids drop out, because the list starts from the store's.
   */
  private shownIds(): string[] {
    return [...this.sortedCustomWorkoutIds].sort((a, b) => this.arrangedIds.indexOf(a) - this.arrangedIds.indexOf(b));
  }

  /**
   * Shows the new order before any write is done, then numbers the whole list from 1: the order b,
   * c, a writes 1 to b, 2 to c and 3 to a. One failed write is enough to drop the local order and
   * show the store's again; writes that went through are not taken back.
   */
  private move = (from: number, to: number) => {
    this.arrangedIds = withItemMoved(this.shownIds(), from, to);
    const writes = this.arrangedIds.map((id, position) => updateCustomWorkoutDoc({ order: position + 1 }, id));
    Promise.all(writes).catch((error) => {
      console.error('custom workouts not reordered', error);
      this.arrangedIds = [];
    });
  };

  /**
   * An arrow function, since it is passed to map by itself and still needs this. Each id must have
   * its record in customEditWorkoutsById, or the destructuring throws. In edit mode the link is
   * removed, so that a tap on the row doesn't leave the page.
   */
  private renderRow = (id: string) => {
    const { isReordering } = this;
    const { name, workout } = this.customEditWorkoutsById[id];
    const title = name || translate('UNNAMED_WORKOUT');
    return (
      <ion-item key={id} href={isReordering ? undefined : workoutRoute('custom', id)} detail={!isReordering}>
        {isReordering && renderRemoveButton(title, () => this.confirmDeleteWorkout(id))}
        <ion-label>
          <h2 class="name">{title}</h2>
          <p>{translate('SMART_EXERCISE_COUNT', workout?.length ?? 0)}</p>
        </ion-label>
        {isReordering && renderReorderHandle(title)}
      </ion-item>
    );
  };

  /**
   * A failure is shown just while nothing has loaded. Once the list is there it stays on screen,
   * even if a later read fails.
   */
  private renderList() {
    if (!this.customWorkoutsLoaded) {
      return this.reads.hasFailed() ? <kv-load-failed onRetry={this.reads.retry} /> : <kv-loading-items showLabel />;
    }
    if (!this.sortedCustomWorkoutIds.length) {
      return (
        <kv-zero-state labelText={translate('NO_CUSTOM_WORKOUTS')}>
          <kv-logo slot="icon" color="var(--color-kv-grey-3)" />
        </kv-zero-state>
      );
    }
    return (
      <ion-list lines="full">
        <ReorderList disabled={!this.isReordering} onMove={this.move}>
          {this.shownIds().map(this.renderRow)}
        </ReorderList>
      </ion-list>
    );
  }

  render() {
    const { isReordering } = this;
    return (
      <ion-content>
        <header>
          <kv-page-header headerTitle={translate('MY_CUSTOM')} background={CUSTOM_WORKOUT_IMAGE} showMenu>
            <div slot="buttons-end">
              {this.sortedCustomWorkoutIds.length > 0 && (
                <ion-button onClick={() => this.setReordering(!isReordering)}>
                  {isReordering ? translate('DONE') : translate('EDIT')}
                </ion-button>
              )}
            </div>
          </kv-page-header>
          <ion-fab-button
            hidden={isReordering}
            aria-label={translate('CREATE_CUSTOM_WORKOUT')}
            onClick={() => openCustomWorkoutEditor()}
          >
            <ion-icon name="add" aria-hidden="true" />
          </ion-fab-button>
        </header>
        <main>{this.renderList()}</main>
      </ion-content>
    );
  }
}
