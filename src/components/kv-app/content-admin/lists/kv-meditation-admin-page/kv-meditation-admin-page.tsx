/*
 * Shows the meditations list to Kavora admins and a short notice to everybody else. The admin flag
 * is mapped from the app store while the page is attached, so a change of sign-in swaps one for
 * the other without a reload. A help text in the header opens and closes with the pointer or the
 * focus.
 */
import { Component, h, State } from '@stencil/core';
import { deployment } from '../../../../../global/deployment/deployment';
import { appStore } from '../../../../../stores/app-store';
import { renderBackToolbar } from '../../../../shared/page-frames/back-header/back-header';
import { MEDITATION_LIST } from './meditation-list';

/**
 * The bucket comes from the deployment, so the folders named are those of the running one.
 */
const renderMeditationsHelp = () => (
  <div class="help" role="tooltip">
    <p>Update Meditation info and UI translations here.</p>
    <p>Go to Google Cloud Storage to update:</p>
    <p>
      Audio <span class="kv-quiet">{deployment.assetsBucket}/meditations/</span>
    </p>
    <p>
      Images <span class="kv-quiet">{deployment.assetsBucket}/images/meditations/</span>
    </p>
  </div>
);

/** Staff's list of the English meditations, each with its pictures and its sound. */
@Component({ tag: 'kv-meditation-admin-page', styleUrl: 'kv-meditation-admin-page.css' })
export class KvMeditationAdminPage {
  /**
   * False until the store says otherwise, so the notice is the default.
   */
  @State() kavoraAdmin = false;

  @State() isHelpShown = false;

  /**
   * Kept from connectedCallback so that the store's hold on this component can be let go on
   * removal.
   */
  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ auth }) => ({ kavoraAdmin: auth.kavoraAdmin }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  render() {
    // Hover, focus and click all open the help, so it can be reached by mouse, keyboard and touch;
    // leaving or losing focus closes it.
    const show = () => (this.isHelpShown = true);
    const hide = () => (this.isHelpShown = false);
    const helpButton = (
      <ion-button
        aria-label="Help"
        onMouseEnter={show}
        onIonFocus={show}
        onClick={show}
        onMouseLeave={hide}
        onIonBlur={hide}
      >
        <ion-icon slot="icon-only" name="help-circle-outline" aria-hidden="true" />
      </ion-button>
    );
    // The list starts listening as soon as it is attached, so it is created only once the flag is
    // true. When the flag falls, the list is removed and ends its own reads.
    return [
      <ion-header>
        {renderBackToolbar('Meditations', '/settings', helpButton)}
        {this.isHelpShown && renderMeditationsHelp()}
      </ion-header>,
      this.kavoraAdmin ? (
        <kv-content-list kind={MEDITATION_LIST} />
      ) : (
        <ion-content class="ion-padding">Must be signed in as a Kavora Admin to access</ion-content>
      ),
    ];
  }
}
