/*
 * Lists all organisations with their figures for the chosen range and opens a report for the one
 * that is clicked. The staff claim from the application store drives everything: when it is there,
 * a live read fills the shared report state, from which the rows are rendered; when it goes, or
 * the page is left, the read ends and that state is emptied. Filters chosen in the modal and the
 * text in the search field both narrow the rows.
 */
import { Component, h, State, Watch } from '@stencil/core';
import { PageReads } from '../../../../global/pages/page-reads';
import { type OrgEntry, searchOrgs } from '../../../../global/staff-reports/org-figures';
import { listenAllOrganizations } from '../../../../global/staff-reports/report-sources';
import { translate } from '../../../../global/translations/translate';
import { presentModal } from '../../../../global/ui/modals';
import { appStore } from '../../../../stores/app-store';
import { filteredOrgs, orgReportState, resetOrgReportState } from '../../../../stores/org-report';
import { renderBackToolbar, renderIconButton } from '../../../shared/page-frames/back-header/back-header';
import { describeRange } from './report-parts';

/** How all customers use the application. Anybody can open the address, so the page reads nothing but for staff. */
@Component({
  tag: 'kv-admin-report-page',
  styleUrls: ['../../../shared/reports/report-card/report-card.css', 'reports.css', 'kv-admin-report-page.css'],
})
export class KvAdminReportPage {
  /**
   * Tells "not staff" from "not known yet". Without it, staff would see the refusal for a moment
   * while their claims are still being read.
   */
  @State() areRightsKnown = false;
  @State() kavoraAdmin = false;
  @State() searchValue = '';

  private reads = new PageReads(this);
  private unsubscribe?: () => void;

  connectedCallback() {
    this.unsubscribe = appStore.mapStateToProps(this, ({ auth }) => ({
      areRightsKnown: auth.areRightsKnown,
      kavoraAdmin: auth.kavoraAdmin,
    }));
    // Called by hand because a watcher doesn't run for the values that a component starts with. It
    // also starts the read again when the page is attached anew with an unchanged claim.
    this.followClaim();
  }

  disconnectedCallback() {
    this.unsubscribe?.();
    this.forget();
  }

  @Watch('kavoraAdmin')
  followClaim() {
    // A claim that is withdrawn while the page is open must also take away the data already
    // loaded.
    if (!this.kavoraAdmin) return this.forget();
    this.reads.live('organizations', listenAllOrganizations, (all) => (orgReportState.organizations = all));
  }

  /**
   * The report state lives outside this component and would outlast it, so ending the read isn't
   * enough. Emptying the state alone wouldn't do either, as a read still running could fill it
   * again.
   */
  private forget() {
    this.reads.end();
    resetOrgReportState();
  }

  private filterOrgs = () => presentModal('kv-organizations-select');

  private openOrgReport = (org: OrgEntry) =>
    presentModal('kv-admin-org-report', { org }, { cssClass: 'kv-large-modal' });

  private renderRows() {
    // Has to come before the check for missing organisations: after a failed first read there are
    // none, and the page would show the loading rows without an end or a way to retry.
    if (this.reads.hasFailed()) return <kv-load-failed onRetry={this.reads.retry} />;
    if (!orgReportState.organizations) return <kv-loading-items />;
    // No organisations at all leaves the place empty. "No Results." below is for the case that
    // there are some, but the filters or the search left none over.
    if (!orgReportState.organizations.length) return;
    // The search only looks through what the filters let pass, so an organisation that is filtered
    // out can't be found by its name.
    const found = searchOrgs(filteredOrgs(), this.searchValue);
    return (
      <div class="kv-report-card org-rows">
        {found.map((org) => (
          <kv-org-line-item key={org.id} org={org} onClick={() => this.openOrgReport(org)} />
        ))}
        {!found.length && <ion-item lines="none">No Results.</ion-item>}
      </div>
    );
  }

  private renderReports() {
    return [
      <div class="cards">
        <kv-orgs-report />
        <kv-org-challenge startDay={orgReportState.startDate} endDay={orgReportState.endDate} />
      </div>,
      <kv-search-field
        placeholder={translate('SEARCH')}
        debounce={0}
        value={this.searchValue}
        onKvSearch={({ detail }) => (this.searchValue = detail.text)}
      />,
      this.renderRows(),
    ];
  }

  render() {
    const title = (
      <div class="kv-staff-report-title">
        Internal org reports for {describeRange()}
        <small class="org-type">{orgReportState.orgType}</small>
      </div>
    );
    return [
      <ion-header>
        {renderBackToolbar(
          title,
          '/',
          this.kavoraAdmin && renderIconButton('options', 'Filter organizations', this.filterOrgs),
        )}
      </ion-header>,
      <ion-content>
        <div class="kv-staff-report">
          {this.kavoraAdmin && this.renderReports()}
          {!this.areRightsKnown && <kv-loading />}
          {this.areRightsKnown && !this.kavoraAdmin && <p>Must be signed in as a Kavora Admin for report access</p>}
        </div>
      </ion-content>,
    ];
  }
}
