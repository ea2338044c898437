import { Component, h, Prop } from '@stencil/core';

/** A row of the portal's menu. A tap closes the menu where it lies over the page. */
@Component({ tag: 'portal-menu-item' })
export class PortalMenuItem {
  /** It stands for the page that is shown. */
  @Prop() active = false;

  /** An arrow at the end. */
  @Prop() detail = false;

  /** Without it the row is a button. */
  @Prop() href?: string;

  /** An icon of the UI kit. */
  @Prop() icon?: string;

  /** The name of one of our own icons. */
  @Prop() customIcon?: string;

  render() {
    return (
      <ion-menu-toggle autoHide={false}>
        <ion-item
          button
          lines="none"
          detail={this.detail}
          href={this.href}
          routerDirection="root"
          class={{ 'active-route': this.active }}
          aria-current={this.active ? 'page' : undefined}
        >
          {this.icon && <ion-icon slot="start" name={this.icon} aria-hidden="true" />}
          {this.customIcon && <ion-icon slot="start" src={`/assets/icons/${this.customIcon}.svg`} aria-hidden="true" />}
          <ion-label>
            <slot />
          </ion-label>
        </ion-item>
      </ion-menu-toggle>
    );
  }
}
