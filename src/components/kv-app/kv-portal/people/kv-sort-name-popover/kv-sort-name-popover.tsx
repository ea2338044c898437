/*
 * Draws the sort orders as a radio list and, on a pick, reports the choice and closes the popover
 * with it. A row's index in `choices` is its radio value, marks the present order and finds the
 * choice again on a pick, so all three depend on the same array.
 */
import { Component, Element, h, Prop } from '@stencil/core';
import type { NameSortChoice } from '../../../../../global/organizations/member-lists';
import { translate } from '../../../../../global/translations/translate';
import { closePopover } from '../../../../../global/ui/popover';
import { onPicked } from '../../portal-page/on-picked';

/**
 * A function, so that the labels are translated at each drawing and not once when the module
 * loads.
 */
const choices = (): [NameSortChoice, label: string][] => [
  [{ key: 'firstName', order: 'asc' }, `${translate('FIRST_NAME')} (A-Z)`],
  [{ key: 'firstName', order: 'desc' }, `${translate('FIRST_NAME')} (Z-A)`],
  [{ key: 'lastName', order: 'asc' }, `${translate('LAST_NAME')} (A-Z)`],
  [{ key: 'lastName', order: 'desc' }, `${translate('LAST_NAME')} (Z-A)`],
  [{ key: 'lastSeenInApp', order: 'asc' }, translate('LAST_SEEN')],
  [{ key: 'lastSeenInApp', order: 'desc' }, translate('LAST_SEEN')],
];

/**
 * Counted from 0, this is the row for last names from Z to A. Its full line sets the names apart
 * from the last-seen rows, so it has to move along when rows are added above.
 */
const LAST_NAME_ROW = 3;

/** Offers the orders of a list of people, and closes with the chosen one. */
@Component({ tag: 'kv-sort-name-popover' })
export class KvSortNamePopover {
  @Element() el!: HTMLElement;

  /** The present order. */
  @Prop() selectedValue?: NameSortChoice;

  /** Hears of the choice before the popover closes. */
  @Prop() chosen?: (choice: NameSortChoice) => void;

  private choose(choice: NameSortChoice) {
    // Must come before closing: `openSortByNamePopover` settles its promise with the first call,
    // and the null that follows the closing then changes nothing.
    this.chosen?.(choice);
    void closePopover(this.el, choice);
  }

  render() {
    const rows = choices();
    // Without a present order both are undefined, no row matches, and the index of -1 leaves every
    // radio unmarked.
    const { key, order } = this.selectedValue ?? {};
    return (
      <ion-radio-group
        aria-label={translate('SORT_BY')}
        value={rows.findIndex(([choice]) => choice.key === key && choice.order === order)}
        {...onPicked((row: number) => this.choose(rows[row][0]))}
      >
        {rows.map(([choice, label], row) => (
          <ion-item lines={row === LAST_NAME_ROW ? 'full' : 'none'}>
            <ion-icon
              slot="start"
              size="small"
              name={choice.order === 'asc' ? 'arrow-down' : 'arrow-up'}
              aria-hidden="true"
            />
            <ion-radio value={row}>
              {label}
              <span class="kv-visually-hidden">
                {choice.key === 'lastSeenInApp' &&
                  (choice.order === 'asc' ? translate('OLDEST_FIRST') : translate('NEWEST_FIRST'))}
              </span>
            </ion-radio>
          </ion-item>
        ))}
      </ion-radio-group>
    );
  }
}
