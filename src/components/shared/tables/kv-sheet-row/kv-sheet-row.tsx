import { Component, Host, h, Prop } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';

/** A row of `renderSheet`. As a component, it lets a key draw the row that is typed in and none of the hundreds around it. */
@Component({ tag: 'kv-sheet-row', styleUrl: 'kv-sheet-row.css' })
export class KvSheetRow {
  /** Its place in the sheet, from 1 on. */
  @Prop() number!: number;

  /** What its cells hold. As long as this is the same list, nothing is drawn. */
  @Prop() cells!: unknown[];

  /** Takes the row out of the sheet. */
  @Prop() removeRow!: () => void;

  /** What is wrong with the row as a whole. It stands below it. */
  @Prop() complaint?: string;

  render() {
    const { number, cells, complaint } = this;
    return (
      <Host role="rowgroup">
        <tr>
          <td>
            <ion-button
              fill="clear"
              size="small"
              color="danger"
              aria-label={`${translate('REMOVE')} ${number}`}
              onClick={() => this.removeRow()}
            >
              <ion-icon slot="icon-only" name="remove-circle-outline" aria-hidden="true" />
            </ion-button>
          </td>
          {cells.map((cell) => (
            <td>{cell}</td>
          ))}
        </tr>
        {complaint && (
          <tr class="complaint">
            <td />
            <td colSpan={cells.length}>
              <span role="alert">{complaint}</span>
            </td>
          </tr>
        )}
      </Host>
    );
  }
}
