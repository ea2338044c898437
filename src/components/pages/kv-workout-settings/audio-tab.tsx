/*
 * Draws the audio tab of the workout settings: the trainer's voice with a sample, the switches for
 * spoken cues, and the advanced options. Two kinds of settings meet here: form fields are read and
 * changed through `FormAccess`, while those of the device go straight to their own setters.
 * Language, platform and environment decide which rows appear. A row that is left out becomes
 * `false` in its list, which Stencil doesn't draw.
 */
import { Capacitor } from '@capacitor/core';
import type { RadioGroupCustomEvent } from '@ionic/core';
import { h } from '@stencil/core';
import { queueAndPlayAudio, stopWorkoutAudio } from '../../../actions/workout-player-audio';
import { kvApi } from '../../../global/content/content-client';
import { assetsBaseUrl } from '../../../global/deployment/deployment';
import { translate } from '../../../global/translations/translate';
import { Select } from '../../shared/inputs/select';
import { renderSettingSwitch } from '../../shared/inputs/setting-switch/setting-switch';
import { type FieldOf, type FormAccess, switchOf } from './settings-form';
import { renderGroup } from './settings-group';

/** Settings of the device. They take effect at once, and neither saving nor cancelling touches them. */
interface DeviceSettings {
  duckBackgroundAudio: boolean;
  voiceCommandsEnabled: boolean;
  setAudioDucking: (duck: boolean) => unknown;
  setVoiceCommands: (enabled: boolean) => unknown;
}

/**
 * The path is built from the language and the voice, so 'en' and 'orvik' end in
 * /voices/en/orvik/welcome-back.mp3. The radio values are therefore folder names as well as stored
 * values.
 */
function playSample(trainerVoice: string) {
  // The sample would wait behind an earlier one, or for ever behind the cue of a paused workout.
  stopWorkoutAudio();
  queueAndPlayAudio(`${assetsBaseUrl}/voices/${kvApi.language}/${trainerVoice}/welcome-back.mp3`);
}

/**
 * The sample button reads `form.trainerVoice`, which includes edits that aren't saved yet, so a
 * voice can be heard before it is kept.
 */
const renderVoices = ({ form, change }: FormAccess) =>
  renderGroup(
    translate('TRAINER_VOICE'),
    <ion-radio-group
      aria-label={translate('TRAINER_VOICE')}
      value={form.trainerVoice}
      onIonChange={({ detail }: RadioGroupCustomEvent) => change({ trainerVoice: detail.value })}
    >
      <ion-item>
        <ion-radio value="orvik">{translate('MALE')}</ion-radio>
      </ion-item>
      <ion-item>
        <ion-radio value="lumi">{translate('FEMALE')}</ion-radio>
      </ion-item>
    </ion-radio-group>,
    <ion-button fill="clear" size="small" onClick={() => playSample(form.trainerVoice)}>
      <ion-icon slot="start" name="volume-medium" aria-hidden="true" />
      {translate('PLAY_SAMPLE')}
    </ion-button>,
  );

/**
 * `Value` ties the options to the field: a choice outside the field's own union doesn't compile,
 * and `choose` gets the narrow type without a cast.
 */
function renderSelect<Value extends string>(
  label: string,
  value: Value,
  options: [Value, string][],
  choose: (value: Value) => void,
) {
  return (
    <ion-item>
      <Select {...{ label, value, options }} onChange={choose} />
    </ion-item>
  );
}

/**
 * The select works with strings, so the flag is mapped both ways: ducking on shows '75%', and
 * choosing '100%' passes `false` to the setter.
 */
const renderDucking = (device: DeviceSettings) =>
  renderSelect(
    translate('BACKGROUND_AUDIO'),
    device.duckBackgroundAudio ? '75%' : '100%',
    [
      ['75%', '75%'],
      ['100%', '100%'],
    ],
    (volume) => device.setAudioDucking(volume === '75%'),
  );

const renderCountdown = ({ form, change }: FormAccess) =>
  renderSelect(
    translate('COUNTDOWN'),
    form.countdownAudioStyle,
    [
      ['voice', translate('VOICE')],
      ['beeps', translate('BEEPS')],
      ['none', translate('MUTED')],
    ],
    (countdownAudioStyle) => change({ countdownAudioStyle }),
  );

function renderVoiceCommands(device: DeviceSettings) {
  // Some browsers have the constructor only under its webkit prefix, hence both names. The result
  // decides the note alone; the switch is drawn and wired either way.
  const canListen = 'SpeechRecognition' in window || 'webkitSpeechRecognition' in window;
  return renderSettingSwitch({
    label: translate('VOICE_COMMANDS'),
    checked: device.voiceCommandsEnabled,
    onChange: device.setVoiceCommands,
    note: canListen ? undefined : translate('VOICE_COMMANDS_UNAVAILABLE'),
  });
}

export function renderAudioTab(access: FormAccess, device: DeviceSettings) {
  // The second voice, the tips and the encouragements were recorded in English only.
  const isEnglish = kvApi.language === 'en';
  // `FieldOf<boolean>` admits only the form's boolean fields, so a cue can't be bound to a number
  // or a text by mistake.
  const renderCue = (field: FieldOf<boolean>, label: string) => renderSettingSwitch(switchOf(access, field, label));
  // The voice commands need English and the beta environment together, ducking needs a native
  // platform, and the countdown is offered everywhere.
  return [
    isEnglish && renderVoices(access),
    renderGroup(translate('AUDIO_PROMPTS'), [
      renderCue('shouldPlayExerciseNameAudio', translate('SAY_EXERCISE_NAMES')),
      isEnglish && renderCue('shouldPlayInstructionalCues', translate('GIVE_GUIDANCE_TIPS')),
      renderCue('shouldPlayNextExerciseAudio', translate('ANNOUNCE_NEXT_EXERCISE')),
      isEnglish && renderCue('shouldPlayMotivationalAudio', translate('MOTIVATIONAL_CUES')),
      renderCue('shouldPlayWelcomeAndCongratsAudio', translate('PLAY_WELCOME_CONGRATS_AUDIO')),
    ]),
    renderGroup(translate('ADVANCED_AUDIO'), [
      Capacitor.isNativePlatform() && renderDucking(device),
      renderCountdown(access),
      isEnglish && kvApi.env === 'beta' && renderVoiceCommands(device),
    ]),
  ];
}
