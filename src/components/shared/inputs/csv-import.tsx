/** Lists of people come in as CSV files, filled in from a template. */
import { h } from '@stencil/core';
import Papa from 'papaparse';
import { toCsv } from '../../../global/csv/csv';
import { download } from '../../../global/share/download-or-share';
import { translate } from '../../../global/translations/translate';
import { showAlert } from '../../../global/ui/alert';

/** Cells by the text of their column's header. A short line lacks the last ones. */
export type FileRow = Partial<Record<string, string>>;

export const parseCsv = (text: string): FileRow[] =>
  Papa.parse<FileRow>(text, { header: true, skipEmptyLines: 'greedy' }).data;

export const downloadTemplate = (sample: FileRow): void =>
  download(new Blob([toCsv([sample])], { type: 'text/csv;charset=utf-8;' }), 'kavora-members.csv');

/** Tells what the file or the backend had against it. */
export function showFailure(error: unknown): Promise<void> {
  console.error(error);
  return showAlert(translate('THERE_WAS_AN_ERROR'), error instanceof Error ? error.message : String(error));
}

interface CsvImport {
  text?: string;
  /** Asked before the file chooser opens. */
  mayChoose?: () => Promise<boolean>;
  onFile: (file: File) => void;
  onTemplate: () => void;
}

export function renderCsvImport({ text, mayChoose, onFile, onTemplate }: CsvImport) {
  const choose = async ({ currentTarget }: Event) => {
    const chooser = (currentTarget as Element).parentElement?.querySelector('input');
    if (!mayChoose || (await mayChoose())) chooser?.click();
  };
  const take = ({ currentTarget }: Event) => {
    const chooser = currentTarget as HTMLInputElement;
    const file = chooser.files?.[0];
    // Or choosing the same file again would be no change.
    chooser.value = '';
    if (file) onFile(file);
  };
  return (
    <kv-zero-state key="import" labelSubtext={text}>
      <ion-icon slot="icon" name="cloud-upload-outline" aria-hidden="true" />
      <div slot="button">
        <input type="file" accept=".csv" hidden onChange={take} />
        <ion-button fill="outline" onClick={choose}>
          {translate('IMPORT_CSV')}
        </ion-button>
        <ion-button fill="outline" onClick={onTemplate}>
          {translate('DOWNLOAD_TEMPLATE')}
        </ion-button>
      </div>
    </kv-zero-state>
  );
}
