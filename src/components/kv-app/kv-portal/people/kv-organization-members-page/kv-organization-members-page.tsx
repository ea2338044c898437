import { Component, h, Listen, State } from '@stencil/core';
import { deployment } from '../../../../../global/deployment/deployment';
import { openInAppBrowser } from '../../../../../global/environment/environment';
import { showAddMemberActions } from '../../../../../global/organizations/add-member-actions';
import { countOrgInvites } from '../../../../../global/organizations/org-invites';
import { getOrgAdminMembers } from '../../../../../global/organizations/org-members';
import type { LoadedOrganization } from '../../../../../global/organizations/organization';
import { copyToClipboard } from '../../../../../global/share/copy-to-clipboard';
import { translate } from '../../../../../global/translations/translate';
import { percentOf } from '../../../../../global/utils/numbers';
import { ReportCard } from '../../../../shared/reports/report-card/report-card';
import { PortalPage } from '../../portal-page/portal-page';

/** Where people sign themselves up. It is handed on, so it names the production application wherever the portal runs. */
function inviteLinkOf({ eligibilityFileLandingPagePath: landingPage, accessCode }: LoadedOrganization) {
  if (landingPage) return `${deployment.productionAppUrl}/signup/${landingPage}`;
  return accessCode && `${deployment.productionAppUrl}/redeem/${accessCode}`;
}

/** The way into the management of members: seats, invitations, and links to the lists. */
@Component({
  tag: 'kv-organization-members-page',
  styleUrls: ['../../../../shared/reports/report-card/report-card.css', 'kv-organization-members-page.css'],
})
export class KvOrganizationMembersPage {
  @State() counts?: { admins: number; invites: number };

  private portal = new PortalPage(this, 'hideAllMemberData');
  private wasCovered = false;

  connectedCallback() {
    this.portal.open(() => {
      this.counts = undefined;
      this.count();
    });
  }

  disconnectedCallback() {
    this.portal.close();
  }

  @Listen('ionViewWillLeave')
  cover() {
    this.wasCovered = true;
  }

  /** The lists that it leads to change what is counted. */
  @Listen('ionViewWillEnter')
  uncover() {
    if (this.wasCovered) this.count();
  }

  private count() {
    const { org } = this.portal;
    if (!org) return;
    void this.portal.once(
      'counts',
      () => Promise.all([getOrgAdminMembers(org), countOrgInvites(org.id)]),
      ([admins, invites]) => (this.counts = { admins: admins.length, invites }),
    );
  }

  private async invite(org: LoadedOrganization) {
    if (await showAddMemberActions(org, this.portal)) this.count();
  }

  private renderCards(org: LoadedOrganization) {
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
          <ion-button onClick={() => this.invite(org)}>{translate('INVITE_MEMBER', 2)}</ion-button>
        </ReportCard>
      </div>
    );
  }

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
    const { counts } = this;
    return this.portal.render({ title: translate('MANAGE_MEMBERS'), isLoading: !counts }, (org) => [
      this.renderCards(org),
      <ion-list class="kv-portal-list">
        {this.renderLink('admins', translate('ADMINS'), counts?.admins)}
        {this.renderLink('all', translate('ALL_MEMBERS'), org.totalActivatedRedemptions ?? 0)}
        {this.renderLink('invites', translate('PENDING'), counts?.invites, 'warning')}
        {org.eligibilityFileGcsBucket && this.renderLink('eligibility-file', translate('ELIGIBILITY_FILE'))}
      </ion-list>,
    ]);
  }
}

function renderInviteLink(link: string) {
  const open = (click: Event) => {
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
