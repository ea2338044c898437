/** What the screens share that take a list as a CSV file, filled in from a template. */
import { h } from '@stencil/core';
import { failureText } from '../../../global/cloud/failure-text';
import { translate } from '../../../global/translations/translate';
import { showAlert } from '../../../global/ui/alert';
import { chooseFile } from '../../../global/ui/choose-file';

/** Tells what the file or the backend had against it. */
export function showFailure(error: unknown): Promise<void> {
  console.error(error);
  return showAlert(translate('THERE_WAS_AN_ERROR'), failureText(error));
}

interface CsvImport {
  text?: string;
  /** Asked before the file chooser opens. */
  mayChoose?: () => Promise<boolean>;
  onFile: (file: File) => void;
  onTemplate: () => void;
}

export function renderCsvImport({ text, mayChoose, onFile, onTemplate }: CsvImport) {
  const choose = async () => {
    if (mayChoose && !(await mayChoose())) return;
    const file = await chooseFile('.csv');
    if (file) onFile(file);
  };
  return (
    <kv-zero-state key="import" labelSubtext={text}>
      <ion-icon slot="icon" name="cloud-upload-outline" aria-hidden="true" />
      <div slot="button">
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
