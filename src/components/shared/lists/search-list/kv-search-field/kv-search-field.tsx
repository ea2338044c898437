import type { SearchbarCustomEvent } from '@ionic/core';
import { Component, Event, type EventEmitter, getElement, h, Prop, Watch } from '@stencil/core';
import { normalizeSearchKey } from '../../../../../global/catalogue/search-key';
import { translate } from '../../../../../global/translations/translate';

export interface TypedSearch {
  /** What to search for. */
  key: string;
  /** As the member typed it. */
  text: string;
}

/** The search bar above a list. It reports when the member pauses. */
@Component({ tag: 'kv-search-field', styleUrl: 'kv-search-field.css' })
export class KvSearchField {
  /** Says what can be searched. */
  @Prop() placeholder?: string;

  /** The text that the list is searched for. */
  @Prop() value?: string;

  /** Milliseconds that count as a pause; 0 where searching costs nothing. */
  @Prop() debounce = 250;

  @Event() kvSearch!: EventEmitter<TypedSearch>;

  private bar?: HTMLIonSearchbarElement;
  private reported = '';

  componentDidLoad() {
    this.showValue();
    this.skipCancel();
    // The kit names these two in English, and has no property for either.
    this.bar?.querySelector('input')?.setAttribute('aria-label', translate('SEARCH_FIELD'));
    this.bar?.querySelector('.searchbar-clear-button')?.setAttribute('aria-label', translate('SEARCH_RESET'));
  }

  /** Only a text from elsewhere is written into the bar: by the time its own comes back, the member may have typed on. */
  @Watch('value')
  showValue() {
    const text = this.value ?? '';
    if (!this.bar || text === this.reported) return;
    this.reported = text;
    this.bar.value = text;
  }

  /**
   * The kit's cancel button vanishes with the field's focus, which Tab would take along, and hears no keys. Whoever types
   * clears the field by the button beside it. The kit puts it back in the order when it shows it.
   */
  private skipCancel = () =>
    requestAnimationFrame(() => this.bar?.querySelector('.searchbar-cancel-button')?.setAttribute('tabindex', '-1'));

  private report = ({ detail }: SearchbarCustomEvent) => {
    const text = detail.value ?? '';
    this.reported = text;
    this.kvSearch.emit({ key: normalizeSearchKey(text), text });
  };

  render() {
    return (
      <ion-searchbar
        ref={(bar) => {
          this.bar = bar;
        }}
        placeholder={this.placeholder}
        debounce={this.debounce}
        // In a dialog it would stand below the dialog's own.
        showCancelButton={getElement(this).closest('ion-modal') ? 'never' : 'focus'}
        cancelButtonText={translate('CANCEL')}
        inputmode="search"
        enterkeyhint="search"
        onIonInput={this.report}
        onIonFocus={this.skipCancel}
      />
    );
  }
}
