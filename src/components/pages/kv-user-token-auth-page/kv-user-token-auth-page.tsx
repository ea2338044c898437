/*
 * Signs a member in with the token from a link and then waits for access, or first asks for a name
 * and password. Sign-in and the read of the organisation start side by side, and neither holds up
 * the first render. Without a password to set, the page moves on when the store reports a
 * subscription. With one, a successful sign-in brings up the form, and saving that moves on. A
 * rejected token or too long a wait shows a failure message that names the organisation.
 */
import { Component, Element, h, Prop, State } from '@stencil/core';
import { MIN_PASSWORD_LENGTH } from '../../../global/auth/email-accounts';
import { setPasswordAndNames, signInByLink } from '../../../global/auth/prepared-accounts';
import { PageReads } from '../../../global/pages/page-reads';
import { type EligibilityFileOrg, findEligibilityFileOrg } from '../../../global/partners/eligibility';
import { takeQueryParam } from '../../../global/partners/link-secrets';
import { sponsorLogoUrl } from '../../../global/partners/partner-logos';
import { getQueryParam } from '../../../global/routing/address';
import { translate } from '../../../global/translations/translate';
import { appStore } from '../../../stores/app-store';
import { submitting, TextField } from '../../shared/inputs/form/form';
import { isSubscribed, leadOn, runStep } from '../../shared/sponsored/landing/activation';
import { SponsorLanding } from '../../shared/sponsored/landing/landing-frame';
import { accessProvidedBy } from '../../shared/sponsored/landing/landing-steps';
import { LoginForm } from '../../shared/sponsored/landing/login-form';

/** An account that shows no access after this long has none. */
const ACCESS_PATIENCE_MS = 10_000;

/** Signs in with the token of an organisation's link, and asks for name and password first where the link says so. */
@Component({
  tag: 'kv-user-token-auth-page',
  styleUrls: ['../../shared/inputs/form/form.css', '../../shared/sponsored/landing/landing.css'],
})
export class KvUserTokenAuthPage {
  @Element() el!: HTMLElement;

  /** Whose access it is. */
  @Prop() orgIdOrLandingPagePath = '';

  @State() org?: EligibilityFileOrg;
  @State() hasFailed = false;
  /** The address of the account that the token signed in to, empty where it has none. */
  @State() email?: string;
  /** Lies over what the account holds. */
  @State() typed: { firstName?: string; lastName?: string; email?: string; password?: string } = {};
  /**
   * The names that the store holds for the account. They prefill the form, and null becomes an
   * empty field.
   */
  @State() firstName: string | null = null;
  @State() lastName: string | null = null;
  @State() isSubscribed = false;

  /**
   * Read once when the component is created, so the page keeps to one course even if the address
   * changes later. Boolean() takes any non-empty text as true, even 'false'.
   */
  private wantsPassword = Boolean(getQueryParam('reset_password'));
  private reads = new PageReads();
  private releaseStore?: () => void;
  private patience?: ReturnType<typeof setTimeout>;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, (state) => ({
      firstName: state.user.profile.firstName,
      lastName: state.user.profile.lastName,
      isSubscribed: isSubscribed(state),
    }));
  }

  componentWillLoad() {
    void this.signIn(takeQueryParam('user_token', true));
    // The organisation serves the logo, the names and the failure message. Signing in does not
    // wait for it, and the page works without it.
    void this.reads.once(
      'organisation',
      () => findEligibilityFileOrg(this.orgIdOrLandingPagePath),
      (org) => (this.org = org),
    );
  }

  /**
   * Looks after each render because the subscription may reach the store at any time, even after
   * the failure message has appeared. While a password is wanted, this stays out of the way, or a
   * subscribed member would be taken from the form before filling it in.
   */
  componentDidRender() {
    if (this.isSubscribed && !this.wantsPassword) leadOn(this.el, '/');
  }

  disconnectedCallback() {
    this.releaseStore?.();
    this.reads.end();
    // Otherwise the timer could still mark a page as failed that is no longer there.
    clearTimeout(this.patience);
  }

  private async signIn(token: string) {
    // Starts before the request, so the 10 seconds cover both the sign-in and the wait for access.
    // Success does not stop it: with the form open a late hasFailed changes nothing, because
    // renderStep tests for the form first.
    this.patience = setTimeout(() => (this.hasFailed = true), ACCESS_PATIENCE_MS);
    try {
      const user = await signInByLink(token, this.wantsPassword);
      // The empty string marks an account that is signed in but has no address, as opposed to
      // undefined, which means not signed in yet. Where no user comes back, there is nothing to
      // ask or wait for and the page moves on.
      if (user) this.email = user.email ?? '';
      else leadOn(this.el, '/');
    } catch (error) {
      console.error('token not accepted', error);
      // Shows the failure at once in place of waiting for the timer.
      this.hasFailed = true;
    }
  }

  /**
   * Puts together what the form shows and what is saved, from the account's values with the typed
   * ones on top.
   */
  private draft() {
    const { firstName, lastName, email = '' } = this;
    // The spread must come last. A field that was cleared is held in typed as an empty string, so
    // it stays empty and does not fall back to the name from the store.
    return { firstName: firstName ?? '', lastName: lastName ?? '', email, password: '', ...this.typed };
  }

  /**
   * Makes a new object, since changing the old one in place would not cause a render. Merging
   * keeps the other fields: typing a password leaves a typed first name as it is.
   */
  private type = (change: KvUserTokenAuthPage['typed']) => (this.typed = { ...this.typed, ...change });

  private save = submitting(() =>
    runStep(async () => {
      const { email, password, firstName, lastName } = this.draft();
      // Spaces around the address and the names are dropped, but the password goes as typed,
      // because a space may be part of it.
      await setPasswordAndNames({ email: email.trim(), password }, firstName.trim(), lastName.trim());
      // Has to be called here, because componentDidRender does not lead on while wantsPassword is
      // true, and that does not change after saving.
      leadOn(this.el, '/');
    }),
  );

  private renderForm() {
    const draft = this.draft();
    return (
      <LoginForm
        login={draft}
        isEmailFixed={Boolean(this.email)}
        minPasswordLength={MIN_PASSWORD_LENGTH}
        onChange={this.type}
        onSubmit={this.save}
        firstRows={[
          <TextField
            label={translate('FIRST_NAME')}
            autocomplete="given-name"
            value={draft.firstName}
            onInput={(firstName) => this.type({ firstName })}
          />,
          <TextField
            label={translate('LAST_NAME')}
            autocomplete="family-name"
            value={draft.lastName}
            onInput={(lastName) => this.type({ lastName })}
          />,
        ]}
      />
    );
  }

  private renderStep() {
    // Compares with undefined and not for truth, so that an account without an address gets the
    // form too. Its address field can then be edited, as isEmailFixed is false for an empty
    // string.
    if (this.wantsPassword && this.email !== undefined) return this.renderForm();
    if (!this.hasFailed) return <kv-loading />;
    // Until the organisation is known, or if it is not found, the app's own name takes its place.
    const help = translate('CONTACT_ORGANIZATION_SUPPORT', { org_name: this.org?.orgName ?? 'Kavora' });
    return [
      <ion-icon name="alert-circle-outline" aria-hidden="true" />,
      <p class="failure" role="alert">
        {translate('THERE_WAS_AN_ERROR')} {help}
      </p>,
    ];
  }

  render() {
    const { org } = this;
    return (
      <SponsorLanding
        logoUrl={sponsorLogoUrl(org?.eligibilityFileLandingPagePath)}
        sponsorName={org?.orgName}
        activate={false}
      >
        <div class="landing-step">
          {org && <p key="sponsor">{accessProvidedBy(org.orgName)}</p>}
          {this.renderStep()}
        </div>
      </SponsorLanding>
    );
  }
}
