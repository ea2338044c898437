/*
 * Lays out a message with an optional picture, title and image above up to two buttons, and closes
 * its own modal. Both buttons go through `answer`, which lets one tap through, runs its function
 * and then closes; the cross calls `close` directly and runs neither function. The background
 * picture decides the frame: with it, a header and a content area stand above the footer, and
 * without it the footer carries the toolbar itself.
 */
import { Component, Element, Host, h, Prop } from '@stencil/core';
import { sanitizeHtml } from '../../../../global/html/sanitize';
import { translate } from '../../../../global/translations/translate';
import { closeModal } from '../../../../global/ui/modals';

/** A message with up to two buttons, in a modal of the class "kv-small-modal". */
@Component({ tag: 'kv-small-modal', styleUrl: 'kv-small-modal.css' })
export class KvSmallModal {
  @Element() el!: HTMLKvSmallModalElement;

  /** Address of a picture that fills the space above the message. */
  @Prop() backgroundImage?: string;

  @Prop() darkenImage = false;

  /** Large title over the picture. */
  @Prop() overlayedTitle?: string;

  /** Shown only with a message. */
  @Prop() messageTitle?: string;

  @Prop() titleCenter = false;

  /** Text or markup. */
  @Prop() message?: string;

  @Prop() messageImageUrl?: string;

  /** Without a text there is no button. */
  @Prop() primaryCTAText?: string;

  /**
   * Only the first button can be a link; its tap still goes through `answer`, so the function runs
   * and the modal closes as well.
   */
  @Prop() primaryCTAHref?: string;

  /** Runs before the modal closes. */
  @Prop() primaryCTAFunction?: () => void;

  @Prop() secondaryCTAText?: string;

  @Prop() secondaryCTAFunction?: () => void;

  @Prop() buttonColor = 'primary';

  private isAnswered = false;

  /**
   * An arrow function, so it can be handed over as a click handler and still find `this`; the
   * click event is ignored.
   */
  private close = () => closeModal(this.el);

  /** The buttons can still be reached while the modal is leaving, so only the first tap counts. */
  private answer = (run?: () => void) => () => {
    if (this.isAnswered) return;
    // Set before the function runs, so a tap that arrives during or after it is dropped. The
    // function's result isn't awaited: closing begins as soon as it returns.
    this.isAnswered = true;
    run?.();
    this.close();
  };

  private renderClose() {
    return (
      <ion-buttons slot="start">
        <ion-button fill="clear" aria-label={translate('CLOSE')} onClick={this.close}>
          <ion-icon slot="icon-only" name="close" aria-hidden="true" />
        </ion-button>
      </ion-buttons>
    );
  }

  /**
   * Returned as siblings, so that header, content and footer are direct children of the host.
   */
  private renderPicture() {
    return [
      <ion-header translucent class="ion-no-border">
        <ion-toolbar>
          {this.renderClose()}
          <kv-logo color="#FFF" />
        </ion-toolbar>
      </ion-header>,
      <ion-content scrollY={false}>
        <div class="picture">
          <img src={this.backgroundImage} alt="" class={{ darkened: this.darkenImage }} />
          {this.overlayedTitle && <h1>{this.overlayedTitle}</h1>}
        </div>
      </ion-content>,
    ];
  }

  render() {
    // An empty message counts as none and takes the title with it: title "Hi" with message ""
    // draws neither, while `messageImageUrl` shows regardless. The message passes through
    // `sanitizeHtml` because `innerHTML` would otherwise insert its markup unchanged.
    const { backgroundImage, buttonColor, message, messageImageUrl, messageTitle, primaryCTAText, secondaryCTAText } =
      this;
    return (
      <Host>
        {backgroundImage && this.renderPicture()}
        <ion-footer class={{ 'footer-cta no-animation ion-no-border': true, 'footer-only': !backgroundImage }}>
          {!backgroundImage && (
            <ion-toolbar>
              {this.renderClose()}
              <kv-logo color="var(--color-kv-orange)" />
            </ion-toolbar>
          )}
          {message && messageTitle && <h2 class={{ 'ion-text-center': this.titleCenter }}>{messageTitle}</h2>}
          {message && <p class="message" innerHTML={sanitizeHtml(message)} />}
          {messageImageUrl && <img class="message-image" src={messageImageUrl} alt="" />}
          <div class="buttons">
            {primaryCTAText && (
              <ion-button
                expand="block"
                color={buttonColor}
                href={this.primaryCTAHref}
                onClick={this.answer(this.primaryCTAFunction)}
              >
                {primaryCTAText}
              </ion-button>
            )}
            {secondaryCTAText && (
              <ion-button
                expand="block"
                fill="clear"
                color={buttonColor}
                onClick={this.answer(this.secondaryCTAFunction)}
              >
                {secondaryCTAText}
              </ion-button>
            )}
          </div>
        </ion-footer>
      </Host>
    );
  }
}
