/** What all of staff's lists have. */
import { h, type VNode } from '@stencil/core';
import type { PageReads } from '../../../../global/pages/page-reads';

export interface ListRows<Item> {
  /** Nothing until the first have come. A listener that fails later leaves its last ones. */
  items?: readonly Item[];
  reads: PageReads;
  renderItem: (item: Item) => VNode;
  /** Pixels. Where all rows are this high, only those in sight are drawn. */
  rowHeight?: number;
  /** For an empty list: what the filters leave out. */
  filterNote?: string;
}

export const renderAwaitedRows = (reads: PageReads) =>
  reads.hasFailed() ? <kv-load-failed onRetry={reads.retry} /> : <kv-loading-items />;

/** The rows that filters and a search have left. */
export function renderFoundRows<Item>({ items, reads, renderItem, rowHeight, filterNote = '' }: ListRows<Item>) {
  if (!items) return renderAwaitedRows(reads);
  if (!items.length) {
    const advice = 'Try other filters or another search.';
    return <kv-zero-state labelText="Nothing here" labelSubtext={`${filterNote} ${advice}`.trim()} />;
  }
  if (!rowHeight) return items.map(renderItem);
  return <kv-virtual-scroll items={items} approxItemHeight={rowHeight} renderItem={renderItem} />;
}
