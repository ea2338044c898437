import { Component, Host, h, Prop } from '@stencil/core';
import { ToolbarBackground } from './toolbar-background';

/** The toolbar over a picture header: transparent until the picture has been scrolled away. */
@Component({ tag: 'kv-scroll-away-header', styleUrl: 'scroll-away-bar.css' })
export class KvScrollAwayHeader {
  /** Address of the picture behind the toolbar. */
  @Prop() headerBackground?: string;

  /** `applyScrollAwayHeader` sets it. */
  @Prop() showToolbar = false;

  render() {
    return (
      <Host class={{ 'show-toolbar': this.showToolbar }}>
        <ion-header class="ion-no-border">
          <slot />
          <ToolbarBackground image={this.headerBackground} />
        </ion-header>
      </Host>
    );
  }
}
