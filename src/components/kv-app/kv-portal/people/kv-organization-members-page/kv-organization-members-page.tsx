/*
 * Draws the entry page for managing an organisation's people, with seat figures, a sign-up link,
 * an invite button and links to the separate lists. `PortalPage` is opened and closed with the
 * element and hands the organisation to the callbacks given here. Opening clears both counts, then
 * starts one single read of the administrators and one live subscription to the invites. Their
 * lengths land in state and redraw the page, which counts as loading until both have arrived.
 */
import { Component, h, State } from '@stencil/core';
import { deployment } from '../../../../../global/deployment/deployment';
import { openInAppBrowser } from '../../../../../global/environment/environment';
import { showAddMemberActions } from '../../../../../global/organizations/add-member-actions';
import type { Invite } from '../../../../../global/organizations/invite';
import { subscribeOrgInvites } from '../../../../../global/organizations/org-invites';
import { getOrgAdminMembers } from '../../../../../global/organizations/org-members';
import type { LoadedOrganization } from '../../../../../global/organizations/organization';
import { copyToClipboard } from '../../../../../global/share/copy-to-clipboard';
import { translate } from '../../../../../global/translations/translate';
import { percentOf } from '../../../../../global/utils/numbers';
import { ReportCard } from '../../../../shared/reports/report-card/report-card';
import { PortalPage } from '../../portal-page/portal-page';

/** Where people sign themselves up. It is handed on, so it names the production application wherever the portal runs. */
function inviteLinkOf({ eligibilityFileLandingPagePath: landingPage, accessCode }: LoadedOrganization) {
  // The landing page wins when an organisation has both. With neither, the empty `accessCode`
  // itself is returned, and `renderCards` then leaves the link card out.
  if (landingPage) return `${deployment.productionAppUrl}/signup/${landingPage}`;
  return accessCode && `${deployment.productionAppUrl}/redeem/${accessCode}`;
}

/** The way into the management of members: seats, invitations, and links to the lists. */
@Component({
  tag: 'kv-organization-members-page',
  styleUrls: ['../../../../shared/reports/report-card/report-card.css', 'kv-organization-members-page.css'],
})
export class KvOrganizationMembersPage {
  /**
   * Undefined means not known yet, while 0 is a finished count: an organisation without open
   * invites still gets past the loading state.
   */
  @State() adminCount?: number;
  @State() inviteCount?: number;

  private portal = new PortalPage(this, 'hideAllMemberData');

  connectedCallback() {
    this.portal.open(
      (org) => {
        // Cleared before the reads start, so that counts of an organisation opened earlier never
        // stand under this one.
        this.adminCount = this.inviteCount = undefined;
        this.countAdmins(org);
        // Only the length is kept, and it is set again each time the subscription delivers a list.
        // The administrators have no such subscription, which is why the second callback below
        // counts them again, without clearing what is shown.
        this.portal.live<Invite[]>(
          'invites',
          (...ears) => subscribeOrgInvites(org.id, ...ears),
          ({ length }) => (this.inviteCount = length),
        );
      },
      (org) => this.countAdmins(org),
    );
  }

  disconnectedCallback() {
    this.portal.close();
  }

  private countAdmins(org: LoadedOrganization) {
    void this.portal.once(
      'administrators',
      () => getOrgAdminMembers(org),
      ({ length }) => (this.adminCount = length),
    );
  }

  private renderCards(org: LoadedOrganization) {
    // A missing total is taken as 0, so the card reads "0 / 0" instead of showing a gap.
    const { totalActivatedRedemptions: activated = 0, totalAvailableRedemptions: available = 0 } = org;
    const link = inviteLinkOf(org);
    return (
      <div class="kv-portal-cards">
        <ReportCard title={translate('ACCOUNTS_ACTIVATED')}>
          <p class="seats kv-figure">
            {activated} / {available}
          </p>
          <p class="kv-quiet">
            <kv-animate-number number={percentOf(activated, available)} />% {translate('ENROLLMENT')}
          </p>
        </ReportCard>
        {link && renderInviteLink(link)}
        <ReportCard title={translate('INVITE_MEMBER', 2)}>
          <p class="kv-quiet">{translate('INVITE_TO_JOIN_ORG')}</p>
          <ion-button onClick={() => showAddMemberActions(org, this.portal)}>
            {translate('INVITE_MEMBER', 2)}
          </ion-button>
        </ReportCard>
      </div>
    );
  }

  /**
   * `list` is both the row's key and the last part of its path. The badge is hidden only for an
   * undefined count, so 0 is shown, and the eligibility file, which passes no count, has none.
   */
  private renderLink(list: string, label: string, count?: number, color = 'medium') {
    return (
      <ion-item key={list} detail href={this.portal.path(`/manage-members/${list}`)}>
        <ion-label>{label}</ion-label>
        <ion-badge slot="end" color={color} hidden={count === undefined}>
          {count}
        </ion-badge>
      </ion-item>
    );
  }

  render() {
    const { adminCount, inviteCount } = this;
    // The number of all members comes with the organisation itself, so it needs no waiting for.
    const isLoading = adminCount === undefined || inviteCount === undefined;
    return this.portal.render({ title: translate('MANAGE_MEMBERS'), isLoading }, (org) => [
      this.renderCards(org),
      <ion-list class="kv-portal-list">
        {this.renderLink('admins', translate('ADMINS'), adminCount)}
        {this.renderLink('all', translate('ALL_MEMBERS'), org.totalActivatedRedemptions ?? 0)}
        {this.renderLink('invites', translate('PENDING'), inviteCount, 'warning')}
        {org.eligibilityFileGcsBucket && this.renderLink('eligibility-file', translate('ELIGIBILITY_FILE'))}
      </ion-list>,
    ]);
  }
}

function renderInviteLink(link: string) {
  const open = (click: Event) => {
    // Without this the browser would follow the `href` as well and leave the portal. The `href`
    // stays, so that the link can still be focused and copied like any other.
    click.preventDefault();
    void openInAppBrowser(link);
  };
  return (
    <ReportCard title={translate('INVITE_LINK')}>
      <p class="kv-quiet">{translate('INVITE_LINK_DESC')}</p>
      <a href={link} onClick={open}>
        {link}
      </a>
      <ion-button
        fill="outline"
        onClick={() => copyToClipboard({ text: link, successMessage: translate('INVITE_LINK_COPIED') })}
      >
        {translate('COPY')}
      </ion-button>
    </ReportCard>
  );
}
