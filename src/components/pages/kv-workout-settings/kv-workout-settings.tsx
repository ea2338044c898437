/*
 * Shows the member's workout settings in two tabs and collects changes until they are saved. On
 * each render the form is put together from three layers: the stored or currently played settings,
 * the workout's own pose length, and the edits made here. The tabs report changes through
 * `change`, which touches the edits alone, and `save` sends just those before closing. Settings of
 * the device bypass the form and go to the store directly.
 */
import type { SegmentCustomEvent } from '@ionic/core';
import { Component, Element, Host, h, Prop, State } from '@stencil/core';
import { setAudioDucking, setVoiceCommands } from '../../../actions/local-settings';
import { updateUserWorkoutSettings } from '../../../actions/user';
import { setPoseLength } from '../../../actions/workout-player';
import { trackEvent } from '../../../global/analytics/analytics';
import { translate } from '../../../global/translations/translate';
import { askBeforeDiscarding } from '../../../global/ui/ask-before-discarding';
import { closeModal } from '../../../global/ui/modals';
import type { WorkoutSettingsForm } from '../../../packages/workout-engine';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { renderAudioTab } from './audio-tab';
import { ANY_WORKOUT, type FormAccess, fillForm, type OpenWorkout } from './settings-form';
import { renderTimingTab } from './timing-tab';

/** The member's timing and audio preferences. What was changed is written in one go. */
@Component({
  tag: 'kv-workout-settings',
  styleUrls: ['kv-workout-settings.css', '../../shared/inputs/setting-switch/setting-switch.css'],
})
export class KvWorkoutSettings {
  @Element() el!: HTMLKvWorkoutSettingsElement;

  /** The open workout, if there is one: what it doesn't allow can't be changed here. */
  @Prop() workoutPlayer?: OpenWorkout;

  /** As the member's document has them, or the usual ones until it is there. */
  @State() stored!: Partial<WorkoutSettingsForm>;
  /** What the member has chosen here. A document that arrives later doesn't undo it. */
  @State() edits: Partial<WorkoutSettingsForm> = {};
  @State() activeSegment: 'timing' | 'audio' = 'timing';
  /**
   * These two and their setters below bear the names that the audio tab expects of its device
   * settings, because the component passes itself for them.
   */
  @State() duckBackgroundAudio = true;
  @State() voiceCommandsEnabled = false;

  /**
   * The four dispatched actions are filled in by `connectedCallback`; before that they are
   * undefined, despite the `!`.
   */
  updateUserWorkoutSettings!: Dispatched<typeof updateUserWorkoutSettings>;
  setPoseLength!: Dispatched<typeof setPoseLength>;
  setAudioDucking!: Dispatched<typeof setAudioDucking>;
  setVoiceCommands!: Dispatched<typeof setVoiceCommands>;

  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ localSettings, user }) => ({
      stored: user.workoutSettings,
      duckBackgroundAudio: localSettings.duckBackgroundAudio,
      voiceCommandsEnabled: localSettings.voiceCommandsEnabled,
    }));
    appStore.mapDispatchToProps(this, { updateUserWorkoutSettings, setPoseLength, setAudioDucking, setVoiceCommands });
    // The check is handed over as a function, so it can see edits made after this point. A field
    // that was changed and then set back still counts, since its key remains.
    askBeforeDiscarding(this.el, () => Object.keys(this.edits).length > 0);
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  /**
   * Stencil renders again when the state is assigned, not when an object is changed in place,
   * hence the new object. Later fields replace earlier ones of the same name.
   */
  private change: FormAccess['change'] = (fields) => {
    this.edits = { ...this.edits, ...fields };
  };

  /**
   * Both tabs stay in the page and share one scrolling area, so a tab would otherwise open at the
   * position where the other was left.
   */
  private chooseTab = ({ detail }: SegmentCustomEvent) => {
    this.activeSegment = detail.value === 'audio' ? 'audio' : 'timing';
    void this.el.querySelector('ion-content')?.scrollToTop();
  };

  private save = () => {
    // Only a pose length chosen here goes to the player as well. The wheel for it starts at 8, so
    // a chosen length is never 0 and the plain truth test is enough.
    if (this.edits.poseLength) this.setPoseLength(this.edits.poseLength);
    // Sending the edits instead of the whole form keeps defaults and the workout's own values out
    // of the member's document.
    void this.updateUserWorkoutSettings(this.edits);
    void trackEvent('changed_workout_settings');
    void closeModal(this.el);
  };

  render() {
    // A yoga workout may bring a pose length of its own, and one that has begun doesn't follow what another device stores:
    // both are shown, but don't become the member's.
    const { workoutStarted, workoutSettings: playedBy } = this.workoutPlayer ?? {};
    // `fillForm` replaces missing and null fields by the defaults, so the tabs can count on a
    // complete form.
    const stored = fillForm(workoutStarted ? playedBy : this.stored);
    const poseLength = playedBy?.poseLength ?? stored.poseLength;
    // The edits come last and win. With 25 stored and 47 from the workout the form shows 47; after
    // the member picks 50 it shows 50, and only then do the edits hold a pose length.
    const access = { form: { ...stored, poseLength, ...this.edits }, change: this.change };
    return (
      <Host>
        <ion-header>
          <ion-toolbar>
            <ion-buttons slot="start">
              <ion-button onClick={() => closeModal(this.el)}>{translate('CANCEL')}</ion-button>
            </ion-buttons>
            <ion-title>{translate('ADVANCED_TIMING')}</ion-title>
          </ion-toolbar>
          <ion-toolbar>
            <ion-segment value={this.activeSegment} onIonChange={this.chooseTab}>
              <ion-segment-button value="timing">{translate('TIMING')}</ion-segment-button>
              <ion-segment-button value="audio">{translate('AUDIO')}</ion-segment-button>
            </ion-segment>
          </ion-toolbar>
        </ion-header>
        <ion-content>
          <div class="tab" hidden={this.activeSegment !== 'timing'}>
            {renderTimingTab(access, this.workoutPlayer ?? ANY_WORKOUT)}
          </div>
          <div class="tab" hidden={this.activeSegment !== 'audio'}>
            {renderAudioTab(access, this)}
          </div>
        </ion-content>
        <ion-footer class="footer-cta no-animation ion-no-border">
          <ion-button expand="block" onClick={this.save}>
            {translate('SAVE')}
          </ion-button>
        </ion-footer>
      </Host>
    );
  }
}
