import { h, type VNode } from '@stencil/core';
import { type SortValue, sortAfterPress, sortRows, type TableSort } from './table-sort';

type Content = VNode | string | number | false | null | undefined | Content[];

export interface TableColumn<Row> {
  key: string;
  header: Content;
  cell: (row: Row) => Content;
  /** Makes the header a button that sorts by this value. */
  sortValue?: (row: Row) => SortValue;
  /** Takes the place of sorting at once, as for a header that offers several orders. */
  onHeaderPress?: (press: MouseEvent) => void;
  /** Its cells name their rows, and stay in view while the table scrolls sideways. One column at most. */
  namesRow?: boolean;
  /** Figures stand at the end of their cells. */
  isFigure?: boolean;
  /** The table has a closing row as soon as one column has a footer. */
  footer?: Content;
}

interface Table<Row> {
  /** What a screen reader calls the table. */
  label: string;
  columns: TableColumn<Row>[];
  rows: readonly Row[];
  sort?: TableSort;
  /** A header was pressed: keep the order in a state and give it back as `sort`. */
  onSort?: (sort: TableSort) => void;
  /** The most rows to show, after sorting. */
  limit?: number;
  /** What a tap on a row does; nothing for a row that leads nowhere. The keyboard finds it in the column that names the row. */
  rowAction?: (row: Row) => (() => void) | undefined;
}

/** The table of the portal and of the staff's screens: real headers, sorted by keyboard, scrolling sideways. */
export function renderTable<Row>(table: Table<Row>) {
  const { label, columns, rows, sort, limit } = table;
  const sortValue = columns.find(({ key }) => key === sort?.key)?.sortValue;
  const sorted = sort && sortValue ? sortRows(rows, sortValue, sort.direction) : rows;
  return (
    <kv-table role="region" aria-label={label} tabindex="0">
      <table aria-label={label}>
        <thead>
          <tr>{columns.map((column) => renderHeader(column, table))}</tr>
        </thead>
        <tbody>{sorted.slice(0, limit).map((row) => renderRow(row, table))}</tbody>
        {columns.some(({ footer }) => footer !== undefined) && (
          <tfoot>
            <tr>{columns.map((column) => renderCell(column, column.footer))}</tr>
          </tfoot>
        )}
      </table>
    </kv-table>
  );
}

const ARIA_SORT = { asc: 'ascending', desc: 'descending' };

const classOf = <Row,>({ namesRow, isFigure }: TableColumn<Row>) => (namesRow ? 'name' : isFigure ? 'figure' : '');

function renderHeader<Row>(column: TableColumn<Row>, { sort, onSort }: Table<Row>) {
  const { key, header, sortValue, onHeaderPress } = column;
  const press = onHeaderPress ?? (sortValue && onSort && (() => onSort(sortAfterPress(sort, key))));
  const direction = sort?.key === key ? sort.direction : undefined;
  return (
    <th scope="col" class={classOf(column)} aria-sort={direction && ARIA_SORT[direction]}>
      {press ? (
        <button type="button" onClick={press}>
          <span>{header}</span>
          <ion-icon name={direction === 'desc' ? 'chevron-down' : 'chevron-up'} aria-hidden="true" />
        </button>
      ) : (
        header
      )}
    </th>
  );
}

/** Ticks, links and buttons inside a row do their own work. */
const isOnControl = ({ target }: Event) =>
  (target as Element).closest('a, button, input, ion-button, ion-checkbox, ion-toggle, ion-select') !== null;

function renderRow<Row>(row: Row, { columns, rowAction }: Table<Row>) {
  const action = rowAction?.(row);
  const contentOf = ({ cell, namesRow }: TableColumn<Row>) =>
    action && namesRow ? (
      <button type="button" onClick={action}>
        {cell(row)}
      </button>
    ) : (
      cell(row)
    );
  return (
    <tr class={{ 'leads-on': Boolean(action) }} onClick={action && ((tap) => isOnControl(tap) || action())}>
      {columns.map((column) => renderCell(column, contentOf(column)))}
    </tr>
  );
}

const renderCell = <Row,>(column: TableColumn<Row>, content: Content) =>
  column.namesRow ? (
    <th scope="row" class="name">
      {content}
    </th>
  ) : (
    <td class={classOf(column)}>{content}</td>
  );
