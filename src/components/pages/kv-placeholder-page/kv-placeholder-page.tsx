import { Component, Element, h, Prop } from '@stencil/core';
import { translate } from '../../../global/translations/translate';
import { closeModal } from '../../../global/ui/modals';
import { renderMenuHeader } from '../../shared/page-frames/menu-header/menu-header';

/** Stands in for a page that nobody has built yet. */
@Component({ tag: 'kv-placeholder-page' })
export class KvPlaceholderPage {
  @Element() el!: HTMLElement;

  /** The missing page's tag. */
  @Prop() page?: string;

  render() {
    const name = pageName(this.page);
    return [
      renderMenuHeader(name),
      <ion-content class="ion-padding">
        <div class="kv-page-message">
          <ion-icon name="construct-outline" aria-hidden="true" />
          <h1>{name}</h1>
          <p>{translate('PAGE_NOT_BUILT')}</p>
          {this.renderWayOn()}
        </div>
      </ion-content>,
    ];
  }

  /** A visitor's "/" ends at the welcome page, so that one can't lead back to it. */
  private renderWayOn() {
    if (this.el.closest('ion-modal')) {
      return <ion-button onClick={() => closeModal(this.el)}>{translate('CLOSE')}</ion-button>;
    }
    if (this.page === 'kv-welcome-page') return <ion-button href="/login">{translate('SIGN_IN')}</ion-button>;
    return (
      <ion-button href="/" routerDirection="back">
        {translate('TO_THE_START')}
      </ion-button>
    );
  }
}

/** "kv-edit-profile-page" becomes "Edit profile". */
function pageName(tag = 'this page'): string {
  const words = tag.replace(/^kv-|-page$/g, '').replaceAll('-', ' ');
  return words.charAt(0).toUpperCase() + words.slice(1);
}
