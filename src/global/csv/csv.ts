/** The one reader and writer of CSV files. */

import Papa from 'papaparse';
import { download, downloadOrShare } from '../share/download-or-share';
import { translate } from '../translations/translate';

export type CsvValue = string | number | boolean | null | undefined;

/** Cells by the text of their column's header. */
export type CsvRow = Record<string, CsvValue>;

/** A row as it was read. A short line lacks the last cells. */
export type FileRow = Partial<Record<string, string>>;

/**
 * A spreadsheet runs a cell that begins so as a formula. Where its lists are separated by ";", as in German, a cell also
 * begins after one, and with each line: the quotation mark before the text then stands within a cell. The parser's own
 * pattern misses texts of several lines.
 */
const FORMULA = /((?:^|;\s*)"*)(?=[=+\-@\t]|\r(?!\n))/gm;

/** Without it, spreadsheets guess the encoding and break every umlaut. */
const BYTE_ORDER_MARK = '\uFEFF';

/** Never an exponent, and none of the noise that sums of fractions carry. */
const PLAIN_DECIMAL = new Intl.NumberFormat('en-US', { useGrouping: false, maximumFractionDigits: 10 });

function toCell(value: CsvValue): string {
  if (typeof value === 'number') return Number.isFinite(value) ? PLAIN_DECIMAL.format(value) : '';
  const text = String(value ?? '');
  return text.replace(FORMULA, "$1'");
}

/** The columns are those of any row, in the order first met, unless `headers` names them. */
export function toCsv(rows: CsvRow[], headers = [...new Set(rows.flatMap(Object.keys))]): string {
  if (!headers.length) return '';
  const lines = [headers, ...rows.map((row) => headers.map((header) => row[header]))];
  return Papa.unparse(lines.map((line) => line.map(toCell)));
}

/** A first line that tells spreadsheets, and no reader, what separates the cells. */
const SEPARATOR_LINE = /^sep=(.)\r?\n/i;

/** Throws for a quotation mark that is never closed, which would swallow the lines after it. */
export function parseCsv(text: string): FileRow[] {
  const [line = '', delimiter] = SEPARATOR_LINE.exec(text) ?? [];
  const { data, errors } = Papa.parse<FileRow>(text.slice(line.length), {
    header: true,
    skipEmptyLines: 'greedy',
    delimiter,
  });
  if (errors.some(({ type }) => type === 'Quotes')) throw new Error(translate('CSV_OPEN_QUOTATION_MARK'));
  return data;
}

const plainHeader = (header: string) => header.trim().toLowerCase();

/** What stands under a header, whose capitals people type their own way. Nothing where the file lacks the column. */
export const cellUnder = (row: FileRow, header: string): string | undefined =>
  Object.entries(row).find(([typed]) => plainHeader(typed) === plainHeader(header))?.[1];

/** A file to fill in and import, with one row as an example. It is downloaded on phones too, never shared. */
export const downloadTemplate = (sample: CsvRow, fileName: string): void =>
  download(new Blob([toCsv([sample])], { type: 'text/csv;charset=utf-8;' }), fileName);

/** Saves a text that is CSV already. */
export function downloadOrShareCsv(text: string, fileName: string): Promise<void> {
  const file = new Blob([BYTE_ORDER_MARK, text.replace(/\r?\n/g, '\r\n')], { type: 'text/csv' });
  return downloadOrShare(file, fileName, translate('HERE_IS_YOUR_REPORT'));
}

/** The name gets its ".csv" here. */
export const downloadReportCsv = (rows: CsvRow[], fileName: string, headers?: string[]): Promise<void> =>
  downloadOrShareCsv(toCsv(rows, headers), fileName.endsWith('.csv') ? fileName : `${fileName}.csv`);
