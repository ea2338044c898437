/*
 * Draws one cell of the import table, picking the control from the column key. Flag columns get a
 * tick box, columns with a fixed set of values a choice list, description columns a multi-line
 * field, and the rest a plain text field. Each control reports its edit as text through the same
 * callback, so a row stays a record of strings.
 */
import { h } from '@stencil/core';
import { MEDITATION_SUB_SECTIONS } from '../../../../../global/content-administration/meditation-doc';
import { isYes } from '../../../../../global/csv/cells';
import { nutritionSubSectionLabels } from '../../../../../global/nutrition/nutrition';
import { SUPPORTED_LANGUAGES } from '../../../../../global/translations/languages';
import { translate } from '../../../../../global/translations/translate';
import { ChoiceCell, LinesCell, TextCell, TickCell } from '../../../../shared/tables/sheet';
import {
  type ColumnKey,
  IMPORT_DATA_TYPES,
  type ImportDataType,
  type ImportRow,
  isFlagColumn,
  MEDIA_TYPES,
} from '../import-rows';

const asChoices = (values: readonly string[]) => Object.fromEntries(values.map((value) => [value, value]));

/** Labels by value; nothing for a column of free text. */
function choicesOf(key: ColumnKey, collection: ImportDataType): Record<string, string> | undefined {
  switch (key) {
    case 'subSection':
      // The empty entry lets a row go without a subsection. The other labels depend on the row's
      // own collection, so the list can differ between rows of one table.
      return { '': '', ...(collection === 'meditations' ? MEDITATION_SUB_SECTIONS : nutritionSubSectionLabels()) };
    case 'mediaType':
      return asChoices(MEDIA_TYPES);
    case 'category':
      return asChoices(IMPORT_DATA_TYPES);
    case 'language':
      return Object.fromEntries(SUPPORTED_LANGUAGES.map((code) => [code, translate(code)]));
  }
}

interface Cell {
  row: ImportRow;
  column: ColumnKey;
  collection: ImportDataType;
  label: string;
  isValid: boolean;
  onChange: (text: string) => void;
}

export function renderCell({ row, column, collection, label, isValid, onChange }: Cell) {
  const text = row[column] ?? '';
  const cell = { label, invalid: !isValid };
  // The tick's boolean goes back as the text "true" or "false", because the row holds text; isYes
  // turns the cell's text into a boolean again on the next render.
  if (isFlagColumn(column))
    return <TickCell {...cell} value={isYes(text)} onChange={(isOn) => onChange(String(isOn))} />;
  const choices = choicesOf(column, collection);
  if (choices) return <ChoiceCell {...cell} options={Object.entries(choices)} value={text} onChange={onChange} />;
  if (/description/i.test(column)) return <LinesCell {...cell} value={text} onChange={onChange} />;
  return <TextCell {...cell} value={text} onChange={onChange} />;
}
