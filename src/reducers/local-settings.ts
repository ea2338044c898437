/** Settings of this device. Volumes from 0 to 100. */
export interface LocalSettingsState {
  volume: number;
  muted: boolean;
  /** Lower the audio of other apps while cues play. */
  duckBackgroundAudio: boolean;
  musicVolume: number;
  myKavora: string;
  voiceCommandsEnabled: boolean;
  dismissedPtDisclaimer: boolean;
  dismissedMSKDisclaimer: boolean;
  launchCount: number;
}

export const initialLocalSettingsState = (): LocalSettingsState => ({
  volume: 100,
  muted: false,
  duckBackgroundAudio: true,
  musicVolume: 40,
  myKavora: 'calendar',
  voiceCommandsEnabled: false,
  dismissedPtDisclaimer: false,
  dismissedMSKDisclaimer: false,
  launchCount: 0,
});
