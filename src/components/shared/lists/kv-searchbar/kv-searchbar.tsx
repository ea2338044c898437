import { Component, Event, type EventEmitter, h, Prop, Watch } from '@stencil/core';
import { matchSubsequence } from '../../../../global/catalogue/match-subsequence';
import { translate } from '../../../../global/translations/translate';
import type { TypedSearch } from '../search-list/kv-search-field/kv-search-field';

/** Searches a list that it is given and says how many results the page shows. */
@Component({ tag: 'kv-searchbar', styleUrl: 'kv-searchbar.css' })
export class KvSearchbar {
  /** What is searched. */
  @Prop() list: readonly object[] = [];

  /** The items' text fields in which to look. */
  @Prop() searchKeys: string[] = [];

  /** Stands in the empty field. */
  @Prop() searchBarPlaceholder?: string;

  /** The page's count: it may narrow the results further. */
  @Prop() resultsCount = 0;

  /** Milliseconds that count as a pause in typing; 0 where searching costs nothing. */
  @Prop() debounce = 250;

  /** The matches, the best first; the whole list once the field is empty. */
  @Event() filteredListChanged!: EventEmitter<object[]>;

  private typed?: TypedSearch;

  /** A list may change while somebody searches it. */
  @Watch('list')
  searchAgain() {
    if (this.typed?.key) this.search(this.typed);
  }

  /** The typed text counts too, since a stem need not be a part of its word: that of "healthy" is "healthi". */
  private search(typed: TypedSearch) {
    this.typed = typed;
    const { key, text } = typed;
    const list = this.list as Record<string, unknown>[];
    this.filteredListChanged.emit([...matchSubsequence(list, this.searchKeys, key, text)]);
  }

  render() {
    return [
      <p class="kv-quiet" role="status">
        {translate('RESULTS_COUNT', { count: this.resultsCount })}
      </p>,
      <kv-search-field
        placeholder={this.searchBarPlaceholder ?? translate('SEARCH')}
        debounce={this.debounce}
        onKvSearch={({ detail }) => this.search(detail)}
      />,
    ];
  }
}
