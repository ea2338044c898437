/*
 * Shows one service and lets the member connect it, sync it, choose what is exchanged and unlink
 * it. The store is mapped onto the component's state, `connectionOf` turns that into flags, and by
 * these `render` picks the switches and buttons. Handlers dispatch actions, whose effect comes
 * back through the store and renders again. One choice stays local: `disconnectOnClose` is only a
 * wish, which `close` hands to the opener of the modal. Connecting and syncing share a busy flag,
 * so they never overlap.
 */
import { Component, Element, Host, h, Listen, Prop, State } from '@stencil/core';
import {
  connectIntegration,
  setStepSource,
  switchWorkoutExchange,
  syncIntegration,
  unlinkIntegration,
} from '../../../../actions/integrations';
import type { ConnectServiceClosing } from '../../../../global/integrations/connect-service-modal';
import { type Connection, connectionOf, onlyReceives } from '../../../../global/integrations/connection';
import { fitbitNeedsAuthorization } from '../../../../global/integrations/fitbit';
import { integrationIconUrl, integrationName } from '../../../../global/integrations/integrations';
import { KavoraMobile } from '../../../../global/native/kavora-mobile';
import { goTo } from '../../../../global/routing/go-to';
import { showErrorToast, showToast } from '../../../../global/toast/toast';
import { translate } from '../../../../global/translations/translate';
import { confirmAction } from '../../../../global/ui/alert';
import { whileLoading } from '../../../../global/ui/loading';
import { closeModal } from '../../../../global/ui/modals';
import type { UserIntegrations } from '../../../../global/user-doc/user-doc';
import { appStore, type Dispatched } from '../../../../stores/app-store';
import { renderSettingSwitch } from '../../inputs/setting-switch/setting-switch';
import { renderOwnBackButton } from '../../page-frames/back-header/back-header';
import { connectionFailureText, serviceTexts } from './service-texts';

/** One service or health platform: connect it, choose what is exchanged, sync, unlink. */
@Component({
  tag: 'kv-connect-service-modal',
  styleUrls: ['kv-connect-service-modal.css', '../../inputs/setting-switch/setting-switch.css'],
})
export class KvConnectServiceModal {
  @Element() host!: HTMLElement;

  /** The integration's key. */
  @Prop() service = '';

  /** Also offers the import of workouts and the counting of steps. */
  @Prop() displayManualSync = false;

  /** Where the back button leads; the settings when empty. */
  @Prop() referringPage?: string;

  /**
   * This and `stepSource` are written by the store's mapping; the component itself only reads
   * them.
   */
  @State() integrations: UserIntegrations = {};
  @State() stepSource: string | null | undefined;
  /**
   * Set when sending is switched off for a service that only receives. Nothing is dispatched for
   * it here; the opener gets it on closing.
   */
  @State() disconnectOnClose = false;

  /**
   * `mapDispatchToProps` fills these five under the names of the imported actions. Call them
   * through `this`: the import of the same name only creates an action and dispatches nothing.
   */
  connectIntegration!: Dispatched<typeof connectIntegration>;
  setStepSource!: Dispatched<typeof setStepSource>;
  switchWorkoutExchange!: Dispatched<typeof switchWorkoutExchange>;
  syncIntegration!: Dispatched<typeof syncIntegration>;
  unlinkIntegration!: Dispatched<typeof unlinkIntegration>;

  /**
   * Not a state, since nothing on screen depends on it.
   */
  private isBusy = false;
  private releaseStore?: () => void;

  /**
   * Runs before the first render, so the first picture already has the member's integrations, and
   * again if the element is attached anew.
   */
  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ user }) => ({
      integrations: user.integrations,
      stepSource: user.account.stepSource,
    }));
    appStore.mapDispatchToProps(this, {
      connectIntegration,
      setStepSource,
      switchWorkoutExchange,
      syncIntegration,
      unlinkIntegration,
    });
  }

  disconnectedCallback() {
    // Otherwise the store would go on updating an element that has left the page.
    this.releaseStore?.();
  }

  /** The browser's and the phone's back button hand over the same answer as ours. */
  @Listen('kvBack')
  goBack(press: Event) {
    // `close` finds the way back by itself, so the event's default must not happen as well.
    press.preventDefault();
    void this.close();
  }

  private get name() {
    return integrationName(this.service);
  }

  private async close() {
    const { service, integrations } = this;
    // The wish counts only while there is still a connection to end. With the switch off but the
    // token gone meanwhile, the answer is false.
    const disconnectOnClose = this.disconnectOnClose && connectionOf(service, integrations).isConnected;
    // The modal closes first and navigation follows, so the opener has its answer before the page
    // changes.
    await closeModal(this.host, { service, disconnectOnClose } satisfies ConnectServiceClosing);
    const page = this.referringPage || '/settings';
    // Usually the page behind the modal is the one to return to, and then there is nowhere to go.
    // With no `referringPage` on '/settings' the navigation is skipped; from elsewhere it leads
    // there.
    if (location.pathname !== page) await goTo(page, 'back');
  }

  /** A second tap comes while the first is at work. */
  private async alone(work: () => Promise<void>) {
    // The second call is dropped, not queued. The flag is set before the work starts, so even two
    // taps in a row can't both pass, and `finally` clears it after a failure too; the rejection
    // itself still reaches the caller.
    if (this.isBusy) return;
    this.isBusy = true;
    await work().finally(() => (this.isBusy = false));
  }

  /**
   * The failure is caught inside the work, so what `alone` gets never rejects because of a refused
   * connection. The member sees the reason in a toast and can tap again.
   */
  private connect = () =>
    this.alone(() =>
      this.connectIntegration(this.service).catch((failure) => {
        console.error(`${this.service} not connected`, failure);
        void showToast({ message: connectionFailureText(failure), duration: 3000, color: 'danger' });
      }),
    );

  private sync = () =>
    this.alone(async () => {
      const message = translate('SYNCING_WORKOUTS_AND_STEPS');
      // A sync may end without an error and still be incomplete. Its result is then false and gets
      // the error toast, as success is claimed only for a true one.
      const isSynced = await whileLoading(() => this.syncIntegration(this.service), { message });
      void (isSynced
        ? showToast({ message: translate('SYNC_SUCCESS'), color: 'dark', duration: 2000 })
        : showErrorToast());
    });

  private unlink = async () => {
    const values = { integration: this.name };
    const isWanted = await confirmAction({
      header: translate('UNLINK_INTEGRATION', values),
      message: translate('UNLINK_INTEGRATION_DESC', values),
      confirm: translate('UNLINK'),
      isDestructive: true,
    });
    if (!isWanted) return;
    // Without this the wish would outlive the unlinking: a service connected again in the same
    // modal would show sending as off and be disconnected on closing.
    this.disconnectOnClose = false;
    this.unlinkIntegration(this.service);
  };

  /**
   * For a service that only receives, sending is the whole connection, so switching it off means
   * disconnecting. That waits until the modal closes, and switching it on again takes it back: off
   * sets the wish to true, on to false. For the others the change is dispatched at once.
   */
  private switchSending(isOn: boolean) {
    if (onlyReceives(this.service)) this.disconnectOnClose = !isOn;
    else this.switchWorkoutExchange(this.service, 'send', isOn);
  }

  /**
   * Called only while connected. Sending needs both conditions: after Strava's switch is turned
   * off the store still says that workouts are sent, and only the pending wish shows the switch as
   * off.
   */
  private renderSwitches({ sendsWorkouts, importsWorkouts }: Connection) {
    const { service } = this;
    const values = { health_app_name: this.name };
    return (
      <ion-list class="switches">
        {renderSettingSwitch({
          label: translate('SEND_WORKOUTS_TO_HEALTH', values),
          checked: sendsWorkouts && !this.disconnectOnClose,
          onChange: (isOn) => this.switchSending(isOn),
        })}
        {this.displayManualSync && [
          renderSettingSwitch({
            label: translate('IMPORT_WORKOUTS_FROM_HEALTH', values),
            checked: importsWorkouts,
            onChange: (isOn) => this.switchWorkoutExchange(service, 'import', isOn),
          }),
          renderSettingSwitch({
            label: `${translate('TRACK_STEPS_WITH')} ${this.name}`,
            checked: this.stepSource === service,
            // There is one source of steps at a time. Turning this on replaces another service's
            // key with this one, whose switch then shows off; turning it off leaves null, and no
            // steps are counted.
            onChange: (isOn) => this.setStepSource(isOn ? service : null),
          }),
          service === 'health-connect' && (
            <ion-item
              button
              detail
              onClick={() => KavoraMobile.showNativeHealthPermissions().catch(() => showErrorToast())}
            >
              <ion-label>{translate('CHECK_PERMISSIONS')}</ion-label>
            </ion-item>
          ),
        ]}
      </ion-list>
    );
  }

  private renderConnectButton() {
    // Google Fit gets an outlined button with its icon; the icon's `alt` is empty because the text
    // beside it already names the service.
    const isGoogle = this.service === 'google-fit';
    return (
      <ion-button key="connect" fill={isGoogle ? 'outline' : 'solid'} onClick={this.connect}>
        {isGoogle && <img src={integrationIconUrl(this.service)} alt="" width="20" height="20" />}
        {translate('CONNECT_WITH', { service_name: this.name })}
      </ion-button>
    );
  }

  private renderActions({ isConnected, isGone }: Connection) {
    // Fitbit can have lost its token and still have something to clean up. With only
    // `writeWorkoutsTo` left it is not connected, so the member sees the button to connect and,
    // thanks to this flag, also the one to unlink.
    const hasLostToken = this.service === 'fitbit' && fitbitNeedsAuthorization(this.integrations, this.stepSource);
    // The keys make Stencil replace the sync button by the connect button when the connection
    // changes, instead of altering one element in place.
    return (
      <div class="actions">
        {isConnected ? (
          <ion-button key="sync" onClick={this.sync}>
            {translate('START_MANUAL_SYNC')}
          </ion-button>
        ) : (
          this.renderConnectButton()
        )}
        {(isConnected || isGone || hasLostToken) && (
          <ion-button key="unlink" fill="clear" onClick={this.unlink}>
            {translate('DISCONNECT')} {this.name}
          </ion-button>
        )}
      </div>
    );
  }

  render() {
    const { service } = this;
    // Worked out anew at each render, so the flags can't lag behind the integrations in the store.
    const connection = connectionOf(service, this.integrations);
    const [header, subHeader] = serviceTexts(service);
    // Google Fit has a wide picture of its own here. For a key without a name no picture is shown
    // at all, and an empty header leaves out its heading.
    const picture =
      service === 'google-fit' ? '/assets/img/apps/google-fit-horizontal.png' : integrationIconUrl(service);
    return (
      <Host>
        <ion-header>
          <ion-toolbar>
            <ion-buttons slot="start">{renderOwnBackButton(() => this.close())}</ion-buttons>
            <ion-title>{this.name}</ion-title>
          </ion-toolbar>
        </ion-header>
        <ion-content>
          <div class="introduction">
            {this.name && <img src={picture} alt="" height="88" />}
            {header && <h2>{header}</h2>}
            <p class="kv-quiet">{subHeader}</p>
          </div>
          {connection.isConnected && this.renderSwitches(connection)}
        </ion-content>
        <ion-footer class="ion-no-border">
          <ion-toolbar>{this.renderActions(connection)}</ion-toolbar>
        </ion-footer>
      </Host>
    );
  }
}
