import { forceUpdate, getElement, Host, h } from '@stencil/core';
import { getOrg } from '../../../../actions/organizations';
import { isPermissionDenied } from '../../../../global/cloud/is-permission-denied';
import type { Failed } from '../../../../global/cloud/listen-to';
import { goToMissingPermission } from '../../../../global/organizations/missing-permission';
import { accessesOf, isOrgReportVisible, type MemberDataRight } from '../../../../global/organizations/org-access';
import type { LoadedOrganization } from '../../../../global/organizations/organization';
import { isOrgRefused } from '../../../../global/organizations/organizations';
import { PageReads } from '../../../../global/pages/page-reads';
import { translate } from '../../../../global/translations/translate';
import { deepEqual } from '../../../../global/utils/records';
import { appStore } from '../../../../stores/app-store';
import { followState } from '../../../../stores/follow-state';
import { renderBackButton } from '../../../shared/page-frames/back-header/back-header';
import { renderMenuButton } from '../../../shared/page-frames/menu-header/menu-header';

interface PortalPageLook {
  title: string;
  /** A small line under the title, such as a report's period. */
  subtitle?: string;
  /** Below the organisation's address, such as "/groups". With it the page has an arrow in place of the menu button. */
  backTo?: string;
  /** At the end of the title's toolbar. */
  buttons?: unknown;
  /** Further `ion-toolbar`s below the title: segments, a search field. */
  toolbars?: unknown;
  /** Below the content: an `ion-footer`, or an `ion-fab`. */
  footer?: unknown;
  /** Shows a progress bar; the content stays. */
  isLoading?: boolean;
}

/**
 * What every page of the portal stands on: it waits for the organisation of its address, checks the page's right, and
 * begins anew after a switch. A read that is refused leads to the missing-permission page; any other failure offers
 * another try in place of the content.
 *
 *     private portal = new PortalPage(this, 'showGroups');
 *     connectedCallback()    { this.portal.open((org) => this.portal.once('groups', () => getOrgGroups(org.id), (groups) => …)); }
 *     disconnectedCallback() { this.portal.close(); }
 *     render()               { return this.portal.render({ title, isLoading: !this.groups }, (org) => …); }
 */
export class PortalPage {
  /** Kept up to date. Undefined until it is read, and for who lacks the right: never another than that of the address. */
  org?: LoadedOrganization;

  private reads: PageReads;
  private orgId?: string;
  private isOrgUnreachable = false;
  private isRefused = false;
  private release?: () => void;

  constructor(
    private readonly page: object,
    private readonly right?: MemberDataRight,
  ) {
    this.reads = new PageReads(page);
  }

  get isStaff(): boolean {
    return appStore.getState()?.auth.kavoraAdmin ?? false;
  }

  /** Who has the curriculum alone looks after the members, but makes and removes no administrators. */
  get givesRoles(): boolean {
    const accesses = accessesOf(appStore.getState()!.auth);
    return this.isStaff || accesses.some(({ orgId, type }) => orgId === this.orgId && type !== 'curriculumOnly');
  }

  /** The address of a page of this organisation: `path('/groups')`. */
  path = (below = ''): string => `/organization/${this.orgId}${below}`;

  /**
   * `begin` runs when the organisation is there, and again for another one: it drops what the page holds and reads.
   * `changed` runs when the same one's record has changed, for what was read by it.
   */
  open(
    begin: (org: LoadedOrganization) => unknown = () => {},
    changed: (org: LoadedOrganization) => unknown = () => {},
  ) {
    const element = getElement(this.page);
    const look = () => this.look(begin, changed);
    const stopWatching = followState(({ portal }) => portal, look);
    element.addEventListener('ionViewDidEnter', this.leaveIfRefused);
    this.release = () => {
      stopWatching();
      element.removeEventListener('ionViewDidEnter', this.leaveIfRefused);
    };
    look();
  }

  close() {
    this.release?.();
    this.reads.end();
    this.org = undefined;
  }

  /** Asks once, as `PageReads` does. What the page can do without catches its own failure in `ask`. */
  once<Answer>(name: string, ask: () => Promise<Answer>, answered: (answer: Answer) => void): Promise<void> {
    const orgId = this.org?.id;
    const asked = () =>
      ask().catch((error) => {
        if (this.org?.id === orgId) this.noteFailure(error);
        throw error;
      });
    return this.reads.once(name, asked, answered);
  }

  /** Keeps listening, as `PageReads` does. */
  live<Answer>(
    name: string,
    listen: (report: (answer: Answer) => void, failed: Failed) => (() => void) | undefined,
    answered: (answer: Answer) => void,
  ) {
    const listenForRefusal: typeof listen = (report, failed) =>
      listen(report, (error) => {
        this.noteFailure(error);
        failed(error);
      });
    this.reads.live(name, listenForRefusal, answered);
  }

  /** The whole page. `content` is only asked for while the organisation is there and no read has failed. */
  render(
    { title, subtitle, backTo, buttons, toolbars, footer, isLoading }: PortalPageLook,
    content: (org: LoadedOrganization) => unknown,
  ) {
    const hasFailed = !this.isRefused && (this.isOrgUnreachable || this.reads.hasFailed());
    const org = hasFailed || this.isRefused ? undefined : this.org;
    // They also lead away from what couldn't be read, such as another period.
    const isOpen = this.org && !this.isRefused;
    const controls = isOpen && toolbars;
    return (
      <Host class="kv-portal-page">
        {/* Anew, since toolbars that come later would be put above the title. */}
        <ion-header key={controls ? 'whole' : 'title'}>
          <ion-toolbar>
            <ion-buttons slot="start">
              {backTo === undefined ? renderMenuButton() : renderBackButton(this.path(backTo))}
            </ion-buttons>
            <ion-title>
              {/* The window's title is the text of both in a row. */}
              <div class="kv-portal-title">{title}</div> {subtitle && <div class="kv-portal-subtitle">{subtitle}</div>}
            </ion-title>
            <ion-buttons slot="end">{isOpen && buttons}</ion-buttons>
          </ion-toolbar>
          {controls}
          {!hasFailed && (!org || isLoading) && (
            <ion-progress-bar type="indeterminate" aria-label={translate('LOADING')} />
          )}
        </ion-header>
        <ion-content>
          {hasFailed && <kv-load-failed onRetry={this.retry} />}
          {org && (
            <div key={org.id} class="kv-portal-content">
              {content(org)}
            </div>
          )}
        </ion-content>
        {org && footer}
      </Host>
    );
  }

  private look(begin: (org: LoadedOrganization) => unknown, changed: (org: LoadedOrganization) => unknown) {
    const { org: stored, orgError } = appStore.getState()!.portal;
    // The store may still hold the former organisation, or already the next while this page waits hidden.
    this.orgId = getElement(this.page).closest('kv-portal')?.orgId ?? stored.id ?? undefined;
    const isOurs = stored.id === this.orgId;
    const isRead = isOurs && !orgError;
    const lacksRight = isRead && this.right !== undefined && !isOrgReportVisible(stored, this.right);
    const org = isRead && !lacksRight ? (stored as LoadedOrganization) : undefined;
    // The frame answers a refusal of the organisation itself.
    const isOrgUnreachable = isOurs && Boolean(orgError) && !isOrgRefused(orgError);
    if (org === this.org && isOrgUnreachable === this.isOrgUnreachable && (!lacksRight || this.isRefused)) return;

    const before = this.org;
    const isAnother = org?.id !== before?.id;
    this.org = org;
    this.isOrgUnreachable = isOrgUnreachable;
    forceUpdate(this.page);
    if (isAnother) {
      this.reads.end();
      this.isRefused = false;
      if (org) begin(org);
    } else if (org && !deepEqual(org, before)) changed(org);
    if (lacksRight) this.refuse();
  }

  private noteFailure(error: unknown) {
    if (isPermissionDenied(error)) this.refuse();
  }

  private refuse() {
    this.isRefused = true;
    forceUpdate(this.page);
    this.leaveIfRefused();
  }

  /** A page that waits hidden must not take the administrator away from the one that is shown. */
  private leaveIfRefused = () => {
    const isWaiting = getElement(this.page).closest('.ion-page-hidden');
    if (this.isRefused && this.orgId && !isWaiting) void goToMissingPermission(this.orgId);
  };

  private retry = () => {
    if (this.isOrgUnreachable && this.orgId) void appStore.getStore()?.dispatch(getOrg(this.orgId));
    else this.reads.retry();
  };
}
