import { Component, Host, h, Prop, State } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';

/** Names the partner by its logo. Until that has loaded, and where there is none, it shows nothing. */
@Component({ tag: 'kv-sponsor-logo', styleUrl: 'kv-sponsor-logo.css' })
export class KvSponsorLogo {
  @Prop() src!: string;

  /** What a screen reader says for the logo. */
  @Prop() name?: string;

  @State() isLoaded = false;

  render() {
    return (
      <Host hidden={!this.isLoaded}>
        <span>{translate('PARTNERSHIP_WITH')}</span>
        <img src={this.src} alt={this.name ?? ''} onLoad={() => (this.isLoaded = true)} />
      </Host>
    );
  }
}
