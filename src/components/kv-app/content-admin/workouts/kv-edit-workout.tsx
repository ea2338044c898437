/*
 * Lets staff edit one workout: its plain fields, its timing and its several lists of exercises. A
 * `ContentEditor` holds the document, and two paths lead into it. Plain fields go through
 * `change`, which sets them and saves. Rows of exercises go through `setEntries`, which rebuilds
 * the fields of the selected list and leaves saving to its caller. Each change of the document
 * comes back through `onChanged`, which looks for images that aren't known yet. Work that waits
 * for a modal remembers the document it started from and hands it on with the result.
 */
import { Component, Element, h, Prop, State } from '@stencil/core';
import { kvApi } from '../../../../global/content/content-client';
import { getWorkoutDocBySlug } from '../../../../global/content-administration/docs-by-type';
import { playFirestoreWorkout } from '../../../../global/content-administration/play-stored-workout';
import { isFormerWorkoutSlug, sanitizeSlug } from '../../../../global/content-administration/slugs';
import {
  categoryFields,
  EXERCISE_LISTS,
  type ExerciseListField,
  entriesOf,
  listFields,
  MAIN_LIST,
  type WorkoutDoc,
} from '../../../../global/content-administration/workout-doc';
import { hasOwnTimings, withExerciseTiming } from '../../../../global/custom-workouts/custom-workout';
import { entryName } from '../../../../global/custom-workouts/entry-name';
import { timingStyleLabel } from '../../../../global/translations/labels';
import { translate } from '../../../../global/translations/translate';
import { presentModal } from '../../../../global/ui/modals';
import { exerciseImagesBySlug } from '../../../../global/workouts/images';
import type { ExerciseWithOptions } from '../../../../packages/kv-api';
import { renderRepButton } from '../../../shared/catalogue/rep-button/rep-button';
import {
  ReorderList,
  renderRemoveButton,
  renderReorderHandle,
  withItemMoved,
} from '../../../shared/lists/reorder-list/reorder-list';
import { editExerciseList } from '../exercises/edit-exercise-list';
import { renderBaseObjectInput, renderDeleteUnpublishedSection } from '../kit/base-form';
import { ContentEditor } from '../kit/content-editor';
import { renderEditor } from '../kit/editor-page';
import { renderImageSection, renderTranslationsSection } from '../kit/editor-parts';
import { FormSection, LinkRow, SelectField, TextRow, TickRow } from '../kit/fields';
import { renderOtherPropertiesInput } from './other-properties';
import { renderTimingRecommendations } from './timing-recommendations';

/**
 * The values that are stored. The select shows a translated label for each, or the value itself
 * where there is none.
 */
const TIMING_STYLES = ['circuit', 'standard', 'yoga'];

/**
 * Taken from the table, so a list added there appears in the select and in the search for images
 * too. `Object.keys` returns plain strings, hence the cast.
 */
const LISTS = Object.keys(EXERCISE_LISTS) as ExerciseListField[];

/** Members' players pass over an exercise that was deleted. While the library isn't loaded, nothing is known. */
const isDeployed = (slug: string) => kvApi.exercises?.data.some((exercise) => exercise.slug === slug) ?? true;

/** Staff's editor of one workout. A field is written at once; what is done to the rows waits for the next save. */
@Component({ tag: 'kv-edit-workout', styleUrls: ['../kit/editor.css', 'kv-edit-workout.css'] })
export class KvEditWorkout {
  @Element() el!: HTMLElement;

  /** A row of the list, or a new record. */
  @Prop() workout?: WorkoutDoc;

  /** From the address. */
  @Prop() slug?: string;

  /**
   * Decides which list the rows, the count and the edits refer to. Switching it changes nothing in
   * the document.
   */
  @State() selectedExerciseList: ExerciseListField = MAIN_LIST;

  /** As the main list has it, until somebody switches. */
  @State() advancedTiming?: boolean;

  /**
   * Images by slug. It is replaced as a whole, because Stencil renders again for a new object but
   * not for a key set inside the old one.
   */
  @State() exerciseImages: Record<string, string | undefined> = {};

  private editor: ContentEditor<WorkoutDoc> = new ContentEditor<WorkoutDoc>(this, 'workouts', {
    find: getWorkoutDocBySlug,
    // The default stands before the spread, so a stored style wins: a workout without one shows
    // 'standard', one with 'circuit' keeps 'circuit'.
    shown: (workout) => ({ timingStyle: 'standard', ...workout }),
    onChanged: (workout) => {
      // `??=` assigns only while the value is undefined. With `||=`, a switch that staff had
      // turned off would jump back on at the next change of a workout with timings of its own.
      this.advancedTiming ??= hasOwnTimings(entriesOf(workout, MAIN_LIST));
      void this.getExerciseImages(workout);
    },
  });

  componentWillLoad() {
    this.editor.open({ record: this.workout, slug: this.slug });
  }

  disconnectedCallback() {
    this.editor.end();
  }

  /**
   * Read from the editor at each use, so an edit starts from the present document and the selected
   * list.
   */
  private get entries() {
    return entriesOf(this.editor.doc ?? {}, this.selectedExerciseList);
  }

  /**
   * The edits to rows meet here. The fields of a list belong together and are therefore set in one
   * step. Nothing is saved here. `madeFrom` is for entries that were read before a modal opened,
   * when the document may have changed since.
   */
  private setEntries(entries: ExerciseWithOptions[], madeFrom?: WorkoutDoc) {
    this.editor.setTogether(listFields(this.selectedExerciseList, entries, kvApi.exercises?.data), madeFrom);
  }

  private async getExerciseImages(workout: WorkoutDoc) {
    // Covers all lists and not just the selected one, so switching lists needs no further loading.
    const slugs = LISTS.flatMap((list) => entriesOf(workout, list)).map(({ slug }) => slug);
    // This runs after each change of the document, so it stops when all slugs have a key, even one
    // whose image is undefined. A workout without exercises stops here as well, since `every` is
    // true for an empty array.
    if (slugs.every((slug) => slug in this.exerciseImages)) return;
    this.exerciseImages = { ...this.exerciseImages, ...(await exerciseImagesBySlug(slugs)) };
  }

  private async changeSlug(slug: string) {
    const { editor } = this;
    // A slug that isn't free may still be one that a workout had formerly. Only then is that
    // looked up, and if so the slug is committed without asking `acceptsSlug`.
    const isTakenBack = !editor.isSlugFree(slug) && (await isFormerWorkoutSlug(slug));
    if (isTakenBack || editor.acceptsSlug(slug)) editor.commit({ slug });
  }

  private change = (fields: WorkoutDoc) => {
    const { editor } = this;
    // Compared with undefined, so that an emptied slug field takes this path too. The rest of the
    // method is for the other fields.
    if (fields.slug !== undefined) return void this.changeSlug(sanitizeSlug(fields.slug));
    // Only a document without a slug gets one from its name. Once it has one, a new name leaves
    // the address as it is.
    const slugFromName = editor.doc?.slug ? '' : sanitizeSlug(fields.name ?? '');
    if (slugFromName && editor.isSlugFree(slugFromName)) editor.set({ slug: slugFromName });
    // A category settles further fields, which `categoryFields` supplies, so they are set as one
    // group.
    if (fields.category) editor.setTogether(categoryFields(fields.category));
    else editor.set(fields);
    void editor.save();
  };

  /**
   * Rewrites each entry of the selected list; the other lists keep their timings. It doesn't save,
   * so the new timings wait like other edits to rows.
   */
  private switchAdvancedTiming = (isOn: boolean) => {
    this.advancedTiming = isOn;
    // The stored null is what clears a length.
    this.setEntries(this.entries.map((entry) => withExerciseTiming(entry, isOn) as ExerciseWithOptions));
  };

  private openExerciseListEditModal = async () => {
    const { label } = EXERCISE_LISTS[this.selectedExerciseList];
    // Remembered before the modal opens, because the entries that come back were made from this
    // document and not from a later one.
    const opened = this.editor.doc;
    const entries = await editExerciseList(this.entries, label, this.advancedTiming);
    // Only a missing result ends here. An empty array is truthy, so a list that was emptied in the
    // modal is taken over and saved.
    if (!entries) return;
    this.setEntries(entries, opened);
    await this.editor.save();
  };

  private async showAdvancedTimingOptions(entry: ExerciseWithOptions, index: number) {
    const props = { exerciseWithOptions: entry, exerciseName: entryName(entry.slug) };
    // Copied before the modal opens, because `index` is a position in this very array. With index
    // 1, `[a, b, c]` becomes `[a, timed, c]`; `with` returns a new array and leaves the old one
    // untouched.
    const { entries } = this;
    const opened = this.editor.doc;
    const timed = await presentModal<ExerciseWithOptions>('kv-select-exercise-options', props);
    if (timed) this.setEntries(entries.with(index, timed), opened);
  }

  private play = async () => {
    // Read before the editor closes, so that playing doesn't depend on what the editor still holds
    // afterwards.
    const { id } = this.editor;
    await this.editor.close();
    if (id) await playFirestoreWorkout(id);
  };

  /**
   * A row is removed by its position and not by its slug, since an exercise may occur twice:
   * removing position 2 from `[a, b, a]` leaves `[a, b]`. An exercise that isn't in the library
   * shows its slug beside the error, so that staff can tell which one to replace.
   */
  private renderEntry = (entry: ExerciseWithOptions, index: number) => {
    const name = entryName(entry.slug);
    return (
      <ion-item class="entry">
        {renderRemoveButton(name, () => this.setEntries(this.entries.filter((_, position) => position !== index)))}
        <img slot="start" src={this.exerciseImages[entry.slug]} alt="" loading="lazy" />
        <ion-label>
          {isDeployed(entry.slug) ? name : [<span class="kv-form-error">Error</span>, ` ${entry.slug}`]}
        </ion-label>
        {this.advancedTiming && renderRepButton(entry, () => this.showAdvancedTimingOptions(entry, index))}
        {renderReorderHandle(name)}
      </ion-item>
    );
  };

  private renderExerciseLists() {
    const { entries } = this;
    const { label } = EXERCISE_LISTS[this.selectedExerciseList];
    return (
      <FormSection title="Warmups, Cooldown, Exercise">
        <SelectField
          label="Choose Exercise List"
          options={LISTS.map((list) => [list, EXERCISE_LISTS[list].label])}
          value={this.selectedExerciseList}
          onChange={(list) => (this.selectedExerciseList = list)}
        />
        <LinkRow label={`Edit ${label}`} icon="add-circle" onClick={this.openExerciseListEditModal} />
        <div class="list-heading">
          <span>{label}</span>
          <span>Count: {entries.length}</span>
        </div>
        <ReorderList onMove={(from, to) => this.setEntries(withItemMoved(this.entries, from, to))}>
          {entries.map(this.renderEntry)}
        </ReorderList>
      </FormSection>
    );
  }

  render() {
    const { editor, change } = this;
    // Playing goes by the id, so the button stays disabled while the document has none.
    const buttons = (
      <ion-button disabled={!editor.id} onClick={this.play}>
        Play
      </ion-button>
    );
    const hint =
      'Fields are stored at once. What is done to the rows of exercises goes with the next field, or with "Save".';
    return renderEditor(editor, { title: 'Workout Details', hint, buttons }, (doc) => [
      renderTranslationsSection(editor),
      renderBaseObjectInput(doc, change),
      <FormSection>
        <TextRow label="Plan Slug (do not use)" value={String(doc.plan ?? '')} disabled />
      </FormSection>,
      renderImageSection('Workout Specific Details', 'images/workouts', doc.slug),
      renderOtherPropertiesInput(doc, change),
      renderTimingRecommendations(doc, change),
      <FormSection title="Exercise Timing">
        <SelectField
          label={translate('TIMING_SETTINGS')}
          options={TIMING_STYLES.map((style) => [style, timingStyleLabel(style) ?? style])}
          value={doc.timingStyle}
          disabled={doc.category === 'yoga'}
          onChange={(timingStyle) => change({ timingStyle })}
        />
        <TickRow isSwitch label="Advanced Timing" value={this.advancedTiming} onChange={this.switchAdvancedTiming} />
      </FormSection>,
      this.renderExerciseLists(),
      renderDeleteUnpublishedSection(editor),
    ]);
  }
}
