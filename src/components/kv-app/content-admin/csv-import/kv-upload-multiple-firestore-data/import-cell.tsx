/** The browser's own controls: a file of a hundred lines makes 1,700 cells. */
import { h } from '@stencil/core';
import { MEDITATION_SUB_SECTIONS } from '../../../../../global/content-administration/meditation-doc';
import { nutritionSubSectionLabels } from '../../../../../global/nutrition/nutrition';
import { SUPPORTED_LANGUAGES } from '../../../../../global/translations/languages';
import { translate } from '../../../../../global/translations/translate';
import {
  type ColumnKey,
  IMPORT_DATA_TYPES,
  type ImportDataType,
  type ImportRow,
  isFlagColumn,
  isTicked,
} from '../import-rows';

const asChoices = (values: readonly string[]) => Object.fromEntries(values.map((value) => [value, value]));

/** Labels by value; nothing for a column of free text. */
function choicesOf(key: ColumnKey, collection: ImportDataType): Record<string, string> | undefined {
  switch (key) {
    case 'subSection':
      return { '': '', ...(collection === 'meditations' ? MEDITATION_SUB_SECTIONS : nutritionSubSectionLabels()) };
    case 'mediaType':
      return asChoices(['video', 'article']);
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
  const control = { 'aria-label': label, 'aria-invalid': String(!isValid) };
  const report = ({ target }: Event) => onChange((target as HTMLInputElement).value);
  if (isFlagColumn(column)) {
    const tick = ({ target }: Event) => onChange(String((target as HTMLInputElement).checked));
    return <input {...control} type="checkbox" checked={isTicked(text)} onChange={tick} />;
  }
  const choices = choicesOf(column, collection);
  if (!choices) return <input {...control} type="text" value={text} onInput={report} />;
  return (
    <select {...control} onChange={report}>
      {!Object.hasOwn(choices, text) && <option key="none" selected hidden />}
      {Object.entries(choices).map(([value, name]) => (
        <option key={`is-${value}`} value={value} selected={value === text}>
          {name}
        </option>
      ))}
    </select>
  );
}
