import { Component, Event, type EventEmitter, Host, h, Prop } from '@stencil/core';
import { translate } from '../../../../../global/translations/translate';

/**
 * How many results a list has and how many filters are on. A tap anywhere but on a button of the slot asks for the
 * filters.
 *
 * @slot - The count.
 */
@Component({ tag: 'kv-count-row', styleUrl: 'kv-count-row.css' })
export class KvCountRow {
  /** The number of selected options. */
  @Prop() filterCount = 0;

  @Event() kvOpenFilters!: EventEmitter<void>;

  render() {
    return (
      <Host>
        <div class="count" role="status">
          <slot />
        </div>
        <button type="button" onClick={() => this.kvOpenFilters.emit()}>
          <ion-icon name="options-outline" aria-hidden="true" />
          {translate('FILTERS')}
          {this.filterCount > 0 && <ion-badge>{this.filterCount}</ion-badge>}
        </button>
      </Host>
    );
  }
}
