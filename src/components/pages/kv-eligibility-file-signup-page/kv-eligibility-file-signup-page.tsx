/*
 * Takes somebody from a sponsor's welcome to access, in steps that are chosen afresh from the
 * state at each render: failed or running load, welcome, form, and the answer to the check. The
 * organisation is read on load, and its landing path goes along with the two form values when they
 * are verified. The record that comes back decides the answer. Member, subscription and account
 * status are mapped from the store, so signing in moves the page on without a second check. Once
 * the store reports a subscription, the page leads on to the success path.
 */
import { Component, Element, h, Prop, State } from '@stencil/core';
import type { AuthUser } from '../../../global/auth/auth-user';
import { PageReads } from '../../../global/pages/page-reads';
import {
  applyEligibility,
  type EligibilityFileOrg,
  type EligibilityFileRecord,
  findEligibilityFileOrg,
  identifierLabel,
  verifyEligibility,
} from '../../../global/partners/eligibility';
import { sponsorLogoUrl } from '../../../global/partners/partner-logos';
import { DEFAULT_ACCOUNT_STATUS } from '../../../global/purchases/account-status';
import { getQueryParam } from '../../../global/routing/address';
import { openSupportMessenger } from '../../../global/support-chat/support-chat';
import { translate } from '../../../global/translations/translate';
import { appStore } from '../../../stores/app-store';
import { signedInAs, signedInUser } from '../../shared/buying/signed-in-as';
import { FormSection, LinkRow, submitting } from '../../shared/inputs/form/form';
import { applyAccess, isSubscribed, leadOn, runStep, SUCCESS_PATH } from '../../shared/sponsored/landing/activation';
import { SponsorLanding } from '../../shared/sponsored/landing/landing-frame';
import {
  accessProvidedBy,
  renderAction,
  renderAlreadyActive,
  renderGoToWorkouts,
  renderNoMatch,
  renderSignedIn,
  renderSponsorWelcome,
  renderVerification,
} from '../../shared/sponsored/landing/landing-steps';

/** Where somebody on an organisation's list proves it and gets its access. */
@Component({
  tag: 'kv-eligibility-file-signup-page',
  styleUrls: ['../../shared/inputs/form/form.css', '../../shared/sponsored/landing/landing.css'],
})
export class KvEligibilityFileSignupPage {
  @Element() el!: HTMLElement;

  /** Without it the page's own path names the organisation. */
  @Prop() orgIdOrLandingPagePath?: string;

  @State() org?: EligibilityFileOrg;
  @State() activate = false;
  /**
   * The query can fill in the form beforehand: id1 becomes the identifier and id2 the name. Both
   * remain editable.
   */
  @State() uniqueIdSearch = getQueryParam('id1', true);
  @State() fullName = getQueryParam('id2', true);
  /** What the last verification found. */
  @State() record?: EligibilityFileRecord;
  @State() member: AuthUser | undefined;
  @State() isSubscribed = false;
  @State() status = DEFAULT_ACCOUNT_STATUS;

  private reads = new PageReads(this);
  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, (state) => ({
      member: signedInUser(state),
      isSubscribed: isSubscribed(state),
      status: state.user.currentAccountStatus,
    }));
  }

  componentWillLoad() {
    // For a path such as /acme/join the split gives an empty string, then acme, then join, so
    // index 1 is the first segment. The path is used only when the prop is null or undefined.
    const orgKey = this.orgIdOrLandingPagePath ?? location.pathname.split('/')[1];
    void this.reads.once(
      'organisation',
      () => findEligibilityFileOrg(orgKey),
      (org) => (this.org = org),
    );
  }

  componentDidRender() {
    // Checking after each render covers both a member who arrives subscribed and one whose
    // subscription reaches the store later.
    if (this.isSubscribed) leadOn(this.el, SUCCESS_PATH);
  }

  disconnectedCallback() {
    this.releaseStore?.();
    this.reads.end();
  }

  /**
   * Setting the record is what replaces the form by the answer. When the verification throws, the
   * assignment is not reached, so the form stays with what was typed.
   */
  private verify = submitting(() =>
    runStep(async () => {
      const { fullName, uniqueIdSearch, org } = this;
      this.record = await verifyEligibility({
        fullName,
        uniqueIdSearch,
        bucketSource: org?.eligibilityFileLandingPagePath,
      });
    }),
  );

  private renderRedeemed() {
    // The link to support is offered only to somebody signed in; a visitor sees just the message.
    if (!this.member) return renderAlreadyActive();
    const contactSupport = () => void openSupportMessenger('contact-support');
    return renderAlreadyActive(
      <FormSection>
        <LinkRow icon="chatbubbles-outline" label={translate('CONTACT_SUPPORT')} onClick={contactSupport} />
      </FormSection>,
    );
  }

  private renderAnswer(record: EligibilityFileRecord) {
    const { member, status } = this;
    // The order of these cases matters. A redeemed record is reported as such even if it has no
    // id, and a record without an id never gets as far as asking for an account. Clearing the
    // record after a failed match brings the form back with its values kept.
    if (record.redeemedByUid) return this.renderRedeemed();
    if (!record.id) return renderNoMatch(translate('MATCHING_ACCOUNT_NOT_FOUND'), () => (this.record = undefined));
    if (!member) return <kv-sponsored-account asksFirst email={record.email} />;
    if (this.isSubscribed) {
      return renderSignedIn([signedInAs(member, status, status.display_source)], renderGoToWorkouts());
    }
    // This point is reached only with an unredeemed match and a signed-in member without a
    // subscription. Access is applied when the button is pressed, not by rendering the step.
    const apply = () => applyAccess(this.el, { orgId: this.org?.orgId }, () => applyEligibility(record));
    return renderSignedIn(
      [`${translate('EMAIL')}: ${member.email || status.email || '?'}`, translate('CLICK_OK_TO_GET_STARTED')],
      renderAction(translate('OK'), apply),
      translate('YOU_SIGNED_IN'),
    );
  }

  private renderStep() {
    const { org } = this;
    // A failed read also leaves the organisation unset, so failure is tested first; otherwise the
    // loading sign would stay for good and no retry would be offered.
    if (this.reads.hasFailed()) return <kv-load-failed onRetry={this.reads.retry} />;
    if (!org)
      return (
        <div class="landing-step" key="loading">
          <kv-loading />
        </div>
      );
    // Nothing here sets activate back to false, so a retry after a failed match returns to the
    // form and not to the welcome.
    if (!this.activate) return renderSponsorWelcome(accessProvidedBy(org.orgName), () => (this.activate = true));
    if (this.record) return this.renderAnswer(this.record);
    return renderVerification(
      [
        {
          label: translate(identifierLabel(org)),
          value: this.uniqueIdSearch,
          onInput: (id) => (this.uniqueIdSearch = id),
        },
        {
          label: translate('NAME'),
          autocomplete: 'name',
          value: this.fullName,
          onInput: (name) => (this.fullName = name),
        },
      ],
      this.verify,
    );
  }

  render() {
    // Until the organisation is read, the frame gets neither its path nor its name, and so has to
    // do without both.
    const logoUrl = sponsorLogoUrl(this.org?.eligibilityFileLandingPagePath);
    return (
      <SponsorLanding logoUrl={logoUrl} sponsorName={this.org?.orgName} activate={this.activate}>
        {this.renderStep()}
      </SponsorLanding>
    );
  }
}
