/*
 * Lists the promos live and offers an action sheet for the one that is tapped. Listening starts
 * when the page is connected and ends when it is disconnected, and each answer replaces `promos`,
 * which draws the list again. Viewing and editing open further pages, and the add button opens the
 * same editor without a promo.
 */
import { Component, Element, h, State } from '@stencil/core';
import { deployment } from '../../../../global/deployment/deployment';
import { PageReads } from '../../../../global/pages/page-reads';
import type { Promo } from '../../../../global/promos/promo';
import { listenPromos } from '../../../../global/promos/promo-documents';
import { pushPage } from '../../../../global/routing/go-to';
import { copyToClipboard } from '../../../../global/share/copy-to-clipboard';
import { translate } from '../../../../global/translations/translate';
import { presentActionSheet } from '../../../../global/ui/action-sheet';
import { renderBackToolbar } from '../../../shared/page-frames/back-header/back-header';
import { openEditor } from '../kit/open-editor';
import { renderPlainList, writeListDay } from '../kit/plain-list';

const editPromo = (promo?: Promo) => openEditor('kv-edit-promo-page', { promo });

/**
 * An id can be typed freely, so it is encoded to stay one part of the path: `a/b` becomes `a%2Fb`.
 */
const copyPromoLink = ({ promoId }: Promo) =>
  copyToClipboard({
    text: `${deployment.productionAppUrl}/promo/${encodeURIComponent(promoId ?? '')}`,
    showSuccessToast: false,
  });

/** Staff's list of promos. */
@Component({ tag: 'kv-view-promos-page', styleUrl: '../kit/plain-list.css' })
export class KvViewPromosPage {
  @Element() el!: HTMLElement;

  /**
   * Undefined until the first answer, which differs from an empty list.
   */
  @State() promos?: Promo[];

  private reads = new PageReads(this);

  connectedCallback() {
    this.reads.live<Promo[]>('promos', listenPromos, (promos) => (this.promos = promos));
  }

  disconnectedCallback() {
    this.reads.end();
  }

  /**
   * Viewing and editing are given as `data`, a function that the sheet hands back and that runs
   * once the sheet has been answered. Copying is a `handler` instead, which runs within the tap.
   */
  private async showOptions(promo: Promo) {
    const view = () => pushPage(this.el, 'kv-promo-page', { promoId: promo.promoId ?? undefined, preview: true });
    const go = await presentActionSheet<() => unknown>({
      buttons: [
        { text: 'View Promo', icon: 'eye', data: view },
        // Browsers let a page copy only while the tap is fresh.
        { text: 'Copy Promo Link', icon: 'link', handler: () => void copyPromoLink(promo) },
        { text: 'Edit Promo', icon: 'pencil', data: () => editPromo(promo) },
        { text: translate('CANCEL'), icon: 'close', role: 'cancel' },
      ],
    });
    // Copying and cancelling carry no `data`, so there is nothing left to run for them.
    await go?.();
  }

  private renderRow = (promo: Promo) => (
    <ion-item key={promo.promoId ?? undefined} button detail={false} onClick={() => this.showOptions(promo)}>
      <ion-label>
        <div class="name">{promo.promoId}</div>
        <div class="kv-quiet">{promo.expires ? `Expires on ${writeListDay(promo.expires)}` : 'No expiration'}</div>
      </ion-label>
    </ion-item>
  );

  render() {
    return [
      <ion-header>{renderBackToolbar('Promos', '/settings')}</ion-header>,
      renderPlainList({ rows: this.promos, reads: this.reads, renderRow: this.renderRow, onAdd: () => editPromo() }),
    ];
  }
}
