/*
 * Draws a QR code of a workout log's link and offers the same link through the share button. The
 * code is made before the first render, from the id the modal was opened with, and the view is
 * reported once after it.
 */
import { Component, Element, h, Prop, State } from '@stencil/core';
import QRCode from 'qrcode';
import { AnalyticsEvent, trackEvent } from '../../../../global/analytics/analytics';
import { shareLink } from '../../../../global/share/share-link';
import { translate } from '../../../../global/translations/translate';
import { closeModal } from '../../../../global/ui/modals';
import { groupWorkoutLink } from '../../../../global/workout-logs/workout-log-qr';
import { renderIconButton } from '../../page-frames/back-header/back-header';

/** The code that somebody who trained along scans to get the same log. */
@Component({ tag: 'kv-qr-code-modal', styleUrl: 'kv-qr-code-modal.css' })
export class KvQrCodeModal {
  /**
   * Tells closeModal which modal to close.
   */
  @Element() host!: HTMLElement;

  @Prop() workoutLogId!: string;

  @State() code?: string;

  /**
   * Stencil waits for this promise before it renders, so the image has its source from the start.
   * It runs once, so the id must be set when the modal is created.
   */
  async componentWillLoad() {
    const drawing = await QRCode.toString(groupWorkoutLink(this.workoutLogId), { type: 'svg', margin: 2 });
    // SVG text holds characters such as # that would cut a data URL short, so it is encoded.
    this.code = `data:image/svg+xml,${encodeURIComponent(drawing)}`;
  }

  componentDidLoad() {
    void trackEvent(AnalyticsEvent.viewed_workout_log_share_page);
  }

  /**
   * An arrow function, because it is handed over as a bare handler and must keep its this.
   */
  private share = () =>
    shareLink({
      shareTitle: 'Kavora',
      shareText: translate('WANT_CREDIT_FOR_WORKOUT'),
      url: groupWorkoutLink(this.workoutLogId),
    });

  render() {
    return [
      <header>
        <ion-buttons>{renderIconButton('close', translate('CLOSE'), () => closeModal(this.host))}</ion-buttons>
        <kv-logo />
        <ion-buttons>{renderIconButton('share-social', translate('SHARE'), this.share)}</ion-buttons>
      </header>,
      <h2>{translate('SCAN_WORKOUT_LOG_QR_TITLE')}</h2>,
      <img src={this.code} alt={groupWorkoutLink(this.workoutLogId)} />,
      <p>{translate('SCAN_WORKOUT_LOG_QR_DESC')}</p>,
    ];
  }
}
