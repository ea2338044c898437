/*
 * Greets a new member by the names of the challenge and the team, and shows a link with a button
 * to copy it. It holds no state: each drawing works everything out from the two props. Closing is
 * left to the member, and copying doesn't do it.
 */
import { Component, Element, h, Prop } from '@stencil/core';
import { type Challenge, challengeTitle } from '../../../../../global/challenges/challenge';
import { challengeLink, teamLink } from '../../../../../global/challenges/challenge-links';
import type { ChallengeTeam } from '../../../../../global/challenges/challenge-participants';
import { copyToClipboard } from '../../../../../global/share/copy-to-clipboard';
import { translate } from '../../../../../global/translations/translate';
import { closePopover } from '../../../../../global/ui/popover';
import { renderIconButton } from '../../../page-frames/back-header/back-header';

/** A popover that welcomes a member to a team and offers the link that brings others into it. */
@Component({ tag: 'kv-challenge-joined', styleUrls: ['../teams.css', 'kv-challenge-joined.css'] })
export class KvChallengeJoined {
  @Element() el!: HTMLElement;

  /**
   * Its title is part of the greeting in either case, while its id is used only when there is no
   * team.
   */
  @Prop() challenge!: Challenge;

  /** Without one the link is the challenge's. */
  @Prop() team?: ChallengeTeam;

  /**
   * The link is made once for each drawing, so the text on show and the text that is copied can't
   * differ. A team's link takes precedence over that of the challenge. Without a team, `teamName`
   * reaches the translation as undefined.
   */
  render() {
    const { challenge, team } = this;
    const inviteUrl = team ? teamLink(team.id) : challengeLink(challenge.id ?? '');
    const names = { challengeName: challengeTitle(challenge), teamName: team?.name };
    return (
      <div class="kv-team-dialog">
        <header>
          <h2>{translate('JOINED_CHALLENGE')}</h2>
          <ion-buttons>{renderIconButton('close', translate('CLOSE'), () => closePopover(this.el))}</ion-buttons>
        </header>
        <p>{translate('JOINED_CHALLENGE_TEAM_DESC', names)}</p>
        <h3>{translate('INVITE_TO_JOIN_TEAM')}</h3>
        <div class="invite">
          <p class="invite-url">{inviteUrl}</p>
          <ion-button onClick={() => copyToClipboard({ text: inviteUrl })}>
            <ion-icon slot="start" name="link" aria-hidden="true" />
            {translate('COPY_LINK')}
          </ion-button>
          <p class="kv-quiet">{translate('COPY_JOIN_TEAM_LINK')}</p>
        </div>
      </div>
    );
  }
}
