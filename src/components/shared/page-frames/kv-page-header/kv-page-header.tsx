import { Component, Host, h, Prop } from '@stencil/core';
import { renderBackButton } from '../back-header/back-header';
import { renderMenuButton } from '../menu-header/menu-header';

/** Directly inside the kit's button group, what names a slot would be hidden: the group has none of that name. */
const renderButtonSlot = (name: string) => (
  <div>
    <slot name={name} />
  </div>
);

/**
 * A picture with a title at the top of a page.
 *
 * @slot - Under the titles.
 * @slot buttons-start - In place of the menu and back buttons.
 * @slot buttons-end - At the end of the toolbar.
 */
@Component({ tag: 'kv-page-header', styleUrl: 'kv-page-header.css' })
export class KvPageHeader {
  @Prop() headerTitle?: string;

  @Prop() headerSubTitle?: string;

  /** Address of the picture. */
  @Prop() background?: string;

  /** Where the back button leads when there is no way back. */
  @Prop() defaultBackHref?: string;

  /** A menu button in place of the back button. */
  @Prop() showMenu = false;

  @Prop() showLogo = false;

  /** Darkens the picture once more. */
  @Prop() showOverlay = false;

  private renderStart() {
    if (this.showMenu) return renderMenuButton();
    if (this.defaultBackHref) return renderBackButton(this.defaultBackHref);
    return renderButtonSlot('buttons-start');
  }

  render() {
    return (
      <Host>
        <div
          class="background"
          style={{ backgroundImage: this.background && `url(${JSON.stringify(this.background)})` }}
        />
        {this.showOverlay && <div class="overlay" />}
        <ion-toolbar>
          <ion-buttons slot="start">{this.renderStart()}</ion-buttons>
          {this.showLogo && <kv-logo color="#FFF" />}
          <ion-buttons slot="end">{renderButtonSlot('buttons-end')}</ion-buttons>
        </ion-toolbar>
        <div class="titles">
          {this.headerTitle && <h1 class={{ 'has-subtitle': Boolean(this.headerSubTitle) }}>{this.headerTitle}</h1>}
          {this.headerSubTitle && <p>{this.headerSubTitle}</p>}
          <slot />
        </div>
      </Host>
    );
  }
}
