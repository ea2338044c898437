/*
 * Edits the name, category, timing and order of a custom workout and saves it. The draft lives in
 * the store: the fields dispatch their changes, and the store's mapping brings the result back
 * into the draft state, which renders the page again. Saving runs in a fixed order: sign in,
 * settle exercises that were changed elsewhere, write, then close. While it runs, isSaving blocks
 * further taps and cuts the page's draft off from the store.
 */
import { Component, Element, h, Prop, State } from '@stencil/core';
import { type SavedWorkout, saveCustomWorkout } from '../../../actions/custom-workouts';
import {
  removeEditWorkoutExercise,
  setEditWorkout,
  setEditWorkoutAdvancedTiming,
  setEditWorkoutAdvancedTimingAtIndex,
  setEditWorkoutCategory,
} from '../../../actions/edit-workout';
import { signInFirst } from '../../../actions/sign-in-first';
import { getLibraryFacets, getWorkoutLibraryItems } from '../../../global/catalogue/selectors';
import { isOvertaken } from '../../../global/cloud/changes';
import { type CustomWorkoutDraft, hasOwnTimings } from '../../../global/custom-workouts/custom-workout';
import { workoutChanges } from '../../../global/custom-workouts/custom-workout-documents';
import { entryName } from '../../../global/custom-workouts/entry-name';
import { goTo } from '../../../global/routing/go-to';
import { currentAddress } from '../../../global/routing/history-entries';
import { showErrorToast } from '../../../global/toast/toast';
import { translate } from '../../../global/translations/translate';
import { confirmAction } from '../../../global/ui/alert';
import { keepTyping } from '../../../global/ui/ask-before-discarding';
import { whileLoading } from '../../../global/ui/loading';
import { closeModal, presentModal } from '../../../global/ui/modals';
import { exerciseImagesBySlug } from '../../../global/workouts/images';
import type { ExerciseWithOptions } from '../../../packages/kv-api';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { renderRepButton } from '../../shared/catalogue/rep-button/rep-button';
import {
  ReorderList,
  renderRemoveButton,
  renderReorderHandle,
  withItemMoved,
} from '../../shared/lists/reorder-list/reorder-list';
import { renderBackToolbar } from '../../shared/page-frames/back-header/back-header';
import { renderAllowances, renderCategory, renderTexts, renderTimingStyle } from './workout-fields';

/** The editor's second step: what the workout is called, how it is timed, and in which order it plays. */
@Component({
  tag: 'kv-edit-workout-details-page',
  styleUrls: ['../../shared/inputs/setting-switch/setting-switch.css', 'kv-edit-workout-details-page.css'],
})
export class KvEditWorkoutDetailsPage {
  @Element() el!: HTMLElement;

  /** The member's workout that is changed. Without it a new one is saved. */
  @Prop() editExistingWorkoutId?: string;

  /** The workout as it was when the member began to change it. */
  @Prop({ mutable: true }) opened?: CustomWorkoutDraft;

  /**
   * Follows the store's editWorkout, except during a save, when it keeps its value and
   * settleOvertaken sets it directly.
   */
  @State() draft!: CustomWorkoutDraft;
  /**
   * Decides whether the entries show their own timing button. It is derived from the draft once,
   * on connecting, and follows the toggle from then on.
   */
  @State() advancedTiming = false;
  @State() timingStyles = ['circuit', 'standard', 'yoga'];
  /**
   * Empty until findImages is done, so the first render may show entries without a picture.
   */
  @State() imagesBySlug: Record<string, string | undefined> = {};
  @State() showAllowances = false;

  /**
   * These six are filled by mapDispatchToProps on connecting. Calling one dispatches the action of
   * the same name, so none can be used before that.
   */
  removeEditWorkoutExercise!: Dispatched<typeof removeEditWorkoutExercise>;
  saveCustomWorkout!: Dispatched<typeof saveCustomWorkout>;
  setEditWorkout!: Dispatched<typeof setEditWorkout>;
  setEditWorkoutAdvancedTiming!: Dispatched<typeof setEditWorkoutAdvancedTiming>;
  setEditWorkoutAdvancedTimingAtIndex!: Dispatched<typeof setEditWorkoutAdvancedTimingAtIndex>;
  setEditWorkoutCategory!: Dispatched<typeof setEditWorkoutCategory>;
  /**
   * Not a state, since the rendering doesn't read it. It must be true before the first await of a
   * save and stay true after a successful one, until the page is gone.
   */
  private isSaving = false;
  private releaseStore?: () => void;

  connectedCallback() {
    appStore.mapDispatchToProps(this, {
      removeEditWorkoutExercise,
      saveCustomWorkout,
      setEditWorkout,
      setEditWorkoutAdvancedTiming,
      setEditWorkoutAdvancedTimingAtIndex,
      setEditWorkoutCategory,
    });
    // Saving empties the store's draft while the form can still be seen.
    this.releaseStore = appStore.mapStateToProps(this, ({ editWorkout }) => ({
      draft: this.isSaving ? this.draft : editWorkout,
    }));
    // Has to follow the mapping above, which supplies the draft that is read here.
    this.advancedTiming = hasOwnTimings(this.draft.exercisesWithOptions);
  }

  async componentWillLoad() {
    // The store's draft hears of every key, and the first step asks for it.
    keepTyping(this.el);
    // Stencil waits for this method before the first render, so the timing select starts with the
    // library's styles and not with the initial three.
    this.timingStyles = getLibraryFacets(await getWorkoutLibraryItems()).timingStyles;
    // Not awaited, so the pictures don't hold up the form.
    void this.findImages();
  }

  disconnectedCallback() {
    // Ends the store's updates for an element that has left the page.
    this.releaseStore?.();
  }

  private async findImages() {
    // The result is keyed by slug, so moving or removing entries needs no new lookup.
    this.imagesBySlug = await exerciseImagesBySlug(this.draft.workout);
  }

  private save = async () => {
    // A second tap finds the flag set, because nothing is awaited between this check and the next
    // line.
    if (this.isSaving) return;
    this.isSaving = true;
    // A visitor can reach the editor from any workout's page. The draft is kept while they sign in.
    const detour = { workout: this.draft };
    // The sign-in gets the present address and the draft along. If it yields nothing, the steps
    // below are skipped and the button works again.
    const isSignedIn = await signInFirst(translate('SIGN_IN_TO_SAVE_WORKOUT'), currentAddress(), detour);
    // Must come before write, which sends the draft and the opened workout as this step leaves
    // them.
    if (isSignedIn) await this.settleOvertaken();
    const saved = isSignedIn ? await this.write() : undefined;
    // After a success the flag stays set, so the emptied store can't clear the form while it
    // closes. After a failure or a declined sign-in it is lifted, and the member can try again.
    if (saved) await this.finish(saved);
    else this.isSaving = false;
  };

  /** The order is the member's, so the exercises are stored whole. Those that were changed elsewhere go or stay knowingly. */
  private async settleOvertaken() {
    const { opened, draft } = this;
    const stored = appStore.getState()?.customWorkouts.customEditWorkoutsById[this.editExistingWorkoutId ?? ''];
    // Asks only if the opened state is known, a stored workout exists and at least one of the
    // member's changes has been overtaken by it. A new workout, or one that nobody else touched,
    // goes on without a question.
    if (!opened || !stored || !workoutChanges(opened, draft).some((change) => isOvertaken(change, stored))) return;
    const isReplacing = await confirmAction({
      header: translate('EXERCISES_CHANGED_MEANWHILE'),
      message: translate('EXERCISES_CHANGED_MEANWHILE_DESC'),
      confirm: translate('REPLACE'),
      cancel: translate('KEEP_THEM'),
      isDestructive: true,
      // Escape would mean "keep them", and the own exercises would be gone.
      backdropDismiss: false,
    });
    const { exercisesWithOptions, workout } = stored;
    // The stored exercises become the base that the draft is compared with. If the member replaces
    // them, the draft's exercises count as a change made in knowledge of the stored ones. If they
    // are kept, the draft takes them over below and no longer differs there. Either way, other
    // edits such as a new name remain.
    this.opened = { ...opened, exercisesWithOptions, workout };
    if (isReplacing) return;
    // Both steps are needed. The store must hold the kept exercises in case the write fails and
    // editing goes on, but its update doesn't reach this page while isSaving is set, so the draft
    // that write sends is set by hand.
    this.setEditWorkout({ exercisesWithOptions });
    this.draft = { ...draft, exercisesWithOptions, workout };
  }

  /** Not before the workout is saved: a save that fails leaves the member where they were. */
  private async finish({ isNew }: SavedWorkout) {
    // The editor closes first, and then a new workout leads to the list of custom workouts. A
    // changed one returns the member to whatever lies beneath.
    await closeModal(this.el);
    if (isNew) await goTo('/custom', 'root');
  }

  /**
   * Both kinds of failure, a 'failed' outcome and a thrown error, end as undefined, so save has a
   * single case to tell apart. An error is also logged and shown here.
   */
  private async write(): Promise<SavedWorkout | undefined> {
    try {
      const saved = await whileLoading(() =>
        this.saveCustomWorkout(this.draft, this.editExistingWorkoutId, this.opened),
      );
      return saved.outcome === 'failed' ? undefined : saved;
    } catch (error) {
      console.error('custom workout not saved', error);
      void showErrorToast();
      return undefined;
    }
  }

  private async chooseTiming(entry: ExerciseWithOptions, index: number) {
    const props = { exerciseWithOptions: entry, exerciseName: entryName(entry.slug) };
    const changed = await presentModal<ExerciseWithOptions>('kv-select-exercise-options', props);
    // Closing the modal without a result leaves the entry's timing as it was.
    if (changed) this.setEditWorkoutAdvancedTimingAtIndex(changed, index);
  }

  /**
   * The new order goes to the store as a whole list and returns through the mapping, so the page
   * doesn't reorder its own draft.
   */
  private move = (from: number, to: number) =>
    this.setEditWorkout({ exercisesWithOptions: withItemMoved(this.draft.exercisesWithOptions, from, to) });

  private renderSettings() {
    const { draft, showAllowances } = this;
    return (
      <ion-list lines="full">
        {renderTexts(draft, this.setEditWorkout)}
        {renderCategory(draft, this.setEditWorkoutCategory)}
        {renderTimingStyle(draft, this.timingStyles, this.setEditWorkout)}
        <ion-item>
          <ion-toggle
            checked={this.advancedTiming}
            onIonChange={({ detail }) => {
              // The state shows or hides the timing buttons, while the action brings the draft in
              // line. With one of them missing, the page and the saved workout would disagree.
              this.advancedTiming = detail.checked;
              this.setEditWorkoutAdvancedTiming(detail.checked);
            }}
          >
            <ion-label class="ion-text-wrap">{translate('ADVANCED_TIMING_TOGGLE')}</ion-label>
          </ion-toggle>
        </ion-item>
        {/* biome-ignore lint/a11y/useSemanticElements: the list is the kit's element, which may not hold a list element's items */}
        <div role="listitem">
          <button
            type="button"
            class="other-settings"
            aria-expanded={String(showAllowances)}
            onClick={() => {
              this.showAllowances = !showAllowances;
            }}
          >
            {translate('OTHER_SETTINGS')}
            <ion-icon name={showAllowances ? 'chevron-down' : 'chevron-forward'} aria-hidden="true" />
          </button>
        </div>
        {showAllowances && renderAllowances(draft, this.setEditWorkout)}
      </ion-list>
    );
  }

  /**
   * Removing and timing go by the index, not the slug, so two entries of the same exercise stay
   * apart. The index belongs to the current render and is renewed after each move or removal.
   */
  private renderEntry = (entry: ExerciseWithOptions, index: number) => {
    const name = entryName(entry.slug);
    return (
      <ion-item class="entry">
        {renderRemoveButton(name, () => this.removeEditWorkoutExercise(index))}
        <img slot="start" src={this.imagesBySlug[entry.slug]} alt="" loading="lazy" />
        <div class="name">
          <ion-label>{name}</ion-label>
          {this.advancedTiming && renderRepButton(entry, () => this.chooseTiming(entry, index))}
        </div>
        {renderReorderHandle(name)}
      </ion-item>
    );
  };

  render() {
    const entries = this.draft.exercisesWithOptions;
    const saveButton = (
      <ion-button color="primary" strong onClick={this.save}>
        {translate('SAVE')}
      </ion-button>
    );
    return [
      <ion-header>
        {renderBackToolbar(<div class="kv-long-title">{translate('WORKOUT_DETAILS')}</div>, undefined, saveButton)}
      </ion-header>,
      <ion-content>
        <main>
          {this.renderSettings()}
          <ion-list lines="full">
            <ion-list-header role="listitem">
              <h2>{translate('EXERCISE', 2)}</h2>
            </ion-list-header>
            <ReorderList onMove={this.move}>{entries.map(this.renderEntry)}</ReorderList>
            {!entries.length && <p class="no-entries">{translate('SMART_EXERCISE_COUNT', 0)}</p>}
          </ion-list>
        </main>
      </ion-content>,
    ];
  }
}
