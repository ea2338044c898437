/*
 * Fills an editable table from a CSV file or by hand and saves its rows in order. Each row is
 * wrapped in a line with a stable key, and edits and removals find their line by that key.
 * Rendering turns lines into sheet rows, and one invalid field is enough to disable the save
 * button. A save keeps just the lines that were not stored, each with its reason, and closes the
 * modal when none is left.
 */
import { Component, Element, h, Prop, State } from '@stencil/core';
import { kvApi } from '../../../../../global/content/content-client';
import { downloadTemplate } from '../../../../../global/csv/csv';
import { readTextFile } from '../../../../../global/csv/read-text-file';
import { translate } from '../../../../../global/translations/translate';
import { confirmAction } from '../../../../../global/ui/alert';
import { askBeforeDiscarding } from '../../../../../global/ui/ask-before-discarding';
import { presentLoading, whileLoading } from '../../../../../global/ui/loading';
import { closeModal } from '../../../../../global/ui/modals';
import { renderCsvImport, showFailure } from '../../../../shared/inputs/csv-import';
import { submitting } from '../../../../shared/inputs/form/form';
import { keepRow, renderSheet, type SheetRow } from '../../../../shared/tables/sheet';
import {
  type Column,
  collectionOf,
  columnsOf,
  countInvalidFields,
  type ImportDataType,
  type ImportRow,
  isFieldValid,
  newImportRow,
  parseImportFile,
  TEMPLATE_ROW,
} from '../import-rows';
import { saveImportRow } from '../save-import-row';
import { renderCell } from './import-cell';

interface Line {
  /** Keeps a line's controls with it when one above is removed. */
  key: number;
  row: ImportRow;
  /** Why the last save left it in the table. */
  reason?: string;
}

/** Adds or updates many meditations or learning-library items at once, from a file or typed into a table. */
@Component({ tag: 'kv-upload-multiple-firestore-data', styleUrl: '../../../../shared/tables/sheet.css' })
export class KvUploadMultipleFirestoreData {
  @Element() el!: HTMLElement;

  /** The collection of the rows that name none. */
  @Prop() dataType: ImportDataType = 'learningLibrary';

  @State() data: Line[] = [];

  /**
   * Counts up and is not reset when a file replaces the table, so a new line can't take the key of
   * an old one.
   */
  private nextKey = 0;

  componentWillLoad() {
    // The check reads the data when it is called, not now. After a complete save the table is
    // already empty, so it finds nothing to lose.
    askBeforeDiscarding(this.el, () => this.data.length > 0);
  }

  private toLine = (row: ImportRow): Line => ({ key: this.nextKey++, row });

  /**
   * Resolves to true at once for an empty table; the question is put just when there are lines to
   * replace.
   */
  private promptCSV = async () =>
    !this.data.length ||
    confirmAction({
      header: translate('REPLACE_TABLE'),
      message: translate('REPLACE_TABLE_DESC'),
      confirm: translate('YES_IMPORT'),
    });

  private onFileChange = (file: File) =>
    whileLoading(async () => {
      // The assignment comes last: a file that can't be read or parsed leaves the present table as
      // it was, and the failure goes to showFailure.
      this.data = parseImportFile(await readTextFile(file)).map(this.toLine);
    }).catch(showFailure);

  private addRow = () => {
    this.data = [...this.data, this.toLine(newImportRow(this.dataType, kvApi.language))];
  };

  private change(key: number, cells: ImportRow) {
    // Builds a new array, since Stencil renders again on a new reference and not on a change
    // inside the old one. Lines with another key keep their identity. An edited line keeps its
    // reason until the next save.
    this.data = this.data.map((line) => (line.key === key ? { ...line, row: { ...line.row, ...cells } } : line));
  }

  /** One after another: a translation needs the document that a line above it makes. */
  private saveContent = submitting(async () => {
    const left: Line[] = [];
    await whileLoading(async () => {
      for (const [index, line] of this.data.entries()) {
        // Shows the position from one: the third of 40 lines reads "3 / 40".
        await presentLoading({ message: `${index + 1} / ${this.data.length}` });
        const reason = await saveImportRow(line.row, this.dataType);
        // A reason means that the row is not known to be stored. The new reason replaces one from
        // an earlier save, and lines without a reason drop out, so saving again sends just what is
        // left.
        if (reason) left.push({ ...line, reason });
      }
    });
    // Has to come before the closing, as the check set up in componentWillLoad looks at this list.
    // With 40 lines of which 2 were refused, those 2 stay and the modal remains open.
    this.data = left;
    if (!left.length) await closeModal(this.el);
  });

  /**
   * The number counts from one and is part of each cell's label. Removing a line above shifts it,
   * which is why render also hands the index to keepRow.
   */
  private toSheetRow({ key, row, reason }: Line, number: number, columns: Column[]): SheetRow {
    const collection = collectionOf(row, this.dataType);
    const cells = columns.map((header) => {
      const { key: column } = header;
      const isValid = isFieldValid(header, row[column]);
      const onChange = (text: string) => this.change(key, { [column]: text });
      return renderCell({ row, column, collection, label: `${column}, row ${number}`, isValid, onChange });
    });
    // Filters by key, not by position, so the right line goes even when others above it were
    // removed before.
    const removeRow = () => (this.data = this.data.filter((line) => line.key !== key));
    // That column lies beyond the screen's edge, and "Save Data" waits for it.
    const isDated = isFieldValid({ key: 'releaseDate', required: false }, row.releaseDate);
    // A release date that fails the check takes precedence over the reason from the last save.
    return { key, cells, removeRow, complaint: isDated ? reason : `"${row.releaseDate}" is no release date.` };
  }

  render() {
    const { data, dataType } = this;
    const columns = columnsOf(dataType);
    // Counts over the same columns that the table shows, and a count above zero disables the save
    // button.
    const invalidFields = countInvalidFields(
      data.map(({ row }) => row),
      columns,
    );
    return [
      <ion-header>
        <ion-toolbar>
          <ion-buttons slot="start">
            <ion-button onClick={() => closeModal(this.el)}>{translate('CANCEL')}</ion-button>
          </ion-buttons>
          <ion-title>Add {dataType}</ion-title>
        </ion-toolbar>
      </ion-header>,
      <ion-content>
        {renderSheet(
          columns.map(({ key }) => key),
          data.map((line, index) => keepRow(line, [index], () => this.toSheetRow(line, index + 1, columns))),
        )}
        <ion-item button detail={false} lines="none" onClick={this.addRow}>
          <ion-icon slot="start" name="add-circle" color="primary" aria-hidden="true" />
          <ion-label>Add {dataType}</ion-label>
        </ion-item>
        {renderCsvImport({
          mayChoose: this.promptCSV,
          onFile: this.onFileChange,
          onTemplate: () => downloadTemplate(TEMPLATE_ROW, 'kavora-data.csv'),
        })}
      </ion-content>,
      <ion-footer>
        <ion-toolbar>
          <ion-button class="ion-margin" expand="block" disabled={invalidFields > 0} onClick={this.saveContent}>
            Save Data
          </ion-button>
        </ion-toolbar>
      </ion-footer>,
    ];
  }
}
