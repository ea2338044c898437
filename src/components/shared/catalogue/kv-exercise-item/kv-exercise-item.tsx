import { Component, Element, Event, type EventEmitter, h, Prop, State, Watch } from '@stencil/core';
import { assessmentLogsStore } from '../../../../global/assessments/assessment-logs';
import { showExercisePreview } from '../../../../global/exercises/show-exercise-preview';
import { pushPage } from '../../../../global/routing/go-to';
import { difficultyLabel } from '../../../../global/translations/labels';
import { translate } from '../../../../global/translations/translate';
import { onLongPress } from '../../../../global/ui/long-press';
import { exerciseImageUrl } from '../../../../global/workouts/images';
import { LocalPicture, showStandInPicture } from '../../../../global/workouts/local-picture';
import type { HydratedExercise } from '../../../../packages/kv-api';
import { renderRepButton } from '../rep-button/rep-button';
import { renderTimelineConnector } from '../timeline/timeline';

function tagOf({ classification, category }: HydratedExercise): string | undefined {
  if (classification === 'kids') return translate('KAVORA_KIDS');
  return category === 'pt' ? translate('PHYSICAL_THERAPY_SHORT') : undefined;
}

/** One exercise in a list: its picture, name, labels and timing. */
@Component({ tag: 'kv-exercise-item', styleUrl: 'kv-exercise-item.css' })
export class KvExerciseItem {
  @Element() el!: HTMLKvExerciseItemElement;

  /** The exercise, with the timing that a workout gives it. */
  @Prop() exercise?: HydratedExercise;

  /** Where the row leads. */
  @Prop() href?: string;

  /** The name of an icon at the end, which says what a tap does. */
  @Prop() icon?: string;

  /** The row's place in its list; it shapes the circuit's line. */
  @Prop() index = 0;

  /** The row ends its list. */
  @Prop() lastItem = false;

  /** Holds the place of a row that is still to come. */
  @Prop() loading = false;

  /** Joins the row to its neighbours by the line of a circuit. */
  @Prop() showCircuit = false;

  /** Adds the difficulty to the labels. */
  @Prop() showDifficulty = false;

  /** A tap shows the exercise. */
  @Prop() tapItemToPreview = false;

  /** Reports long presses. */
  @Prop() enableLongPress = false;

  /** The row belongs to an assessment and shows the member's best. */
  @Prop() isAssessmentExercise = false;

  /** Seconds of the exercise in its assessment. */
  @Prop() assessmentExerciseLength?: number;

  @State() image?: string;

  /** The row was tapped. */
  @Event() kvTapExercise!: EventEmitter<HydratedExercise>;

  /** The row was held, or Enter was pressed on a row that leads nowhere. */
  @Event() longPress!: EventEmitter<void>;

  private readonly placeholderWidth = `${50 + Math.floor(Math.random() * 26)}%`;
  private readonly picture = new LocalPicture((address) => (this.image = address));
  private stopLongPress?: () => void;

  connectedCallback() {
    this.listenToLongPress();
    this.loadImage();
  }

  disconnectedCallback() {
    this.stopLongPress?.();
  }

  @Watch('enableLongPress')
  listenToLongPress() {
    this.stopLongPress?.();
    this.stopLongPress = this.enableLongPress ? onLongPress(this.el, () => this.longPress.emit()) : undefined;
  }

  @Watch('exercise')
  loadImage() {
    void this.picture.resolve(this.exercise && exerciseImageUrl(this.exercise.slug));
  }

  private tap = () => {
    if (!this.exercise) return;
    if (this.tapItemToPreview) void this.preview(this.exercise.slug);
    this.kvTapExercise.emit(this.exercise);
  };

  private pressKey = (event: KeyboardEvent) => {
    if (event.key !== 'Enter' || !this.enableLongPress || this.href || this.tapItemToPreview) return;
    event.preventDefault();
    this.longPress.emit();
  };

  private preview(exerciseSlug: string) {
    if (this.el.closest('ion-modal ion-nav')) return pushPage(this.el, 'kv-exercise-preview-page', { exerciseSlug });
    return showExercisePreview(exerciseSlug);
  }

  private renderLabels(exercise: HydratedExercise) {
    const labels = [tagOf(exercise), this.showDifficulty && difficultyLabel(exercise.difficulty)].filter(Boolean);
    if (labels.length) return <span class="labels">{labels.join(' - ')}</span>;
    const best = this.isAssessmentExercise && assessmentLogsStore.personalBestBySlug[exercise.slug];
    if (!best) return undefined;
    return (
      <span class="labels">
        {translate('PERSONAL_BEST')} <ion-icon name="star" aria-hidden="true" /> <strong>{best}</strong>
      </span>
    );
  }

  private renderTiming(exercise: HydratedExercise) {
    if (exercise.exerciseLength || exercise.repCount) return renderRepButton(exercise);
    if (!this.isAssessmentExercise || !this.assessmentExerciseLength) return undefined;
    return renderRepButton({ timing: 'time', exerciseLength: this.assessmentExerciseLength });
  }

  render() {
    const exercise = this.loading ? undefined : this.exercise;
    return (
      <ion-item
        button={Boolean(exercise)}
        detail={false}
        href={this.href}
        lines={this.lastItem ? 'full' : 'inset'}
        onClick={this.tap}
        onKeyDown={this.pressKey}
      >
        {this.showCircuit && (
          <div slot="start" class="connector">
            {renderTimelineConnector(this.index, this.lastItem)}
          </div>
        )}
        <div slot="start" class={{ picture: true, 'kv-skeleton': !exercise }}>
          {this.image && <img key={this.image} src={this.image} alt="" decoding="async" onError={showStandInPicture} />}
        </div>
        <ion-label>
          {exercise ? (
            // The kit's label would put a line that comes later above the name.
            <div>
              <span class="name">{exercise.name}</span>
              {this.renderLabels(exercise)}
            </div>
          ) : (
            <div class="kv-skeleton text" style={{ width: this.placeholderWidth }} />
          )}
        </ion-label>
        {this.icon && <ion-icon slot="end" name={this.icon} aria-hidden="true" />}
        {exercise && this.renderTiming(exercise)}
      </ion-item>
    );
  }
}
