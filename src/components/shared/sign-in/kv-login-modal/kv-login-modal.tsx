/*
 * Puts the sign-in form into a modal with a close button and follows the store to see whether
 * somebody is signed in. A sign-in closes it through the watcher, and a timer looks once more
 * after the opening time. Until the store knows how things stand, a loader is shown above the
 * form.
 */
import { Component, Element, h, Prop, State, Watch } from '@stencil/core';
import { isSignInKnown } from '../../../../global/auth/sign-in-known';
import { translate } from '../../../../global/translations/translate';
import { closeModal } from '../../../../global/ui/modals';
import { appStore } from '../../../../stores/app-store';

/** A modal that is still opening can't be closed yet. */
const OPENING_MS = 1000;

/** A sign-in over the whole screen. It closes as soon as there is one. */
@Component({ tag: 'kv-login-modal', styleUrl: 'kv-login-modal.css' })
export class KvLoginModal {
  @Element() el!: HTMLElement;

  /** Why the member is asked, in their language. */
  @Prop() pageTitle?: string;

  @State() isAuthenticated = false;
  @State() isSignInKnown = false;

  private releaseStore?: () => void;
  private timer?: ReturnType<typeof setTimeout>;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ auth }) => ({
      isAuthenticated: auth.isAuthenticated,
      isSignInKnown: isSignInKnown(auth),
    }));
  }

  componentDidLoad() {
    // Catches a member who was signed in already, or became so while the modal was still opening.
    this.timer = setTimeout(() => this.closeWhenSignedIn(), OPENING_MS);
  }

  disconnectedCallback() {
    // Otherwise the timer could still try to close a modal that is gone.
    clearTimeout(this.timer);
    this.releaseStore?.();
  }

  /**
   * Called by the watcher and by the timer, so it checks the state itself instead of relying on a
   * change.
   */
  @Watch('isAuthenticated')
  closeWhenSignedIn() {
    if (this.isAuthenticated) this.close();
  }

  private close = () => closeModal(this.el);

  render() {
    return [
      <ion-header class="ion-no-border">
        <ion-toolbar>
          <ion-buttons slot="start">
            <ion-button fill="clear" aria-label={translate('CLOSE')} onClick={this.close}>
              <ion-icon slot="icon-only" name="close" aria-hidden="true" />
            </ion-button>
          </ion-buttons>
        </ion-toolbar>
      </ion-header>,
      <ion-content class="ion-padding">
        <div class="center">
          {this.pageTitle && <h1>{this.pageTitle}</h1>}
          {!this.isAuthenticated && !this.isSignInKnown && <kv-loading />}
          <kv-firebase-ui-wrapper />
        </div>
      </ion-content>,
    ];
  }
}
