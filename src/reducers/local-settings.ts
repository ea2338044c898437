/*
 * Holds preferences that belong to the device and not to the member, which is why a sign-out
 * leaves them as they are. Each action replaces one field with the value it carries, apart from
 * the disclaimers and the launch count.
 */
import { type Action, ActionType } from './action-types';

/** Settings of this device. Volumes from 0 to 100. */
export interface LocalSettingsState {
  /**
   * Stored as it comes, so the sender must keep it in range.
   */
  volume: number;
  /**
   * Kept apart from the volume, so unmuting brings the old level back.
   */
  muted: boolean;
  /** Lower the audio of other apps while cues play. */
  duckBackgroundAudio: boolean;
  musicVolume: number;
  myKavora: string;
  voiceCommandsEnabled: boolean;
  /**
   * Both disclaimer flags only ever go from false to true here; no action shows a dismissed one
   * again.
   */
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

export function localSettingsReducer(state = initialLocalSettingsState(), action: Action): LocalSettingsState {
  switch (action.type) {
    case ActionType.SET_VOLUME:
      return { ...state, volume: action.volume };
    case ActionType.SET_MUTE:
      return { ...state, muted: action.muted };
    case ActionType.SET_AUDIO_DUCKING:
      return { ...state, duckBackgroundAudio: action.duckBackgroundAudio };
    case ActionType.MUSIC_VOLUME:
      return { ...state, musicVolume: action.musicVolume };
    case ActionType.SET_VOICE_COMMANDS:
      return { ...state, voiceCommandsEnabled: action.voiceCommandsEnabled };
    case ActionType.SET_MY_KAVORA:
      return { ...state, myKavora: action.myKavora };
    case ActionType.DISMISS_PT_DISCLAIMER:
      return { ...state, dismissedPtDisclaimer: true };
    case ActionType.DISMISS_MSK_DISCLAIMER:
      return { ...state, dismissedMSKDisclaimer: true };
    // A missing count is read as 0 and becomes 1. Without the fallback, undefined + 1 would give
    // NaN.
    case ActionType.INCREASE_LAUNCH_COUNT:
      // Settings stored by old versions have no count.
      return { ...state, launchCount: (state.launchCount || 0) + 1 };
    default:
      return state;
  }
}
