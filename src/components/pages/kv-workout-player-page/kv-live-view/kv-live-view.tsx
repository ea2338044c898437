import { Component, h, State } from '@stencil/core';
import { trackEvent } from '../../../../global/analytics/analytics';
import { translate } from '../../../../global/translations/translate';
import { startCamera } from './live-camera';

/** The member's own picture, as in a mirror. The camera is on for as long as the element is in the page. */
@Component({ tag: 'kv-live-view', styleUrl: 'kv-live-view.css' })
export class KvLiveView {
  @State() hasFailed = false;

  private video?: HTMLVideoElement;
  private stopStreaming?: () => void;

  connectedCallback() {
    this.stopStreaming = startCamera(this.show, () => (this.hasFailed = true));
  }

  disconnectedCallback() {
    this.stopStreaming?.();
  }

  private show = (stream: MediaStream) => {
    if (this.video) this.video.srcObject = stream;
    void trackEvent('started_live_player');
  };

  render() {
    if (this.hasFailed) return <p role="alert">{translate('LIVE_CAMERA_UNAVAILABLE')}</p>;
    return <video autoplay muted playsInline ref={(video) => (this.video = video)} />;
  }
}
