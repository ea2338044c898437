/** A short list of documents that needs no search. The styles are in plain-list.css. */
import { h } from '@stencil/core';
import { format } from 'date-fns';
import { parseDayStart } from '../../../../global/clock/days';
import type { PageReads } from '../../../../global/pages/page-reads';
import { renderAddFab } from '../../../shared/lists/add-fab';
import { FormSection } from './fields';
import { renderAwaitedRows } from './list-parts';

interface PlainList<Row> {
  /** Nothing until the first have come. A listener that fails later leaves its last rows. */
  rows?: readonly Row[];
  reads: PageReads;
  renderRow: (row: Row) => unknown;
  /** Stands above the rows. */
  lead?: unknown;
  /** What a screen reader says for the plus button; "Add" unless given. */
  addLabel?: string;
  onAdd: () => unknown;
}

function renderRows<Row>({ rows, reads, renderRow }: PlainList<Row>) {
  if (!rows) return renderAwaitedRows(reads);
  if (!rows.length)
    return <kv-zero-state labelText="Nothing here yet" labelSubtext="The plus button adds the first." />;
  return <FormSection>{rows.map(renderRow)}</FormSection>;
}

export const renderPlainList = <Row,>(list: PlainList<Row>) => (
  <ion-content>
    <div class="kv-form kv-plain-list">
      {list.lead}
      {renderRows(list)}
    </div>
    {renderAddFab(list.addLabel ?? 'Add', list.onAdd)}
  </ion-content>
);

/** "2026-05-01" as "May 1, 2026"; empty without a day. */
export function writeListDay(dayKey?: string | null): string {
  const day = parseDayStart(dayKey);
  return day ? format(day, 'MMM d, yyyy') : '';
}
