import { h, type VNode } from '@stencil/core';
import { logFirebaseEvent, trackEvent } from '../../../../global/analytics/analytics';
import { kvApi } from '../../../../global/content/content-client';
import { deployment } from '../../../../global/deployment/deployment';
import { openInAppBrowser } from '../../../../global/environment/environment';
import { leavePage } from '../../../../global/pages/leave-page';
import { goTo, pushPage } from '../../../../global/routing/go-to';
import { translate } from '../../../../global/translations/translate';
import type { LibraryState } from '../../../../reducers/library-state';
import { renderOwnBackButton } from '../../page-frames/back-header/back-header';

// What the searchable lists share, beside `kv-search-field` and `kv-count-row`.

type ListKind = 'workout' | 'exercise';

/** What `--kv-list-row` says in the styles: rows grow with the member's text. */
const rowHeight = () => Math.max(84, 4.4 * Number.parseFloat(getComputedStyle(document.documentElement).fontSize));

interface SearchResults<Item> {
  kind: ListKind;
  /** Nothing while the list is loading. */
  results?: readonly Item[];
  renderItem: (item: Item, index: number) => VNode;
  /** The two go into the form on which members ask for what they didn't find. */
  searchTerm?: string | null;
  email?: string | null;
  clearFilters: () => unknown;
}

function requestFormUrl(kind: ListKind, searchTerm?: string | null, email?: string | null): string {
  const { url, searchField, emailField } = deployment.requestForms[kind];
  const address = new URL(url);
  address.searchParams.set(searchField, searchTerm ?? '');
  address.searchParams.set(emailField, email ?? '');
  return address.href;
}

/** In a modal the kit's buttons would hide or lead away the page behind it, so there the way out is our own. */
export const renderLibraryToolbar = (page: HTMLElement, title: string, routedButton: VNode) => (
  <ion-toolbar>
    <ion-buttons slot="start">
      {page.closest('ion-modal') ? renderOwnBackButton(() => leavePage(page)) : routedButton}
    </ion-buttons>
    <ion-title>{title}</ion-title>
  </ion-toolbar>
);

/** Placeholder rows, the rows that were found, or what a member can do when there are none. */
export function renderSearchResults<Item>(search: SearchResults<Item>) {
  const { kind, results, renderItem, searchTerm, email, clearFilters } = search;
  if (!results) {
    // The client has loaded, and got nothing.
    if (kvApi[`${kind}s`]?.data?.length === 0) return <kv-load-failed onRetry={() => kvApi.updateData()} />;
    return <kv-loading-items image={kind === 'workout' ? 'circle' : 'square'} showLabel />;
  }
  if (results.length)
    return <kv-virtual-scroll approxItemHeight={rowHeight()} items={results} renderItem={renderItem} />;
  return (
    <kv-zero-state labelText={translate('CANT_FIND')}>
      <ion-icon slot="icon" name="search-outline" aria-hidden="true" />
      <ion-button slot="button" onClick={() => openInAppBrowser(requestFormUrl(kind, searchTerm, email))}>
        {kind === 'workout' ? translate('REQUEST_WORKOUT') : translate('REQUEST_EXERCISE')}
      </ion-button>
      <ion-button slot="button" fill="clear" onClick={() => clearFilters()}>
        <ion-icon slot="start" name="close" aria-hidden="true" />
        {translate('CLEAR_FILTERS')}
      </ion-button>
    </kv-zero-state>
  );
}

/** Whether a change of the slice changes what is found. A blank behind the text doesn't. */
export const isOtherSearch = (search: LibraryState<unknown>, previous?: LibraryState<unknown>) =>
  search.filters !== previous?.filters || search.searchDisplayValue?.trim() !== previous?.searchDisplayValue?.trim();

/** They are at the top. A list can't scroll while the filters stand over it, and does when it is shown again. */
export function showBestMatches(content?: HTMLIonContentElement | null) {
  if (content?.offsetHeight) return void content.scrollToTop();
  content?.closest('.ion-page')?.addEventListener('ionViewWillEnter', () => content.scrollToTop(), { once: true });
}

/** Opens the filter page on the list's stack, as in a modal, or else by its address. */
export const openFilters = (list: HTMLElement, kind: ListKind): Promise<void> =>
  list.closest('ion-nav') ? pushPage(list, `kv-${kind}-filter-page`) : goTo(`/${kind}-library/filter`);

/** Tells the makers what members looked for in vain. */
export function reportNoExercises(displayValue = '', searchTerm: string | null = null) {
  void trackEvent('no_results_exercise_library', { displayValue, searchTerm });
  if (searchTerm) logFirebaseEvent('kv_fa_search_no_exercises', { search_term: searchTerm });
}
