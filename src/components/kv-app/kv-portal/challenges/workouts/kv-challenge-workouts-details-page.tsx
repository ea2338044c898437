/*
 * Edits workouts and headings as one flat list of rows, in which a heading covers the workouts
 * below it up to the next heading. The rows are built once from the given challenge, and adding,
 * removing and moving each put a new array in their place, which makes Stencil render again. Only
 * `save` turns the rows back into the challenge's fields and hands them over.
 */
import { Component, Element, h, Prop, State } from '@stencil/core';
import { createOrderedSlugsAndKeys, type OrderRow } from '../../../../../global/challenges/dividers';
import { leavePage } from '../../../../../global/pages/leave-page';
import { translate } from '../../../../../global/translations/translate';
import { askForNumber } from '../../../../../global/ui/ask-for-number';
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

  /**
   * Runs once, before the first render, so a later change of `challenge` would not replace rows
   * that are being edited.
   */
  componentWillLoad() {
    this.rows = createOrderedSlugsAndKeys(this.challenge);
  }

  /**
   * Headings are worked out from the rows alone, so whatever was removed here is gone from the
   * result, a workout's heading included. The result is handed over before the page leaves.
   */
  private save = () => {
    this.callback?.(createChallengeFieldsFromSlugsAndDividers(this.rows));
    void leavePage(this.el);
  };

  /**
   * The new heading goes to the top and has to be dragged into place. Only `undefined` means no
   * answer; an empty text is let through, because an empty heading ends the section before it.
   */
  private addHeader = async () => {
    const placeholder = translate('CUSTOM_HEADER_PLACEHOLDER');
    const key = await askForText({ header: translate('ADD_CUSTOM_HEADER') }, { placeholder }, translate('OK'));
    if (key !== undefined) this.rows = [{ kind: 'divider', key }, ...this.rows];
  };

  /**
   * An answer of 3 puts `WEEK_1`, `WEEK_2` and `WEEK_3` above all rows. They must then be spread
   * among the workouts: left together, only the last one has workouts under it and survives
   * saving. For 0 the list of headings is empty and the rows stay as they are.
   */
  private addWeeks = async () => {
    const label = translate('NUMBER_OF_WEEKS');
    const question = { header: translate('ADD_WEEKS'), label, placeholder: label, confirm: translate('OK') };
    const weeks = await askForNumber(question);
    if (weeks !== undefined) this.rows = [...weekDividers(weeks), ...this.rows];
  };

  /**
   * Removal compares the row objects, not their keys, since two headings may have the same text. A
   * workout that the lookup doesn't find shows its slug. The key on the thumbnail gives another
   * workout in the same place a new image element.
   */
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
