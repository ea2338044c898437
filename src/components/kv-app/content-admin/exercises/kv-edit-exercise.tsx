/*
 * Lays out the form for one exercise around a ContentEditor, which holds the document and does the
 * writing. The sections receive the current document and report changed fields, which reach the
 * editor by two paths: most go through a slug check and are committed, while the text lists are
 * set and then saved under a loading sign. The two times for changing sides are also kept in the
 * component, so that one can be shown while the other is still missing.
 */
import { Component, Element, h, Prop, State } from '@stencil/core';
import { getExerciseDocBySlug } from '../../../../global/content-administration/docs-by-type';
import {
  type ExerciseDoc,
  type HoldTimes,
  toVideoTiming,
} from '../../../../global/content-administration/exercise-doc';
import { showErrorToast } from '../../../../global/toast/toast';
import { whileLoading } from '../../../../global/ui/loading';
import { deepEqual } from '../../../../global/utils/records';
import { exerciseVideoUrl } from '../../../../global/workouts/images';
import { renderBaseObjectInput, renderDeleteUnpublishedSection } from '../kit/base-form';
import { ContentEditor } from '../kit/content-editor';
import { renderEditor } from '../kit/editor-page';
import { renderImageSection, renderTranslationsSection, SLUG_IN_USE } from '../kit/editor-parts';
import { FormSection, NumberRow, RowGroup, TickRow } from '../kit/fields';
import {
  renderBodyAreas,
  renderDetails,
  renderEnglishAudio,
  renderTextList,
  renderVariations,
} from './exercise-sections';

/** Staff's editor of one exercise, with its video, stills and voice files. Every edit is written at once. */
@Component({ tag: 'kv-edit-exercise', styleUrls: ['../kit/editor.css', 'kv-edit-exercise.css'] })
export class KvEditExercise {
  @Element() el!: HTMLElement;

  /** A row of the list, or a new record. */
  @Prop() exercise?: ExerciseDoc;

  /** From the address. */
  @Prop() slug?: string;

  /**
   * Pause time first, play-again time second, both in milliseconds. A pair may be half filled,
   * such as [1500, undefined], which is why it lives beside the document and not just in it.
   */
  @State() holdTimes: HoldTimes = [];

  private editor = new ContentEditor<ExerciseDoc>(this, 'exercises', {
    find: getExerciseDocBySlug,
    // A document without timing counts as having an empty list.
    onChanged: ({ videoTiming = [] }) => {
      // Takes over the document's times just when they differ from what the local pair would be
      // stored as. When they agree, the local pair stays, including a half that the document
      // doesn't hold. Without this comparison, a change elsewhere in the form could wipe a time
      // just typed.
      if (!deepEqual(videoTiming, toVideoTiming(this.holdTimes))) this.holdTimes = videoTiming;
    },
  });

  componentWillLoad() {
    this.editor.open({ record: this.exercise, slug: this.slug });
  }

  disconnectedCallback() {
    this.editor.end();
  }

  /**
   * A slug that the editor doesn't accept drops the whole change and shows a toast, before
   * anything is committed. Changes without a slug, or with an emptied one, skip the check.
   */
  private change = (fields: ExerciseDoc, madeFrom?: ExerciseDoc) => {
    if (fields.slug && !this.editor.acceptsSlug(fields.slug, () => showErrorToast(SLUG_IN_USE))) return;
    this.editor.commit(fields, madeFrom);
  };

  /**
   * Used for aliases and links, which carry no slug and so need no check. The fields must be set
   * before the save starts, or it would miss them. The save is handed over as a bare function, so
   * it has to work without its receiver.
   */
  private changeTexts = (fields: ExerciseDoc, madeFrom: ExerciseDoc) => {
    this.editor.set(fields, madeFrom);
    void whileLoading(this.editor.save);
  };

  private updateVideoTiming(times: HoldTimes) {
    // Must come before the change: onChanged compares the document with this pair, and with the
    // old pair still here it could take the edit for a foreign one.
    this.holdTimes = times;
    this.change({ videoTiming: toVideoTiming(times) });
  }

  /**
   * Unticking the box hides the two times but reports just switchOption, so the stored timing
   * stays and shows again when the box is ticked.
   */
  private renderChangeSides({ switchOption }: ExerciseDoc) {
    // Each field replaces its own half and reads the other from holdTimes at the time of the edit:
    // 1500 typed first and 4000 second give [1500, 4000].
    const [pauseAt, playAgainAt] = this.holdTimes;
    return (
      <FormSection title="Change Sides">
        <TickRow
          label="User should change sides halfway?"
          value={switchOption}
          onChange={(isOn) => this.change({ switchOption: isOn })}
        />
        {switchOption && (
          <div class="hold-times">
            <p>
              <strong>Pause video for hold position (enter time in ms)</strong>{' '}
              <span class="kv-quiet">The times are stored once both are given.</span>
            </p>
            <RowGroup>
              <NumberRow
                isWhole
                label="Pause At"
                value={pauseAt}
                onChange={(time) => this.updateVideoTiming([time, this.holdTimes[1]])}
              >
                <ion-icon slot="start" name="pause" aria-hidden="true" />
              </NumberRow>
              <NumberRow
                isWhole
                label="Play Again At"
                value={playAgainAt}
                onChange={(time) => this.updateVideoTiming([this.holdTimes[0], time])}
              >
                <ion-icon slot="start" name="play" aria-hidden="true" />
              </NumberRow>
            </RowGroup>
          </div>
        )}
      </FormSection>
    );
  }

  render() {
    const { editor, change } = this;
    // The function runs with the editor's current document, so the sections draw from one and the
    // same record. The base form calls change without a source record, whereas the exercise
    // sections pass the document they were drawn from.
    return renderEditor(editor, { title: 'Exercise Details' }, (doc) => [
      renderTranslationsSection(editor),
      // It is always there: a place that came with the slug would draw the fields anew under the cursor.
      <video
        width={320}
        height={180}
        src={doc.slug && exerciseVideoUrl(doc.slug)}
        muted
        controls
        loop
        autoplay
        playsinline
      >
        Your browser does not support the video tag.
      </video>,
      renderBaseObjectInput(doc, change),
      renderDetails(doc, change),
      this.renderChangeSides(doc),
      renderBodyAreas(doc, change),
      renderVariations('progression', doc, change),
      renderVariations('regression', doc, change),
      renderTextList('aliases', doc, this.changeTexts),
      renderTextList('links', doc, this.changeTexts),
      renderEnglishAudio(doc),
      <div class="frames">
        {renderImageSection('First Frame', 'images/exercises/standard/first-frame', doc.slug)}
        {renderImageSection('Middle Frame', 'images/exercises/standard/middle-frame', doc.slug)}
      </div>,
      renderDeleteUnpublishedSection(editor),
    ]);
  }
}
