import type { AlertInput } from '@ionic/core';
import { Component, Element, h, Prop, State } from '@stencil/core';
import { leavePage } from '../../../../../global/pages/leave-page';
import { translate } from '../../../../../global/translations/translate';
import { askForText } from '../../../../../global/ui/ask-for-text';
import { contentImageUrl } from '../../../../../global/workouts/images';
import { searchContent } from '../../../../../global/workouts/lookups';
import { FormSection, LinkRow, renderSaveButton } from '../../../../shared/inputs/form/form';
import {
  ReorderList,
  renderRemoveButton,
  renderReorderHandle,
  withItemMoved,
} from '../../../../shared/lists/reorder-list/reorder-list';
import { renderBackToolbar } from '../../../../shared/page-frames/back-header/back-header';
import {
  type ChosenWorkouts,
  createChallengeFieldsFromSlugsAndDividers,
  dividerText,
  type OrderRow,
  toOrderRows,
  weekDividers,
} from './chosen-workouts';

/** Puts a challenge's workouts in order and under headings. Going back drops the changes. */
@Component({ tag: 'kv-challenge-workouts-details-page', styleUrl: 'kv-challenge-workouts-details-page.css' })
export class KvChallengeWorkoutsDetailsPage {
  @Element() el!: HTMLElement;

  @Prop() challenge!: ChosenWorkouts;

  /** Gets the new order when it is saved. */
  @Prop() callback?: (chosen: ChosenWorkouts) => void;

  @State() rows: OrderRow[] = [];

  componentWillLoad() {
    this.rows = toOrderRows(this.challenge);
  }

  private save = () => {
    this.callback?.(createChallengeFieldsFromSlugsAndDividers(this.rows));
    void leavePage(this.el);
  };

  private async addDividers(header: string, input: AlertInput, dividersOf: (text: string) => OrderRow[]) {
    const text = await askForText({ header }, input, translate('OK'));
    if (text !== undefined) this.rows = [...dividersOf(text), ...this.rows];
  }

  private addHeader = () =>
    this.addDividers(translate('ADD_CUSTOM_HEADER'), { placeholder: translate('CUSTOM_HEADER_PLACEHOLDER') }, (key) => [
      { kind: 'divider', key },
    ]);

  private addWeeks = () =>
    this.addDividers(
      translate('ADD_WEEKS'),
      { type: 'number', min: 1, max: 26, placeholder: translate('NUMBER_OF_WEEKS') },
      (weeks) => weekDividers(Number(weeks)),
    );

  private renderRow = (row: OrderRow) => {
    const isWorkout = row.kind === 'workout';
    const name = isWorkout ? (searchContent(row.key)?.name ?? row.key) : dividerText(row.key);
    return (
      <ion-item class={{ divider: !isWorkout }}>
        {renderRemoveButton(name, () => (this.rows = this.rows.filter((other) => other !== row)))}
        {isWorkout && (
          <ion-thumbnail key={row.key} slot="start">
            <img loading="lazy" src={contentImageUrl(row.key)} alt="" />
          </ion-thumbnail>
        )}
        <ion-label class="ion-text-wrap">{name}</ion-label>
        {renderReorderHandle(name)}
      </ion-item>
    );
  };

  render() {
    return [
      <ion-header>{renderBackToolbar(translate('ORDER_WORKOUTS'), '/', renderSaveButton(this.save))}</ion-header>,
      <ion-content>
        <div class="kv-form">
          <FormSection>
            <LinkRow
              icon="text-outline"
              label={translate('ADD_CUSTOM_HEADER')}
              note={translate('ADD_CUSTOM_HEADER_DESC')}
              onClick={this.addHeader}
            />
            <LinkRow
              icon="calendar-outline"
              label={translate('ADD_WEEK_DIVIDERS')}
              note={translate('ADD_WEEK_DIVIDERS_DESC')}
              onClick={this.addWeeks}
            />
          </FormSection>
          {this.rows.length > 0 && (
            <FormSection>
              <ReorderList onMove={(from, to) => (this.rows = withItemMoved(this.rows, from, to))}>
                {this.rows.map(this.renderRow)}
              </ReorderList>
            </FormSection>
          )}
        </div>
      </ion-content>,
    ];
  }
}
