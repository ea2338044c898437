/*
 * Shows the settings and keeps them in step with the store. On connecting, the page binds its
 * actions and mirrors the slices it needs into state, and each change there renders it again. The
 * larger blocks are plain render functions that get this state and the page's callbacks, so
 * changes come back here and go out as store actions. Notifications and downloads appear only
 * outside the web, and the staff block only for admins. The page also watches the download's state
 * to announce its end, and counts taps on the version to reload.
 */
import { Component, h, Listen, State, Watch } from '@stencil/core';
import { signOutToWelcome } from '../../../actions/account';
import { checkForUpdate } from '../../../actions/check-for-update';
import { startFileSync } from '../../../actions/file-sync';
import { setUserLocale, updateUserAccount, updateUserIntegrations } from '../../../actions/user';
import { trackEvent } from '../../../global/analytics/analytics';
import { kvApi } from '../../../global/content/content-client';
import { appVersionWithBuild, platform, setHtmlLang } from '../../../global/environment/environment';
import { reloadApp } from '../../../global/environment/new-version';
import { openConnectServiceModal } from '../../../global/integrations/connect-service-modal';
import { INTEGRATION_FIELD_NAMES } from '../../../global/integrations/integrations';
import { showToast } from '../../../global/toast/toast';
import { LANGUAGE_SELF_NAMES, SUPPORTED_LANGUAGES } from '../../../global/translations/languages';
import { translate } from '../../../global/translations/translate';
import type { UserAccount, UserIntegrations } from '../../../global/user-doc/user-doc';
import { openWorkoutSettings } from '../../../global/workouts/open-workout-settings';
import type { DeployUpdateState } from '../../../reducers/deploy-update';
import type { FileSyncState } from '../../../reducers/file-sync';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { renderSignOutButton } from '../../shared/account/sign-out-button';
import { FormSection, LinkRow, SelectField } from '../../shared/inputs/form/form';
import { renderMenuHeader } from '../../shared/page-frames/menu-header/menu-header';
import { renderDownloadsBlock } from './downloads-block';
import { renderIntegrationsBlock } from './integrations-block';
import { renderStaffBlock } from './staff-block';

const TAPS_TO_RELOAD = 3;
/**
 * The longest gap between two taps that still counts as quick. Exactly 300 ms is within it.
 */
const TAP_PAUSE_MS = 300;

/** The settings of the device and the account, and for staff the ways to their tools. */
@Component({
  tag: 'kv-settings-page',
  styleUrls: [
    'kv-settings-page.css',
    '../../shared/inputs/form/form.css',
    '../../shared/inputs/setting-switch/setting-switch.css',
  ],
})
export class KvSettingsPage {
  /** The chosen one until it is stored or refused. */
  @State() language = kvApi.language;
  @State() kavoraAdmin = false;
  @State() account!: UserAccount;
  @State() integrations!: UserIntegrations;
  @State() fileSync!: FileSyncState;
  @State() deployUpdate!: DeployUpdateState;

  /**
   * These fields are empty until connectedCallback binds them to the store. After that a call
   * dispatches the action of the same name, so the code below calls them without a dispatch of its
   * own.
   */
  checkForUpdate!: Dispatched<typeof checkForUpdate>;
  setUserLocale!: Dispatched<typeof setUserLocale>;
  signOutToWelcome!: Dispatched<typeof signOutToWelcome>;
  startFileSync!: Dispatched<typeof startFileSync>;
  updateUserAccount!: Dispatched<typeof updateUserAccount>;
  updateUserIntegrations!: Dispatched<typeof updateUserIntegrations>;

  private reloadTapCount = 0;
  private lastTapAt = 0;
  /**
   * Holds for one download at a time: it stays true through further updates of a run that failed,
   * and goes back to false on the first change that comes when none was running.
   */
  private hasDownloadFailed = false;
  private releaseStore?: () => void;

  connectedCallback() {
    appStore.mapDispatchToProps(this, {
      checkForUpdate,
      setUserLocale,
      signOutToWelcome,
      startFileSync,
      updateUserAccount,
      updateUserIntegrations,
    });
    // The render reads the account and the update state without a check, so they have to be filled
    // in before it. The release function is kept to end the subscription when the page leaves the
    // document.
    this.releaseStore = appStore.mapStateToProps(this, ({ auth, user, fileSync, deployUpdate }) => ({
      kavoraAdmin: auth.kavoraAdmin,
      account: user.account,
      integrations: user.integrations,
      fileSync,
      deployUpdate,
    }));
  }

  componentDidLoad() {
    void trackEvent('viewed_settings_page');
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  /**
   * Compares two successive states of the download. While one runs, an error that differs from the
   * previous state's marks it as failed. The start of a run has a previous state that wasn't
   * syncing, so it clears the mark even if an old error is still in the store.
   */
  @Watch('fileSync')
  announceDownload(now: FileSyncState, before?: FileSyncState) {
    // The store keeps an error beyond its download, so only a new one counts.
    this.hasDownloadFailed =
      Boolean(before?.syncingFiles) && (this.hasDownloadFailed || now.syncFilesError !== before?.syncFilesError);
    // Only the step from syncing to not syncing, without a failure, gets past this. A start, a
    // progress update and a first call without a previous state all stop here.
    if (!before?.syncingFiles || now.syncingFiles || this.hasDownloadFailed) return;
    void showToast({ message: translate('EXERCISES_DOWNLOADED'), color: 'dark', buttons: [translate('CLOSE')] });
  }

  private get isUpdating() {
    // Progress of 0 means that no update is under way. While one is, taps on the version start no
    // further check and staff can't change the environment.
    return this.deployUpdate.deployProgress > 0;
  }

  private connect = async (service: string, displayManualSync: boolean) => {
    const closing = await openConnectServiceModal(service, displayManualSync);
    // A service without an entry gives undefined, and then nothing is written when its screen
    // closes.
    const field = INTEGRATION_FIELD_NAMES[service];
    // The connection ends only if the screen asked for that on closing. Clearing the token is what
    // the rows read as no longer connected.
    if (closing?.disconnectOnClose && field) await this.updateUserIntegrations({ [field]: { accessToken: null } });
  };

  private chooseEnvironment = (env: UserAccount['env']) => {
    void this.updateUserAccount({ env });
    void this.checkForUpdate();
  };

  /** The phone apps have no other way to reload. */
  private tapVersion = ({ timeStamp }: MouseEvent) => {
    // A longer pause makes this tap the first of a new series. Taps at 1000, 1200 and 1400 count
    // 1, 2, 3, while 1000, 1200 and 1600 count 1, 2, 1. The very first tap counts as 1 either way,
    // because the count starts at 0.
    this.reloadTapCount = timeStamp - this.lastTapAt > TAP_PAUSE_MS ? 1 : this.reloadTapCount + 1;
    this.lastTapAt = timeStamp;
    // Strict equality reloads once per series, as a fourth quick tap counts 4. The taps before the
    // third check for an update instead, so a single tap has a use too.
    if (this.reloadTapCount === TAPS_TO_RELOAD) void reloadApp();
    else if (!this.isUpdating) void this.checkForUpdate();
  };

  private renderVersion() {
    // The progress is a percentage, and the bar wants a share: 40 becomes 0.4.
    const { deployProgress, updateAvailable } = this.deployUpdate;
    return (
      <div key="version" class="version">
        <button type="button" class="kv-quiet" onClick={this.tapVersion}>
          {appVersionWithBuild}
        </button>
        {this.isUpdating && (
          <ion-progress-bar value={deployProgress / 100} aria-label={translate('NEW_VERSION_AVAILABLE')} />
        )}
        {updateAvailable && (
          <ion-button size="small" onClick={reloadApp}>
            {translate('NEW_VERSION_AVAILABLE')}
          </ion-button>
        )}
      </div>
    );
  }

  /** Each language is read out in itself. */
  @Listen('ionPopoverDidPresent', { target: 'document' })
  markLanguages({ target }: Event) {
    // The listener is on the document because Ionic presents a popover outside this page's own
    // element. It therefore hears of other popovers too.
    for (const choice of (target as Element).querySelectorAll('ion-radio')) {
      // Radios whose value isn't a known language code stay unmarked.
      if (choice.value in LANGUAGE_SELF_NAMES) setHtmlLang(choice.value, choice);
    }
  }

  private chooseLanguage = async (language?: string | null) => {
    // A selection without a value changes nothing.
    if (!language) return;
    // Shown at once, so the field doesn't jump back to the old language during the wait.
    this.language = language;
    await this.setUserLocale(language);
    // Read back instead of assumed. If 'de' is chosen while 'en' is active, the field shows 'de'
    // during the wait and afterwards whatever language the content client really has.
    this.language = kvApi.language;
  };

  render() {
    // The callbacks are arrow functions, so they keep their instance when taken off it and handed
    // to the blocks.
    const { integrations, connect, isUpdating, chooseEnvironment } = this;
    const { stepSource, env } = this.account;
    return [
      renderMenuHeader(translate('SETTINGS')),
      <ion-content>
        <main class="kv-form">
          <FormSection title={translate('LANGUAGE')}>
            <SelectField
              label={translate('SELECT_LANGUAGE')}
              value={this.language}
              options={SUPPORTED_LANGUAGES.map((language) => [language, LANGUAGE_SELF_NAMES[language]])}
              onChange={this.chooseLanguage}
            />
          </FormSection>
          {renderIntegrationsBlock({ integrations, stepSource, connect })}
          <FormSection title={translate('TIMING_AND_AUDIO')}>
            <LinkRow
              label={translate('WORKOUT_SETTINGS')}
              icon="options-outline"
              onClick={() => openWorkoutSettings()}
            />
          </FormSection>
          {platform !== 'web' && [
            <FormSection title={translate('NOTIFICATIONS')}>
              <LinkRow label={translate('NOTIFICATIONS')} icon="notifications-outline" href="/settings/notifications" />
            </FormSection>,
            renderDownloadsBlock(this.fileSync, this.startFileSync),
          ]}
          {this.kavoraAdmin && renderStaffBlock({ env, isUpdating, chooseEnvironment })}
          {renderSignOutButton(this.signOutToWelcome)}
          {this.renderVersion()}
        </main>
      </ion-content>,
    ];
  }
}
