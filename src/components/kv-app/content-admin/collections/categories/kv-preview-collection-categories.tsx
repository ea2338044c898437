/*
 * Shows the home page's categories below a row naming the current environment. The page holds no
 * state and no edits of its own: the categories come from a child element.
 */
import { Component, Element, h } from '@stencil/core';
import { kvApi } from '../../../../../global/content/content-client';
import { type DeployEnvironment, ENV_LABEL_BY_ENV } from '../../../../../global/content-administration/environments';
import { leavePage } from '../../../../../global/pages/leave-page';
import { translate } from '../../../../../global/translations/translate';
import { showAlert } from '../../../../../global/ui/alert';
import { renderBackToolbar } from '../../../../shared/page-frames/back-header/back-header';

/** The home page's categories as members of this environment have them: what was deployed, not what is being edited. */
@Component({ tag: 'kv-preview-collection-categories' })
export class KvPreviewCollectionCategories {
  @Element() el!: HTMLElement;

  /**
   * Serves both Cancel and Save, since there is nothing on this page to write.
   */
  private close = () => leavePage(this.el, '/collection-category-admin');

  render() {
    // The environment's label is looked up while rendering, and kvApi is not component state, so a
    // change of environment does not redraw the row by itself. Tapping the row only says where to
    // change it.
    return [
      <ion-header>
        {renderBackToolbar('Collection Categories Preview', '/collection-admin', [
          <ion-button onClick={this.close}>{translate('CANCEL')}</ion-button>,
          <ion-button color="primary" onClick={this.close}>
            {translate('SAVE')}
          </ion-button>,
        ])}
      </ion-header>,
      <ion-content>
        <ion-item
          button
          detail={false}
          lines="full"
          onClick={() => showAlert('Super Admins: change environment in settings')}
        >
          <ion-label>Environment</ion-label>
          <span slot="end">{ENV_LABEL_BY_ENV[kvApi.env as DeployEnvironment]}</span>
        </ion-item>
        <kv-collection-categories />
      </ion-content>,
    ];
  }
}
