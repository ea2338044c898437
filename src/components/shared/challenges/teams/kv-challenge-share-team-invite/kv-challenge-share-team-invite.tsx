/*
 * Shows the link it is given as it stands and closes after copying it or on Cancel.
 */
import { Component, Element, h, Prop } from '@stencil/core';
import { copyToClipboard } from '../../../../../global/share/copy-to-clipboard';
import { translate } from '../../../../../global/translations/translate';
import { closePopover } from '../../../../../global/ui/popover';

/** A popover with a link to copy. */
@Component({ tag: 'kv-challenge-share-team-invite', styleUrl: '../teams.css' })
export class KvChallengeShareTeamInvite {
  @Element() el!: HTMLElement;

  @Prop() inviteUrl = '';

  /**
   * The popover closes only after the copying has finished. If that rejects, the second line isn't
   * reached and the popover stays open with the link in view.
   */
  private copy = async () => {
    await copyToClipboard({ text: this.inviteUrl });
    await closePopover(this.el);
  };

  render() {
    return (
      <div class="kv-team-dialog">
        <p class="invite-url">{this.inviteUrl}</p>
        <footer>
          <ion-button fill="outline" onClick={() => closePopover(this.el)}>
            {translate('CANCEL')}
          </ion-button>
          <ion-button onClick={this.copy}>{translate('COPY_LINK')}</ion-button>
        </footer>
      </div>
    );
  }
}
