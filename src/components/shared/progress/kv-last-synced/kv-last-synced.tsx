import { Component, Host, h, Listen } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import { renewLastSync, stepStore } from '../../../../stores/steps';

const MINUTE_MS = 60_000;

/** When steps last came in; nothing before any did. */
@Component({ tag: 'kv-last-synced' })
export class KvLastSynced {
  private timer?: ReturnType<typeof setInterval>;

  /** The content brings the member's language, on a new device after the first steps. */
  @Listen('kvApiDataRefresh', { target: 'window' })
  renew() {
    renewLastSync();
  }

  connectedCallback() {
    renewLastSync();
    this.timer = setInterval(renewLastSync, MINUTE_MS);
  }

  disconnectedCallback() {
    clearInterval(this.timer);
  }

  render() {
    const { lastSync } = stepStore;
    return (
      <Host class="ion-text-center" hidden={!lastSync}>
        <small>
          {translate('LAST_SYNCED')}: {lastSync}
        </small>
      </Host>
    );
  }
}
