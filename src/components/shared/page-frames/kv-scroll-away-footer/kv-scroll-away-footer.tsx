import { Component, Host, h, Prop } from '@stencil/core';
import { ToolbarBackground } from '../kv-scroll-away-header/toolbar-background';

/** The twin of `kv-scroll-away-header` at the bottom of a page. */
@Component({ tag: 'kv-scroll-away-footer', styleUrl: '../kv-scroll-away-header/scroll-away-bar.css' })
export class KvScrollAwayFooter {
  /** Address of the picture behind the toolbar. */
  @Prop() headerBackground?: string;

  @Prop() showToolbar = false;

  render() {
    return (
      <Host class={{ 'show-toolbar': this.showToolbar }}>
        <ion-footer class="ion-no-border">
          <slot />
          <ToolbarBackground image={this.headerBackground} />
        </ion-footer>
      </Host>
    );
  }
}
