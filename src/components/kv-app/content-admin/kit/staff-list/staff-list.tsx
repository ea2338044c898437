import { h, type VNode } from '@stencil/core';
import type { PageReads } from '../../../../../global/pages/page-reads';
import { appStore } from '../../../../../stores/app-store';
import { renderBackToolbar } from '../../../../shared/page-frames/back-header/back-header';

export interface StaffList<Item> {
  title: string;
  backTo: string;
  /** At the toolbar's end. */
  buttons?: unknown;
  reads: PageReads;
  onAdd: () => unknown;
  /** Above the rows; those in an element with the class "controls" stand side by side. */
  controls: unknown;
  /** Nothing while they are loading. */
  items?: readonly Item[];
  renderItem: (item: Item) => VNode;
  /** Pixels. Where all rows are this high, only those in sight are drawn. */
  rowHeight?: number;
}

function renderRows<Item>({ items, reads, renderItem, rowHeight }: StaffList<Item>) {
  if (!items) return reads.hasFailed() ? <kv-load-failed onRetry={reads.retry} /> : <kv-loading-items />;
  if (!items.length)
    return <kv-zero-state labelText="Nothing here" labelSubtext="Try other filters or another search." />;
  if (!rowHeight) return items.map(renderItem);
  return <kv-virtual-scroll items={items} approxItemHeight={rowHeight} renderItem={renderItem} />;
}

/** A list page with filters of its own, for content that has no builds. The styles are in staff-list.css. */
export const renderStaffList = <Item,>(list: StaffList<Item>) => [
  <ion-header>{renderBackToolbar(list.title, list.backTo, list.buttons)}</ion-header>,
  <ion-content>
    {appStore.getState()?.auth.kavoraAdmin ? (
      <div class="kv-staff-list">
        {list.controls}
        <div key="rows" class="rows">
          {renderRows(list)}
        </div>
      </div>
    ) : (
      <p class="ion-padding">Must be signed in as a Kavora Admin to access</p>
    )}
    <ion-fab slot="fixed" vertical="bottom" horizontal="end">
      <ion-fab-button aria-label="Add" onClick={list.onAdd}>
        <ion-icon name="add" aria-hidden="true" />
      </ion-fab-button>
    </ion-fab>
  </ion-content>,
];
