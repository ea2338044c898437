import { Component, h, Prop } from '@stencil/core';

/** Stands in for a page that nobody has built yet. */
@Component({ tag: 'kv-placeholder-page' })
export class KvPlaceholderPage {
  /** The missing page's tag. */
  @Prop() page?: string;

  render() {
    const name = pageName(this.page);
    return [
      <ion-header>
        <ion-toolbar>
          <ion-buttons slot="start">
            <ion-menu-button />
          </ion-buttons>
          <ion-title>{name}</ion-title>
        </ion-toolbar>
      </ion-header>,
      <ion-content class="ion-padding">
        <div class="kv-page-message">
          <ion-icon name="construct-outline" aria-hidden="true" />
          <h1>{name}</h1>
          <p>We are still building this page. Thank you for your patience!</p>
          <ion-button href="/" routerDirection="back">
            Back to the start
          </ion-button>
        </div>
      </ion-content>,
    ];
  }
}

/** "kv-edit-profile-page" becomes "Edit profile". */
function pageName(tag = 'this page'): string {
  const words = tag.replace(/^kv-|-page$/g, '').replaceAll('-', ' ');
  return words.charAt(0).toUpperCase() + words.slice(1);
}
