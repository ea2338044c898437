/*
 * Frames the routed pages with a side menu in a split pane, and keeps the notices that belong to a
 * signed-in member up to date. On connecting, it binds actions and state from the store, and
 * changes of that state run the watchers and draw the menu again. The split pane reports whether
 * the menu stands beside the content, which decides when the menu is filled, which entries it is
 * asked for and whether the tab bar shows. Menu entries navigate by their own address; a shared
 * click handler closes the menu and does the rest. What connecting subscribes to is released on
 * disconnecting.
 */
import { Capacitor } from '@capacitor/core';
import { Component, Element, h, State, Watch } from '@stencil/core';
import { getActiveChallengeBanner } from '../../../actions/challenge-banner';
import { exitBeta } from '../../../actions/user';
import { trackEvent } from '../../../global/analytics/analytics';
import { onDayChange } from '../../../global/clock/clock';
import { kvApi } from '../../../global/content/content-client';
import { deployment } from '../../../global/deployment/deployment';
import { appVersionWithBuild, isBetaAppUrl } from '../../../global/environment/environment';
import { fitbitNeedsAuthorization } from '../../../global/integrations/fitbit';
import { hasAssignments, readAssignmentOrgIds } from '../../../global/organizations/assignment-access';
import { isCurrentAssignment } from '../../../global/organizations/assignment-dates';
import { afterFirstPaint } from '../../../global/routing/first-paint';
import { goTo } from '../../../global/routing/go-to';
import { hasMenuButton, onPageShown } from '../../../global/routing/shown-page';
import { openSupportMessenger, trackSupportEvent } from '../../../global/support-chat/support-chat';
import { showOffer } from '../../../global/toast/toast';
import { translate } from '../../../global/translations/translate';
import { presentActionSheet } from '../../../global/ui/action-sheet';
import type { UserIntegrations } from '../../../global/user-doc/user-doc';
import type { RootState } from '../../../reducers/root-state';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { renderSkipLink } from '../../shared/page-frames/skip-link/skip-link';
import { isActive, type MenuItem, menuItems } from './menu-items';

/** The member's pages with the side menu: beside them where there is room, else over them. */
@Component({ tag: 'kv-gym', styleUrls: ['../side-menu.css', 'kv-gym.css'] })
export class KvGym {
  @Element() host!: HTMLElement;

  /** The menu stands beside the content and takes the place of the tab bar. */
  @State() hideTabbar = false;
  /** A closed menu is filled only now: the page inside the frame waits for all that the frame draws. */
  @State() isPageSeen = false;
  /**
   * This and the fields down to `assignments` are filled by the store mapping in
   * connectedCallback. Rendering reads them without a check, so that mapping has to come first.
   */
  @State() activePlanSlug!: string | null;
  @State() toRoute!: string | null;
  @State() subscription!: RootState['subscription'];
  @State() auth!: RootState['auth'];
  @State() userOrgId!: string | null;
  @State() stepSource!: string | null | undefined;
  @State() integrations!: UserIntegrations;
  @State() assignments!: RootState['userAssignments']['assignments'];
  /** The organisations whose members get assignments; undefined until that is known. */
  @State() assignmentOrgIds?: string[] | 'all';

  /** The kit's `menuController` is built apart from its components and knows of no menu. */
  private menu?: HTMLIonMenuElement;
  private releaseStore?: () => void;
  private stopMenuSwipe?: () => void;
  exitBeta!: Dispatched<typeof exitBeta>;
  getActiveChallengeBanner!: Dispatched<typeof getActiveChallengeBanner>;
  /**
   * The outcome of the last check, so that the toast comes once for each time the connection
   * breaks and not with every update.
   */
  private isFitbitReported = false;
  private stopDays?: () => void;

  connectedCallback() {
    // The actions are bound before the state, since authChanged and the day listener call them.
    appStore.mapDispatchToProps(this, { exitBeta, getActiveChallengeBanner });
    // A challenge is offered from one day to another.
    this.stopDays = onDayChange(() => this.auth.isAuthenticated && this.getActiveChallengeBanner());
    // Only these parts of the store reach the component. A new value in `auth` or `integrations`
    // also runs its watcher.
    this.releaseStore = appStore.mapStateToProps(this, ({ plans, ui, subscription, auth, user, userAssignments }) => ({
      activePlanSlug: plans.activePlanSlug,
      toRoute: ui.toRoute,
      subscription,
      auth,
      userOrgId: user.account.orgId,
      stepSource: user.account.stepSource,
      integrations: user.integrations,
      assignments: userAssignments.assignments,
    }));
    // Not awaited: the frame is drawn while the organisations are still unknown, and drawn again
    // when they arrive.
    this.setAssignmentsAllowed();
    // The menu hears swipes on the whole document. On a page without its button they go back.
    this.stopMenuSwipe = onPageShown((page) => {
      // Both conditions count: the page must lie inside this frame and have a menu button. Before
      // the first render there is no menu to set.
      if (this.menu) this.menu.swipeGesture = this.host.contains(page) && hasMenuButton(page);
    });
  }

  /**
   * With no earlier value to compare, a member who is signed in already gets the challenge banner
   * requested here.
   */
  componentWillLoad() {
    // The sign-in may have become known before the frame was needed, and no watcher sees that.
    this.authChanged(this.auth);
  }

  componentDidLoad() {
    // Setting this state causes a second render, which fills a menu that isn't standing beside the
    // content.
    afterFirstPaint(this.host, () => (this.isPageSeen = true));
  }

  /**
   * Each of these holds a callback into this component, which would otherwise go on being called
   * after the frame has left the page.
   */
  disconnectedCallback() {
    this.releaseStore?.();
    this.stopDays?.();
    this.stopMenuSwipe?.();
  }

  @Watch('auth')
  authChanged(auth: RootState['auth'], before?: RootState['auth']) {
    // Only the step from signed out to signed in counts. Other changes in `auth`, such as a new
    // organisation, don't request the banner again.
    if (auth.isAuthenticated && !before?.isAuthenticated) this.getActiveChallengeBanner();
  }

  @Watch('integrations')
  integrationsChanged() {
    // Four cases follow: newly needed shows the toast, still needed does nothing, no longer needed
    // dismisses it, and never needed finds no toast to dismiss.
    const needsMember = fitbitNeedsAuthorization(this.integrations, this.stepSource);
    // The member's document arrives again with every change of anything in it.
    if (needsMember && !this.isFitbitReported) this.presentFitbitToastWithOptions();
    // The member may have signed in there on another device.
    if (!needsMember) void document.querySelector<HTMLIonToastElement>('.fitbit-warning')?.dismiss();
    // Stored last, because the comparison above needs the previous outcome. Once it is false
    // again, a later break shows the toast anew.
    this.isFitbitReported = needsMember;
  }

  private presentFitbitToastWithOptions() {
    // integrationsChanged finds the toast by this class in order to dismiss it, so the two names
    // must stay the same.
    void showOffer({
      cssClass: 'fitbit-warning',
      position: 'top',
      color: 'danger',
      icon: 'alert-circle',
      header: translate('FITBIT_NEEDS_ATTENTION'),
      message: translate('FITBIT_NEEDS_ATTENTION_DESC'),
      buttons: [
        { text: translate('FIX'), handler: () => void goTo('/settings') },
        { text: translate('CANCEL'), role: 'cancel' },
      ],
    });
  }

  private async setAssignmentsAllowed() {
    // Undefined until the answer comes. As a state field it then draws the menu again, with or
    // without assignments.
    this.assignmentOrgIds = await readAssignmentOrgIds();
  }

  private openAskATrainer = () => {
    openSupportMessenger('ask-a-trainer');
    trackSupportEvent('ask_a_trainer');
    trackEvent('opened_ask_a_trainer');
  };

  /**
   * The version goes along in the text, so that a message tells which build it is about. Both the
   * footer and the sheet for leaving the beta use this.
   */
  private sendFeedback = (topic: 'feedback' | 'exit-beta') =>
    openSupportMessenger(topic, `${appVersionWithBuild} ${translate('FEEDBACK')}`);

  /**
   * Nothing is left by opening the sheet: only its second button calls leaveBeta, and cancelling
   * has no handler.
   */
  private promptExitBeta = async () => {
    await presentActionSheet({
      header: translate('WHY_LEAVING_BETA'),
      cssClass: 'kv-exit-beta',
      buttons: [
        { text: translate('SEND_FEEDBACK'), handler: () => void this.sendFeedback('exit-beta') },
        { text: translate('EXIT_BETA'), handler: () => void this.leaveBeta() },
        { text: translate('CANCEL'), role: 'cancel' },
      ],
    });
  };

  private async leaveBeta() {
    // Awaited before the address changes, since loading another page could cut the action short.
    // If it fails, the member stays where they are.
    await this.exitBeta();
    if (isBetaAppUrl()) window.location.assign(deployment.productionAppUrl);
  }

  /**
   * Shared by the entries and the logo. An entry without a path is the one for asking a trainer,
   * as there is nowhere to navigate. The logo passes only a path, so it closes the menu and
   * nothing more.
   */
  private choose({ path, activeKey }: Pick<MenuItem, 'path' | 'activeKey'>) {
    this.menu?.close();
    if (!path) this.openAskATrainer();
    if (activeKey === 'my-kavora') trackEvent('tapped_my_kavora_tab');
  }

  /**
   * Worked out anew at each render, in groups that become separate lists. The number of due
   * assignments counts the current ones only: of three with one current, it is 1.
   */
  private items(): MenuItem[][] {
    const { assignmentOrgIds, auth } = this;
    return menuItems({
      isWide: this.hideTabbar,
      isPhoneApp: Capacitor.isNativePlatform(),
      activePlanSlug: this.activePlanSlug,
      subscription: this.subscription,
      auth,
      userOrgId: this.userOrgId,
      assignmentsAllowed: hasAssignments(assignmentOrgIds, auth.orgId),
      dueAssignments: this.assignments.filter(isCurrentAssignment).length,
    });
  }

  render() {
    // While the sign-in is still unknown this is false, so the menu isn't disabled and enabled
    // again during the start for somebody who is signed in.
    const isSignedOut = this.auth.authLoaded && !this.auth.isAuthenticated;
    return [
      renderSkipLink(),
      <ion-split-pane
        contentId="main-content"
        disabled={isSignedOut}
        onIonSplitPaneVisible={({ detail }) => {
          // True when the menu stands beside the content. The same value then fills the menu
          // without waiting for the page, hides the tab bar and is passed on to menuItems.
          this.hideTabbar = detail.visible;
        }}
      >
        <ion-menu
          ref={(menu) => {
            // Kept because choose closes the menu and the page listener switches its swipe on and
            // off.
            this.menu = menu;
          }}
          contentId="main-content"
          disabled={isSignedOut}
        >
          {(this.hideTabbar || this.isPageSeen) && this.renderMenu()}
        </ion-menu>
        <ion-router-outlet id="main-content" class={{ 'hide-tabbar': this.hideTabbar }} />
      </ion-split-pane>,
    ];
  }

  private renderMenu() {
    // Without a known environment it counts as 'prod', which leaves out the entries for leaving
    // the beta and sending feedback.
    const environment = kvApi?.env ?? 'prod';
    return [
      <ion-header class="ion-no-border">
        <ion-toolbar>
          <ion-router-link
            class="ion-focusable"
            href="/"
            aria-label={translate('HOME_MENU')}
            onClick={() => this.choose({ path: '/' })}
          >
            <kv-logo color="#fff" beta={environment === 'beta'} />
          </ion-router-link>
        </ion-toolbar>
      </ion-header>,
      <ion-content>
        <nav>
          {this.items().map((group) => (
            <ion-list lines="none">{group.map((item) => this.renderItem(item))}</ion-list>
          ))}
        </nav>
      </ion-content>,
      <ion-footer class="ion-no-border">
        {environment !== 'prod' && (
          <ion-list lines="none">
            <ion-item button detail={false} onClick={this.promptExitBeta}>
              <ion-label>{translate('EXIT_BETA')}</ion-label>
            </ion-item>
            <ion-item button detail={false} onClick={() => this.sendFeedback('feedback')}>
              <ion-label>{translate('SEND_FEEDBACK')}</ion-label>
            </ion-item>
          </ion-list>
        )}
        <p class="version">{appVersionWithBuild}</p>
      </ion-footer>,
    ];
  }

  /**
   * The badge is tested with a ternary because `&&` would print a count of 0 as text. An entry
   * without a path gets no address and relies on its click alone.
   */
  private renderItem(item: MenuItem) {
    // Follows the route in the store, so the mark moves however the page was reached, not just by
    // a click here.
    const active = isActive(item.activeKey, this.toRoute);
    // A leading slash means an image file and anything else a name in the kit: '/a.svg' gives {
    // src: '/a.svg' }, 'home' gives { name: 'home' }.
    const icon = item.icon.startsWith('/') ? { src: item.icon } : { name: item.icon };
    return (
      <ion-item
        key={item.label}
        button
        detail={false}
        href={item.path}
        class={{ 'active-route': active }}
        aria-current={active ? 'page' : undefined}
        data-intercom-target={item.path ? undefined : 'Ask a trainer'}
        onClick={() => this.choose(item)}
      >
        <ion-icon slot="start" aria-hidden="true" {...icon} />
        <ion-label>{item.label}</ion-label>
        {item.hasWarning && (
          <ion-icon slot="end" name="warning" class="warning" role="img" aria-label={translate('NEEDS_ATTENTION')} />
        )}
        {item.badge ? <ion-badge slot="end">{item.badge}</ion-badge> : null}
      </ion-item>
    );
  }
}
