import { type CsvValue, toCsv } from '../csv/csv';
import { REWARD_CREDENTIAL_FIELDS } from '../organizations/organization';
import { downloadOrShare } from '../share/download-or-share';
import { mapValues } from '../utils/map-values';

const CREDENTIALS: readonly string[] = REWARD_CREDENTIAL_FIELDS;

/** A list is joined by commas, with documents in it named by their ids. Any other record is written as JSON. */
function toCell(value: unknown): CsvValue {
  if (Array.isArray(value)) return value.map((item) => toCell(item?.id ?? item)).join();
  return value && typeof value === 'object' ? JSON.stringify(value) : (value as CsvValue);
}

/** The columns are the fields of the first row, but never a credential. */
export function toReportCsv(rows: object[]): string {
  const columns = Object.keys(rows[0] ?? {}).filter((field) => !CREDENTIALS.includes(field));
  return toCsv(
    rows.map((row) => mapValues(row as Record<string, unknown>, toCell)),
    columns,
  );
}

/** Raw data for other programs, so without the mark that tells a spreadsheet the encoding. */
export const downloadRawCsv = (rows: object[], fileName: string): Promise<void> =>
  downloadOrShare(new Blob([toReportCsv(rows)], { type: 'text/csv;charset=utf-8;' }), fileName, 'Here is your report.');
