/*
 * Opens an organisation in the store when the frame comes into view, closes it on leaving, and
 * draws the menu around the pages. `enter` and `leave` are a pair tied together by `isShown`. The
 * answers come back through the store: changes of rights, of the error or of the route call
 * watchers, and these end in `leadOn`, which decides whether to move elsewhere. It waits for
 * `hasOpened`, so that nobody is sent away on the strength of rights that are still being renewed.
 * Without an organisation in the address the same path looks for a home to go to.
 */
import { Component, h, Listen, Prop, State, Watch } from '@stencil/core';
import { refreshUserAuth } from '../../../../actions/auth';
import { closeOrg, getOrg, openOrg } from '../../../../actions/organizations';
import { attempt } from '../../../../global/cloud/attempt';
import { kvApi } from '../../../../global/content/content-client';
import { deployment } from '../../../../global/deployment/deployment';
import { appVersionWithBuild, openInAppBrowser } from '../../../../global/environment/environment';
import { hasAssignments, readAssignmentOrgIds } from '../../../../global/organizations/assignment-access';
import { goToMissingPermission } from '../../../../global/organizations/missing-permission';
import { accessesOf, portalHomePath } from '../../../../global/organizations/org-access';
import type { Organization } from '../../../../global/organizations/organization';
import { isOrgRefused } from '../../../../global/organizations/organizations';
import { goTo } from '../../../../global/routing/go-to';
import { openSupportMessenger } from '../../../../global/support-chat/support-chat';
import { translate } from '../../../../global/translations/translate';
import { presentModal } from '../../../../global/ui/modals';
import { deepEqual } from '../../../../global/utils/records';
import type { RootState } from '../../../../reducers/root-state';
import { appStore, type Dispatched } from '../../../../stores/app-store';
import { renderIconButton } from '../../../shared/page-frames/back-header/back-header';
import { renderMenuHeader } from '../../../shared/page-frames/menu-header/menu-header';
import { renderSkipLink } from '../../../shared/page-frames/skip-link/skip-link';
import { isActive, type PortalMenuSection, portalMenu } from './portal-menu';

/** The frame of an organisation's pages: it gets the organisation, and shows the menu that fits it. */
@Component({
  tag: 'kv-portal',
  styleUrls: ['../../side-menu.css', 'kv-portal.css', '../portal-page/portal-page.css'],
})
export class KvPortal {
  /** The organisation of the address. Without one the frame looks for one to open. */
  @Prop() orgId?: string;

  @State() auth!: RootState['auth'];
  @State() memberOrgId!: string | null;
  /**
   * The store holds one organisation at a time, which need not be the one of this frame; compare
   * its id with `orgId` before using it.
   */
  @State() org!: Organization;
  @State() orgError: unknown;
  @State() toRoute!: string | null;
  @State() assignmentsAllowed = false;

  /**
   * Unset until the first render, hence the checks before its use.
   */
  private menu?: HTMLIonMenuElement;
  private releaseStore?: () => void;
  /** The frame may wait hidden under the member's pages, or under the frame of another organisation. */
  private isShown = false;
  /** Until then a refusal may stem from rights that are out of date. */
  private hasOpened = false;
  refreshUserAuth!: Dispatched<typeof refreshUserAuth>;
  openOrg!: Dispatched<typeof openOrg>;
  getOrg!: Dispatched<typeof getOrg>;
  closeOrg!: Dispatched<typeof closeOrg>;

  /**
   * The actions have to be bound here, before `componentWillLoad` calls `enter`, which uses them.
   */
  connectedCallback() {
    appStore.mapDispatchToProps(this, { refreshUserAuth, openOrg, getOrg, closeOrg });
    this.releaseStore = appStore.mapStateToProps(this, ({ auth, user, portal, ui }) => ({
      auth,
      memberOrgId: user.account.orgId,
      org: portal.org,
      orgError: portal.orgError,
      toRoute: ui.toRoute,
    }));
  }

  /**
   * Neither call is awaited, so the frame and its menu appear at once and fill in as the answers
   * arrive.
   */
  componentWillLoad() {
    void this.enter();
    void this.setAssignmentsAllowed();
  }

  /**
   * Covers a removal without `ionViewWillLeave`. After that event it does no harm, because `leave`
   * closes the organisation only while `isShown` is true.
   */
  disconnectedCallback() {
    this.releaseStore?.();
    this.leave();
  }

  @Listen('ionViewWillEnter')
  async enter() {
    // Loading and `ionViewWillEnter` both lead here. The first one sets the flag before it waits,
    // so the other does not open the organisation twice.
    if (this.isShown) return;
    this.isShown = true;
    if (this.menu) this.menu.swipeGesture = true;

    // Reset at each entry, so that an error left in the store from before moves nobody while the
    // opening is under way.
    this.hasOpened = false;
    // With an id the organisation is opened; without one the rights are renewed, since they decide
    // which home `leadOn` finds.
    await (this.orgId ? this.openOrg(this.orgId) : attempt('rights', () => this.refreshUserAuth()));
    this.hasOpened = true;
    // The watchers stayed idle during the wait, so what changed meanwhile is looked at now. If the
    // frame was left in that time, `leadOn` returns at once.
    this.leadOn();
  }

  @Listen('ionViewWillLeave')
  leave() {
    // Has to read `isShown` before the next line clears it.
    if (this.isShown && this.orgId) this.closeOrg(this.orgId);
    this.isShown = false;
    // The menu hears swipes on the whole document.
    if (this.menu) this.menu.swipeGesture = false;
  }

  @Watch('auth')
  rightsChanged(auth: RootState['auth'], before?: RootState['auth']) {
    // Compares only the accesses, so a renewed `auth` with the same ones causes no request.
    // `before` is missing when there was no earlier value to compare.
    if (!this.isShown || !this.hasOpened || !before || deepEqual(accessesOf(auth), accessesOf(before))) return;
    // The outcome arrives in the store, where a changed error calls `leadOn` by itself. Without an
    // id there is nothing to fetch, so `leadOn` is called directly.
    if (this.orgId) void this.getOrg(this.orgId);
    else this.leadOn();
  }

  /** Away from an organisation that was refused, and on to one where the address names none. */
  @Watch('orgError')
  @Watch('memberOrgId')
  @Watch('toRoute')
  leadOn() {
    // "/organization/42/challenges/7" gives the area "organization", the id "42", the page
    // "challenges" and the rest ["7"]. The first, empty piece before the leading slash is skipped.
    const [, area, orgId, page, ...rest] = location.pathname.split('/');
    // A trailing slash, as in "/organization/", yields an empty id, which has to count as none to
    // match an unset `orgId`.
    const isAtOurAddress = area === 'organization' && (orgId || undefined) === this.orgId;
    // Changes in the store reach hidden frames too. Without this check one of them could pull the
    // user away from a page that is not its own.
    if (!this.isShown || !this.hasOpened || !isAtOurAddress) return;
    if (!this.orgId) {
      // The organisation of the account comes first, and that of the rights steps in when it is
      // null. `renderWithoutOrg` asks with the same arguments, so the two must stay alike.
      const home = portalHomePath(this.auth, this.memberOrgId ?? this.auth.orgId, this.org.id);
      if (home) void goTo(home, 'root');
    } else if (this.org.id === this.orgId && isOrgRefused(this.orgError)) {
      // That page lies under the same address, so the refusal still holds there; without this
      // return each change of the route would lead to it again.
      if (page === 'missing-permission') return;
      // An administrator passed on the address of a challenge: members have a page of their own for it.
      if (page === 'challenges' && rest[0]) void goTo(`/challenges/${rest.join('/')}`, 'root');
      else void goToMissingPermission(orgId);
    }
  }

  /**
   * Read once per load. The menu is drawn without assignments at first and again when the state
   * changes.
   */
  private async setAssignmentsAllowed() {
    this.assignmentsAllowed = hasAssignments(await readAssignmentOrgIds(), this.orgId);
  }

  private changeOrg = () => void presentModal('kv-organizations-page', { kavoraAdmin: this.auth.kavoraAdmin });

  /**
   * Others than administrators need at least two accesses, as with one there is nothing to switch
   * to.
   */
  private get maySwitch() {
    return this.auth.kavoraAdmin || accessesOf(this.auth).length > 1;
  }

  render() {
    // Undefined while the store still holds another organisation, or after an error. The menu then
    // gets none, and no foreign name appears in the header.
    const org = this.org.id === this.orgId && !this.orgError ? this.org : undefined;
    return [
      renderSkipLink(),
      <ion-split-pane contentId="main-content">
        <ion-menu
          ref={(menu) => {
            this.menu = menu;
          }}
          contentId="main-content"
          type="overlay"
        >
          <ion-header class="ion-no-border">
            <ion-toolbar>
              <ion-router-link
                class="ion-focusable"
                href="/"
                routerDirection="root"
                aria-label={translate('HOME_MENU')}
                onClick={() => this.menu?.close()}
              >
                <kv-logo color="#fff" beta={kvApi?.env === 'beta'} />
              </ion-router-link>
              <p class="org-name">{org?.name}</p>
            </ion-toolbar>
          </ion-header>
          <ion-content>
            <nav>
              {portalMenu(org, this.assignmentsAllowed)
                .filter(({ offersSwitch }) => this.orgId || offersSwitch)
                .map((section) => this.renderSection(section))}
            </nav>
          </ion-content>
          {renderFooter()}
        </ion-menu>
        {/* Product analytics sends the texts of what is tapped, and here those are people's names. */}
        {this.orgId ? (
          <ion-router-outlet id="main-content" data-amp-mask data-amp-mask-attributes="aria-label" />
        ) : (
          this.renderWithoutOrg()
        )}
      </ion-split-pane>,
    ];
  }

  /**
   * Without an organisation the rows are left out, as their addresses need its id; what remains is
   * the title and the button for switching. For the id "42" the path "/members-report" becomes
   * "/organization/42/members-report". What a row holds besides label and path is passed on to the
   * item unchanged.
   */
  private renderSection({ title, rows, offersSwitch }: PortalMenuSection) {
    return (
      <section key={title}>
        <div class="section-title">
          <h2>{title}</h2>
          {offersSwitch && this.maySwitch && (
            <ion-buttons>{renderIconButton('shuffle', translate('SWITCH_ORGANIZATION'), this.changeOrg)}</ion-buttons>
          )}
        </div>
        {this.orgId &&
          rows.map(({ label, path, ...icon }) => (
            <portal-menu-item
              key={label}
              href={`/organization/${this.orgId}${path}`}
              active={isActive(path, this.toRoute)}
              {...icon}
            >
              {label}
            </portal-menu-item>
          ))}
      </section>
    );
  }

  /**
   * Stands in for the router outlet and has to carry the same id, because the split pane and the
   * menu find their content by it. While there is a home to go to, the content stays empty, since
   * `leadOn` is about to move there; the note about no open organisation appears only without one.
   */
  private renderWithoutOrg() {
    return (
      <div id="main-content" class="ion-page">
        {renderMenuHeader(translate('ADMIN_PORTAL'))}
        <ion-content>
          {!portalHomePath(this.auth, this.memberOrgId ?? this.auth.orgId, this.org.id) && (
            <kv-zero-state labelText={translate('NO_ORGANIZATION_OPEN')}>
              <ion-icon slot="icon" name="business-outline" aria-hidden="true" />
              {this.maySwitch && (
                <ion-button slot="button" onClick={this.changeOrg}>
                  {translate('ORGANIZATIONS')}
                </ion-button>
              )}
            </kv-zero-state>
          )}
        </ion-content>
      </div>
    );
  }
}

/**
 * A constant below the class is enough, because `render` runs after the whole module has been
 * evaluated. It needs nothing from the instance, so the footer is the same with and without an
 * organisation.
 */
const renderFooter = () => (
  <ion-footer class="ion-no-border">
    <section>
      <p class="version">{appVersionWithBuild}</p>
      <portal-menu-item icon="book" onClick={() => openInAppBrowser(deployment.productPages.clientResources)}>
        {translate('CLIENT_RESOURCES')}
      </portal-menu-item>
      <portal-menu-item icon="chatbox" onClick={() => openSupportMessenger('portal-support')}>
        {translate('CONTACT_SUPPORT')}
      </portal-menu-item>
      <portal-menu-item icon="arrow-back" href="/">
        {translate('RETURN_TO_KAVORA')}
      </portal-menu-item>
    </section>
  </ion-footer>
);
