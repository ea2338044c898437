/** What the lists of people and their sheets share. Whoever shows one adds people-parts.css to their styles. */
import { h } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';

export const renderCancelToolbar = (title: string, cancel: () => void) => (
  <ion-toolbar>
    <ion-buttons slot="start">
      <ion-button onClick={cancel}>{translate('CANCEL')}</ion-button>
    </ion-buttons>
    <ion-title>{title}</ion-title>
  </ion-toolbar>
);

/** Says what a search has found to whoever can't see the list. */
export const renderFoundStatus = (count = 0) => (
  <p key="found" class="kv-visually-hidden" role="status">
    {translate('RESULTS_COUNT', { count })}
  </p>
);

export const renderMemberSearch = (term: string, foundCount: number | undefined, onSearch: (term: string) => void) => [
  <kv-search-field
    key="search"
    debounce={0}
    placeholder={translate('SEARCH_MEMBERS')}
    value={term}
    onKvSearch={({ detail }) => onSearch(detail.text)}
  />,
  renderFoundStatus(foundCount),
];

export const renderNobody = (text: string | undefined) => (
  <kv-zero-state key="nobody" labelText={text}>
    <ion-icon slot="icon" name="people-outline" aria-hidden="true" />
  </kv-zero-state>
);

interface PickRow {
  isPicked: boolean;
  toggle: () => void;
  disabled?: boolean;
}

/** A row that a tap ticks and unticks. */
export const renderPickRow = ({ isPicked, toggle, disabled }: PickRow, content: unknown) => (
  <label class="kv-person-row pick">
    <input type="checkbox" class="kv-visually-hidden" checked={isPicked} disabled={disabled} onChange={toggle} />
    <ion-icon name={isPicked ? 'checkmark-circle' : 'radio-button-off'} aria-hidden="true" />
    {content}
  </label>
);
