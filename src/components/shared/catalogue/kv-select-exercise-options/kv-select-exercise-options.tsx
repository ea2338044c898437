import { Component, Element, h, Listen, Prop, State } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import { closeModal } from '../../../../global/ui/modals';
import { integerRange } from '../../../../global/utils/lists';
import { dispatchResizeEvent } from '../../../../global/utils/page';
import type { ExerciseWithOptions } from '../../../../packages/kv-api';

const VALUES = integerRange(1, 120);
const ROW_HEIGHT = 48;
const ROWS_ABOVE_SELECTED = 4;

/** Picks the seconds or the repetitions of one entry. Its modal answers with the changed entry, or with nothing. */
@Component({ tag: 'kv-select-exercise-options', styleUrl: 'kv-select-exercise-options.css' })
export class KvSelectExerciseOptions {
  @Element() el!: HTMLElement;

  /** The entry as it stands. */
  @Prop() exerciseWithOptions!: ExerciseWithOptions;

  /** The title. */
  @Prop() exerciseName?: string;

  @State() timing: 'time' | 'rep' = 'time';

  componentWillLoad() {
    if (this.exerciseWithOptions.timing === 'rep') this.timing = 'rep';
  }

  componentDidLoad() {
    dispatchResizeEvent();
  }

  /** The next value is most likely near the present one. Before this the modal has no size to scroll in. */
  @Listen('ionViewWillEnter')
  async showSelected() {
    const content = this.el.querySelector('ion-content');
    await content?.scrollToPoint(0, ((this.selectedValue() ?? 0) - ROWS_ABOVE_SELECTED - 1) * ROW_HEIGHT);
  }

  private selectedValue() {
    const { repCount, exerciseLength } = this.exerciseWithOptions;
    return repCount ?? exerciseLength;
  }

  private choose(value: number) {
    const { timing } = this;
    const amount = timing === 'rep' ? { repCount: value } : { exerciseLength: value };
    void closeModal(this.el, { ...this.exerciseWithOptions, timing, ...amount });
  }

  /** Buttons that look like radios: the arrow keys of real ones would choose, and so close, with their first step. */
  private renderValue(value: number) {
    const isSelected = value === this.selectedValue();
    return (
      <button type="button" aria-pressed={String(isSelected)} onClick={() => this.choose(value)}>
        {this.timing === 'rep' ? translate('SMART_REP', value) : translate('SMART_SEC', value)}
        <ion-icon name={isSelected ? 'radio-button-on' : 'radio-button-off'} aria-hidden="true" />
      </button>
    );
  }

  render() {
    return [
      <ion-header>
        <ion-toolbar>
          <ion-buttons slot="start">
            <ion-button onClick={() => closeModal(this.el)}>{translate('CANCEL')}</ion-button>
          </ion-buttons>
          <ion-title>{this.exerciseName}</ion-title>
        </ion-toolbar>
        <ion-toolbar>
          <ion-segment
            value={this.timing}
            onIonChange={({ detail }) => {
              this.timing = detail.value === 'rep' ? 'rep' : 'time';
            }}
          >
            <ion-segment-button value="time">{translate('SECOND', 2)}</ion-segment-button>
            <ion-segment-button value="rep">{translate('REP', 2)}</ion-segment-button>
          </ion-segment>
        </ion-toolbar>
      </ion-header>,
      <ion-content style={{ '--row-height': `${ROW_HEIGHT}px` }}>
        <kv-virtual-scroll
          items={VALUES}
          approxItemHeight={ROW_HEIGHT}
          renderItem={(value) => this.renderValue(value)}
        />
      </ion-content>,
    ];
  }
}
