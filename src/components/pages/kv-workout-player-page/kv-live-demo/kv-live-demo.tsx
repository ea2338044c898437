/*
 * Explains the live mode in a modal and hands back the member's choice. Either footer button goes
 * through the same method, which closes the modal with an object holding `goLive`. The opener
 * waits for that answer and takes a missing one as a no.
 */
import { Component, Element, h } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import { closeModal } from '../../../../global/ui/modals';

/** Says what the camera is for before the browser asks for it. Closes with `goLive`. */
@Component({ tag: 'kv-live-demo', styleUrl: 'kv-live-demo.css' })
export class KvLiveDemo {
  @Element() el!: HTMLKvLiveDemoElement;

  /**
   * Cancelling closes with `goLive: false`, and does not leave the answer out.
   */
  private dismiss(goLive: boolean) {
    void closeModal(this.el, { goLive });
  }

  render() {
    return [
      <ion-content class="ion-padding">
        <img src="/assets/img/live-demo-video-poster.jpg" alt="" />
        <h2>{translate('LIVE_HEADING')}</h2>
        <p>{translate('LIVE_DESCRIPTION')}</p>
        <p class="kv-quiet">{translate('LIVE_PRO_TIP')}</p>
      </ion-content>,
      <ion-footer class="footer-cta no-animation ion-no-border">
        <ion-button fill="outline" color="medium" onClick={() => this.dismiss(false)}>
          {translate('CANCEL')}
        </ion-button>
        <ion-button onClick={() => this.dismiss(true)}>{translate('START_LIVE')}</ion-button>
      </ion-footer>,
    ];
  }
}
