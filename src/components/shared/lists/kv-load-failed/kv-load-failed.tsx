import { Component, Event, type EventEmitter, Host, h, Listen, Prop } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';

/** Stands in place of what couldn't be loaded, and offers another try. */
@Component({ tag: 'kv-load-failed', styleUrl: 'kv-load-failed.css' })
export class KvLoadFailed {
  /** In place of the general sentence. */
  @Prop() labelText?: string;

  /** The member asks for another try, or the network is back. */
  @Event({ bubbles: false }) retry!: EventEmitter<void>;

  @Listen('online', { target: 'window' })
  tryAgain() {
    this.retry.emit();
  }

  render() {
    return (
      <Host role="alert">
        <kv-zero-state
          labelText={this.labelText ?? translate('LOAD_FAILED')}
          labelSubtext={translate('LOAD_FAILED_DESC')}
        >
          <ion-icon slot="icon" name="cloud-offline-outline" aria-hidden="true" />
          <ion-button slot="button" fill="outline" onClick={() => this.tryAgain()}>
            {translate('TRY_AGAIN')}
          </ion-button>
        </kv-zero-state>
      </Host>
    );
  }
}
