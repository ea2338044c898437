/*
 * Lets an administrator pick a CSV file, parses it in the browser and sends the rows to a cloud
 * function. The answer is handed to whoever opened the modal by closing it with that value. On
 * failure the modal stays open and shows the error, so another file can be tried.
 */
import { Component, Element, Host, h, Prop } from '@stencil/core';
import { callCloudFunction } from '../../../../../global/cloud/call-cloud-function';
import { downloadTemplate, parseCsv } from '../../../../../global/csv/csv';
import { readTextFile } from '../../../../../global/csv/read-text-file';
import { translate } from '../../../../../global/translations/translate';
import { whileLoading } from '../../../../../global/ui/loading';
import { closeModal } from '../../../../../global/ui/modals';
import { renderCsvImport, showFailure } from '../../../../shared/inputs/csv-import';
import { renderCancelToolbar } from '../people-parts';

/** The backend knows the columns by these headers, in every language. */
const TEMPLATE = {
  'First Name': 'Alex',
  'Last Name': 'Sample',
  Email: 'alex@company.example',
  'Employee ID': '12345A',
};

/** Uploads the list of those who may sign up. Closes with the backend's answer, or with false. */
@Component({ tag: 'add-eligibility-file-modal' })
export class AddEligibilityFileModal {
  @Element() el!: HTMLElement;

  /** The source name of the organisation's eligibility files. */
  @Prop() bucket!: string;

  /**
   * Reading, parsing and uploading all happen within the try, so an unreadable file is reported in
   * the same way as a failed call.
   */
  private async upload(file: File) {
    try {
      // The loading state covers reading and parsing too, because the arguments are worked out
      // inside the callback.
      const answer = await whileLoading(async () =>
        callCloudFunction(
          'uploadEligibilityFileFromApp',
          { csvJson: parseCsv(await readTextFile(file)), bucketSource: this.bucket, filename: file.name },
          { isLong: true },
        ),
      );
      // Reached only when the call has succeeded; the opener can tell this answer from the false
      // that cancelling gives.
      await closeModal(this.el, answer);
    } catch (error) {
      await showFailure(error);
    }
  }

  render() {
    return (
      <Host>
        <ion-header>{renderCancelToolbar(translate('ELIGIBILITY_FILE'), () => closeModal(this.el, false))}</ion-header>
        <ion-content>
          {renderCsvImport({
            text: translate('ELIGIBILITY_FILE_DESC'),
            onFile: (file) => this.upload(file),
            // The template is a file with the headers and one sample row, built from the same keys
            // that the backend expects.
            onTemplate: () => downloadTemplate(TEMPLATE, 'kavora-members.csv'),
          })}
        </ion-content>
      </Host>
    );
  }
}
