/*
 * Draws the heading of a card and up to two buttons, and leaves the actual export to whoever
 * listens. The info button hands the card's texts to a popover. The export button first asks in a
 * popover of its own and then emits `exportCard` with the title, so this component needs to know
 * nothing about pictures or about the card around it.
 */
import { Component, Event, type EventEmitter, Host, h, Prop } from '@stencil/core';
import type { ReportDateRange } from '../../../../../global/date-range/date-range';
import { formatDateRangeShort } from '../../../../../global/date-range/format-date-range';
import { translate } from '../../../../../global/translations/translate';
import { presentPopover } from '../../../../../global/ui/popover';
import { renderIconButton } from '../../../../shared/page-frames/back-header/back-header';

/** The title and period of a dashboard's card, with what explains the card and what saves it. */
@Component({ tag: 'dashboard-card-header', styleUrl: 'dashboard-card-header.css' })
export class DashboardCardHeader {
  @Prop() cardTitle = '';

  /** Stands in place of the period. */
  @Prop() cardSubtitle?: string;

  @Prop() dateRange?: ReportDateRange;

  /** The name of the group that the card is about. */
  @Prop() filterByGroup?: string;

  @Prop() infoButton = false;
  @Prop() exportButton = false;
  @Prop() cardInfoMessage?: string;
  @Prop() cardInfoMessageSubtitle?: string;

  /** The card is wanted as a picture. The detail is its title. */
  @Event() exportCard!: EventEmitter<string>;

  /**
   * An arrow function in a field keeps `this` when it is handed over as a click handler. The keys
   * of `texts` have to match the props of `portal-info-popover`.
   */
  private showInfo = (event: MouseEvent) => {
    const { cardTitle, cardInfoMessage, cardInfoMessageSubtitle } = this;
    const texts = { cardTitle, cardInfoMessage, cardInfoMessageSubtitle };
    void presentPopover('portal-info-popover', texts, { event, side: 'bottom', alignment: 'center' });
  };

  private offerExport = async (event: MouseEvent) => {
    const kvPopoverOptions = [{ value: 'image', displayName: translate('DOWNLOAD_IMAGE') }];
    // The promise gives the value of the chosen entry. There is a single entry, so it is enough to
    // test that something was chosen.
    const isWanted = await presentPopover<string>('kv-popover', { kvPopoverOptions }, { event, alignment: 'end' });
    if (isWanted) this.exportCard.emit(this.cardTitle);
  };

  render() {
    // Empty parts drop out before the joining, so no separator is left over: the group "Sales"
    // with an empty period gives "Sales", and neither of them gives an empty text.
    const scope = [this.filterByGroup, formatDateRangeShort(this.dateRange)].filter(Boolean).join(' | ');
    // html2canvas skips elements marked `data-html2canvas-ignore`, which keeps the buttons out of
    // a picture that it draws of the card.
    return (
      <Host>
        <div class="row">
          <h2 class="kv-section-title">{this.cardTitle}</h2>
          <ion-buttons data-html2canvas-ignore>
            {this.infoButton &&
              renderIconButton('information-circle-outline', `${translate('INFO')}: ${this.cardTitle}`, this.showInfo)}
            {this.exportButton &&
              renderIconButton('ellipsis-vertical', `${translate('EXPORT')}: ${this.cardTitle}`, this.offerExport)}
          </ion-buttons>
        </div>
        <p class="kv-quiet">{this.cardSubtitle || scope}</p>
      </Host>
    );
  }
}
