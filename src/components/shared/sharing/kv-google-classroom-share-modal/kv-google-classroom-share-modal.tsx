/*
 * Renders a card with a title, a description and an empty block, along with the script that fills
 * the block. No handler is attached here: the link reaches the script through the block's data
 * attributes, and the sharing itself is left to the service.
 */
import { Component, h, Prop } from '@stencil/core';
import { deployment } from '../../../../global/deployment/deployment';
import { translate } from '../../../../global/translations/translate';

/** Holds the classroom service's own share button, which its script draws into the marked block. */
@Component({ tag: 'kv-google-classroom-share-modal', styleUrl: 'kv-google-classroom-share-modal.css' })
export class KvGoogleClassroomShareModal {
  /** The link to share. */
  @Prop() url!: string;

  /** Not shown. */
  @Prop() name?: string;

  /**
   * The script finds the block by its class and reads the link from data-url, so neither may be
   * renamed. The script tag is part of the markup, so it is requested only once the modal is
   * rendered.
   */
  render() {
    return (
      <div>
        <script src={deployment.googleClassroomScriptUrl} async defer />
        <ion-card>
          <ion-card-header>
            <ion-card-title>{translate('CLASSROOM_SHARE_TITLE')}</ion-card-title>
          </ion-card-header>
          <ion-card-content>
            <ion-list>
              <ion-item lines="none">
                <ion-label>{translate('CLASSROOM_SHARE_DESC')}</ion-label>
                <div slot="end" class="g-sharetoclassroom" data-size="32" data-url={this.url} />
              </ion-item>
            </ion-list>
          </ion-card-content>
        </ion-card>
      </div>
    );
  }
}
