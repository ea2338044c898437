/** What the pickers of a collection's items and of a category's members share. The styles are in picker.css. */
import { h } from '@stencil/core';
import { translate } from '../../../../../global/translations/translate';
import { showAlert } from '../../../../../global/ui/alert';
import { closeModal } from '../../../../../global/ui/modals';
import type { ChosenCard } from '../../../../shared/catalogue/kv-chosen-cards/kv-chosen-cards';
import { showBestMatches } from '../../../../shared/lists/search-list/search-list';
import { onFirstTap } from '../../../../shared/lists/search-list/workout-count';

const ROW_HEIGHT = 84;

interface Picker<Item> {
  title: string;
  /** What "Save" hands to the editor; "Cancel" hands back nothing. */
  answer: object;
  chosen: ChosenCard[];
  hint: string;
  onRemove: (position: number) => void;
  onReset: () => void;
  /** The controls between the chosen cards and the results. */
  search: unknown;
  /** Nothing while there is nothing to search in. */
  results?: readonly Item[];
  onPick: (item: Item) => void;
}

/** All or nothing: says no, and warns, when one of the slugs is chosen already. */
export function acceptsMore(chosen: readonly string[], added: readonly string[]): boolean {
  const repeats = added.some((slug) => chosen.includes(slug));
  if (repeats) void showAlert('Warning', 'Not able to add one or more selected content');
  return !repeats;
}

export const renderResultCount = (results?: readonly unknown[]) => (
  <p class="found" role="status">
    {results ? `Results: ${results.length}` : '...'}
  </p>
);

export function renderPicker<Item extends { slug: string }>(page: HTMLElement, picker: Picker<Item>) {
  const { chosen, results } = picker;
  const renderResult = (item: Item) => (
    <kv-collection-item
      collectionItemSlug={item.slug}
      icon="add-circle-outline"
      onClick={onFirstTap(() => picker.onPick(item))}
    />
  );
  return [
    <ion-header>
      <ion-toolbar>
        <ion-title>{picker.title}</ion-title>
        <ion-buttons slot="end">
          <ion-button color="danger" onClick={picker.onReset}>
            {translate('RESET')}
          </ion-button>
          <ion-button onClick={() => closeModal(page)}>{translate('CANCEL')}</ion-button>
          <ion-button color="primary" onClick={() => closeModal(page, picker.answer)}>
            {translate('SAVE')}
          </ion-button>
        </ion-buttons>
      </ion-toolbar>
      <ion-toolbar class="kv-picker-tools">
        <div>
          <p class="chosen-count">{translate('SMART_WORKOUT_COUNT', chosen.length)}</p>
          <kv-chosen-cards cards={chosen} hint={picker.hint} onKvRemove={({ detail }) => picker.onRemove(detail)} />
          {picker.search}
        </div>
      </ion-toolbar>
    </ion-header>,
    <ion-content class="kv-picker-results">
      <main>
        {results ? (
          <kv-virtual-scroll approxItemHeight={ROW_HEIGHT} items={results} renderItem={renderResult} />
        ) : (
          <kv-loading-items image="square" />
        )}
      </main>
    </ion-content>,
  ];
}

/** For other results than before. */
export const scrollToFirstResult = (page: HTMLElement) => showBestMatches(page.querySelector('ion-content'));
