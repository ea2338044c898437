/*
 * Takes a visitor from an invite link into an account and applies the invite there. The invite is
 * read once on loading, and its result, together with the welcome button and the signed-in member
 * from the store, decides which step is drawn. A signed-in member applies the invite directly;
 * others are sent to sign in or sign up first, and the store then brings the page to the apply
 * step. Applying ends in the accepted state or in a refusal with a text to show.
 */
import { Capacitor } from '@capacitor/core';
import { Component, Element, h, Prop, State } from '@stencil/core';
import { sendEmailVerification } from '../../../actions/auth';
import type { AuthUser } from '../../../global/auth/auth-user';
import { hasAccount } from '../../../global/auth/known-address';
import { restoredUser } from '../../../global/auth/prepared-accounts';
import { unexplainedFailure } from '../../../global/cloud/failure-text';
import { UnknownOffline } from '../../../global/cloud/listen-to';
import { applyInvite, getInvite, type Invite, type InviteOutcome } from '../../../global/organizations/invite';
import { memberName } from '../../../global/organizations/member-lists';
import { PageReads } from '../../../global/pages/page-reads';
import { showToast } from '../../../global/toast/toast';
import { translate } from '../../../global/translations/translate';
import { appStore } from '../../../stores/app-store';
import { signedInAs, signedInUser } from '../../shared/buying/signed-in-as';
import { AccessRefused, applyAccess, SUCCESS_PATH } from '../../shared/sponsored/landing/activation';
import { LinkLanding } from '../../shared/sponsored/landing/landing-frame';
import {
  openSignIn,
  renderAction,
  renderExistingAccount,
  renderGoToWorkouts,
  renderInvalidLink,
  renderLinkWelcome,
  renderSignedIn,
  Step,
} from '../../shared/sponsored/landing/landing-steps';

/**
 * isKnown tells whether the invited address already has an account. It is looked up together with
 * the invite, so the step for new visitors isn't shown first and swapped later.
 */
type Invitee = Invite & { isKnown: boolean };

/** Where the link of an organisation's invite leads: the visitor gets into an account and accepts it there. */
@Component({ tag: 'kv-consume-invite-page', styleUrl: '../../shared/sponsored/landing/landing.css' })
export class KvConsumeInvitePage {
  @Element() el!: HTMLElement;

  /** From the link. */
  @Prop() inviteId = '';

  /**
   * Becomes true with the button of the welcome step. Until then the welcome stays, even when the
   * invite has been read.
   */
  @State() activate = false;
  /** Who was invited. Nothing while the invite is being read; an accepted one is gone. */
  @State() invitee?: Invitee | 'nobody' | 'accepted';
  /**
   * Follows the store, so signing in while the page is open changes the step without another read
   * of the invite.
   */
  @State() member: AuthUser | undefined;
  @State() signedInAs = '';

  private reads = new PageReads(this);
  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, (state) => ({
      member: signedInUser(state),
      signedInAs: signedInAs(state.auth.user, state.user.currentAccountStatus),
    }));
  }

  /**
   * The read isn't awaited, so the welcome is drawn at once and the result follows by way of
   * state.
   */
  componentWillLoad() {
    void this.reads.once(
      'invite',
      () => this.readInvitee(),
      (invitee) => (this.invitee = invitee),
    );
  }

  disconnectedCallback() {
    this.releaseStore?.();
    this.reads.end();
  }

  /**
   * Yields the invite with isKnown, or a word for why there is none. Being offline is thrown on,
   * since it says nothing about the invite and the page should offer a retry; other errors are
   * logged and count as no invite.
   */
  private async readInvitee(): Promise<Invitee | 'nobody' | 'accepted'> {
    const invite = await getInvite(this.inviteId).catch((error) => {
      if (error instanceof UnknownOffline) throw error;
      console.error('invite refused', error);
    });
    if (invite) return { ...invite, isKnown: await hasAccount(invite.email) };
    // Whoever accepted it may not have heard so. Asking changes nothing: there is no invite any more.
    const answer = (await restoredUser()) && (await applyInvite(this.inviteId).catch(() => undefined));
    // Without a restored user, or when the call fails, there is no answer and the result is
    // "nobody". An answer with error set gives the same; just one without an error gives
    // "accepted".
    return answer && !answer.error ? 'accepted' : 'nobody';
  }

  /**
   * Throws AccessRefused with the text for the member when the invite can't be applied. A call
   * that fails altogether is turned into an error without a code, and so ends in the general
   * failure text.
   */
  private async accept() {
    const { error, code } = await applyInvite(this.inviteId).catch((failure): InviteOutcome => {
      console.error('invite not applied', failure);
      return { error: true };
    });
    // The refusal speaks of the link that this sends.
    const isUnconfirmed = code === 'INVITE_NEEDS_CONFIRMED_EMAIL';
    // The mail is sent for this one code alone. If the dispatch gives nothing truthy, the member
    // is asked to confirm the address, because the usual refusal text would speak of a link that
    // never went out.
    const isLinkUnsent = isUnconfirmed && !(await appStore.getStore()?.dispatch(sendEmailVerification()));
    if (isLinkUnsent) throw new AccessRefused(translate('PLEASE_CONFIRM_EMAIL'));
    if (error) throw new AccessRefused(code ? translate(code) : unexplainedFailure());
    // The record that comes now would have the page ask once more.
    this.invitee = 'accepted';
    await showToast({ message: translate('INVITE_CODE_APPLIED'), position: 'bottom', color: 'dark', duration: 5000 });
  }

  /**
   * Hands accept over as the step to run. Native apps go on to onboarding afterwards, the web to
   * the success page.
   */
  private apply = ({ orgId }: Invitee) =>
    applyAccess(this.el, { orgId }, () => this.accept(), Capacitor.isNativePlatform() ? '/onboarding' : SUCCESS_PATH);

  /**
   * The order of the checks matters. A failed read leaves invitee unset, so it must come before
   * the welcome, which would otherwise look as if it were still waiting. The two words must be
   * ruled out before the fields of an invite are used.
   */
  private renderStep() {
    const { invitee, member } = this;
    if (this.reads.hasFailed()) return <kv-load-failed onRetry={this.reads.retry} />;
    if (!invitee || !this.activate) return renderLinkWelcome(!invitee, () => (this.activate = true));
    if (invitee === 'nobody') return renderInvalidLink(translate('INVITE_CODE_INVALID'));
    if (invitee === 'accepted') {
      return renderSignedIn([translate('INVITE_CODE_APPLIED'), this.signedInAs], renderGoToWorkouts());
    }
    // Comes before isKnown: whoever is signed in applies the invite to that account, even if the
    // invite names another address.
    if (member) {
      const { orgName } = invitee;
      const texts = [translate('APPLY_INVITE_TO_ACCOUNT'), this.signedInAs];
      if (orgName) texts.unshift(translate('INVITE_FROM_ORG', { name: orgName }));
      return renderSignedIn(
        texts,
        renderAction(translate('APPLY'), () => this.apply(invitee)),
      );
    }
    if (invitee.isKnown) return renderExistingAccount(invitee.email);
    const { email, firstName, lastName } = invitee;
    // Carries the invited address and name into the sign-up, so the visitor needn't type them
    // again.
    const signUp = () => openSignIn(true, email, memberName({ firstName, lastName }));
    return (
      <Step title={translate('LETS_GET_STARTED')}>
        {renderAction(translate('CREATE_ACCOUNT'), signUp)}
        {renderAction(translate('SIGN_IN'), openSignIn, 'outline')}
      </Step>
    );
  }

  render() {
    return <LinkLanding>{this.renderStep()}</LinkLanding>;
  }
}
