/*
 * Shows an organisation's name, its owner and the visibility of its reports, all read-only.
 * PortalPage supplies the organisation, while the admins are read separately because the
 * organisation holds its owner only as a uid. The page counts as loading until that list has
 * arrived, and the owner is then looked up in it on each render.
 */
import { Component, h, State } from '@stencil/core';
import { memberName } from '../../../../global/organizations/member-lists';
import { isOrgReportVisible } from '../../../../global/organizations/org-access';
import { getOrgAdminMembers, type OrgMember } from '../../../../global/organizations/org-members';
import type { LoadedOrganization, Organization, ReportFlag } from '../../../../global/organizations/organization';
import { translate } from '../../../../global/translations/translate';
import { PortalPage } from '../portal-page/portal-page';

/**
 * Pairs each label with the flag that decides its visibility, in the order shown. As a function it
 * translates anew on every render.
 */
const reports = (): [string, ReportFlag][] => [
  [translate('MEMBER_REPORTS'), 'showAllMembersReport'],
  [translate('GROUP_REPORTS'), 'showGroups'],
  [translate('INDIVIDUAL_REPORTS'), 'showMemberReport'],
  [translate('MOST_ACTIVE_MEMBERS'), 'showTopTenMembers'],
  [translate('TOP_TEN_WORKOUTS'), 'showTopTenWorkouts'],
];

/** The organisation's name, its owner, and which reports it has. Only we change them. */
@Component({ tag: 'kv-organization-details-page', styleUrl: 'kv-organization-details-page.css' })
export class KvOrganizationDetailsPage {
  /**
   * Undefined means not read yet. An empty list counts as read and ends the loading state.
   */
  @State() orgAdmins?: OrgMember[];

  private portal = new PortalPage(this);

  connectedCallback() {
    // Shared by both callbacks below. It takes the organisation as an argument, so each read
    // concerns the one just handed over.
    const readAdmins = (org: LoadedOrganization) =>
      this.portal.once(
        'administrators',
        () => getOrgAdminMembers(org),
        (admins) => (this.orgAdmins = admins),
      );
    // The first callback empties the list before it reads, so that the admins of one organisation
    // are never shown under another. The second reads without emptying, which keeps the present
    // list in view until the new one replaces it.
    this.portal.open((org) => {
      this.orgAdmins = undefined;
      return readAdmins(org);
    }, readAdmins);
  }

  disconnectedCallback() {
    this.portal.close();
  }

  render() {
    return this.portal.render({ title: translate('ORGANIZATION_DETAILS'), isLoading: !this.orgAdmins }, (org) => {
      // If the owner is not among the admins, this is undefined and the row is left out.
      const owner = this.orgAdmins?.find(({ uid }) => uid === org.owner);
      return [
        <ion-list class="kv-portal-list">
          {renderValue(translate('NAME'), org.name)}
          {owner && renderValue(translate('OWNER'), memberName(owner))}
        </ion-list>,
        <h2 class="kv-section-title">{translate('PRIVACY_SETTINGS')}</h2>,
        <p class="kv-quiet hint">{translate('CONTACT_TO_CHANGE')}</p>,
        <ion-list class="kv-portal-list">{reports().map(([label, flag]) => renderReport(org, label, flag))}</ion-list>,
      ];
    });
  }
}

const renderValue = (label: string, value: string | null) => (
  <ion-item>
    <ion-label>{label}</ion-label>
    <span slot="end" class="value">
      {value}
    </span>
  </ion-item>
);

/**
 * One answer from isOrgReportVisible sets the colour, the icon and the text together, so the three
 * cannot disagree.
 */
function renderReport(org: Organization, label: string, flag: ReportFlag) {
  const isVisible = isOrgReportVisible(org, flag);
  return (
    <ion-item>
      <ion-label>{label}</ion-label>
      <ion-chip slot="end" color={isVisible ? 'success' : 'danger'}>
        <ion-icon name={isVisible ? 'eye' : 'eye-off'} aria-hidden="true" />
        <span>{translate(isVisible ? 'REPORT_VISIBLE' : 'REPORT_HIDDEN')}</span>
      </ion-chip>
    </ion-item>
  );
}
