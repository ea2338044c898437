/**
 * A table to type into, or to fill from a file. Its cells are the browser's own controls, since a file may bring
 * hundreds of rows. Whoever shows one adds sheet.css to their styles.
 */
import { type FunctionalComponent, h } from '@stencil/core';
import type { Options } from '../inputs/select';

export interface SheetRow {
  key?: number;
  /** A `TextCell`, `ChoiceCell` or `TickCell` for each header. */
  cells: unknown[];
  removeRow: () => void;
  /** What is wrong with the row as a whole. It stands below it. */
  complaint?: string;
}

const kept = new WeakMap<object, { dependsOn: unknown[]; row: SheetRow }>();

/**
 * The row of an item as it was made last, as long as the item and what else the row depends on are the same. With hundreds
 * of rows, all of them anew would be felt at each key.
 */
export function keepRow(item: object, dependsOn: unknown[], make: () => SheetRow): SheetRow {
  const known = kept.get(item);
  if (known?.dependsOn.every((value, at) => value === dependsOn[at])) return known.row;
  const row = make();
  kept.set(item, { dependsOn, row });
  return row;
}

export const renderSheet = (headers: string[], rows: SheetRow[]) => (
  <kv-table key="sheet" class="kv-sheet">
    <table>
      <thead>
        <tr>
          <td />
          {headers.map((header) => (
            <th scope="col">{header}</th>
          ))}
        </tr>
      </thead>
      {rows.map((row, index) => (
        <kv-sheet-row {...row} number={index + 1} />
      ))}
    </table>
  </kv-table>
);

interface CellProps<Value> {
  /** What a screen reader calls it: its column and row. */
  label: string;
  value: Value;
  invalid?: boolean;
  onChange: (value: Value) => void;
}

const described = ({ label, invalid = false }: { label: string; invalid?: boolean }) => ({
  'aria-label': label,
  'aria-invalid': String(invalid),
});

const controlOf = ({ target }: Event) => target as HTMLInputElement;

/** Holds a text of several lines, which a text field would join. */
export const LinesCell: FunctionalComponent<CellProps<string>> = (cell) => (
  <textarea
    {...described(cell)}
    class="wide"
    rows={1}
    value={cell.value}
    onInput={(event) => cell.onChange(controlOf(event).value)}
  />
);

export const TextCell: FunctionalComponent<CellProps<string> & { isWide?: boolean; isSecret?: boolean }> = (cell) => (
  <input
    {...described(cell)}
    class={{ wide: Boolean(cell.isWide) }}
    type={cell.isSecret ? 'password' : 'text'}
    autocomplete={cell.isSecret ? 'new-password' : 'off'}
    value={cell.value}
    onInput={(event) => cell.onChange(controlOf(event).value)}
  />
);

/** A value that is none of the options shows as empty, and not as the first of them. */
export const ChoiceCell: FunctionalComponent<CellProps<string> & { options: Options<string> }> = (cell) => (
  <select {...described(cell)} onChange={(event) => cell.onChange(controlOf(event).value)}>
    {!cell.options.some(([option]) => option === cell.value) && <option key="none" selected hidden />}
    {cell.options.map(([option, text]) => (
      <option key={`is-${option}`} value={option} selected={option === cell.value}>
        {text}
      </option>
    ))}
  </select>
);

export const TickCell: FunctionalComponent<CellProps<boolean>> = (cell) => (
  <input
    {...described(cell)}
    type="checkbox"
    checked={cell.value}
    onChange={(event) => cell.onChange(controlOf(event).checked)}
  />
);
