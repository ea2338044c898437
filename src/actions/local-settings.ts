/*
 * Creates the actions for settings in the store, and loads the playlists. The plain creators only
 * describe a change for the reducers, while the thunks ask the device or Firestore first and
 * dispatch what came of it. The work outside the store is wrapped in a catch that logs, so callers
 * can await these thunks without a handler, and a failure leaves the state as it was.
 */
import { Capacitor } from '@capacitor/core';
import { doc } from 'firebase/firestore';
import { firestoreDb } from '../global/cloud/firebase';
import { readFromCloudOrDevice } from '../global/cloud/read';
import type { MusicPlaylist } from '../global/music/music-records';
import { KavoraMobile } from '../global/native/kavora-mobile';
import { type Action, ActionType } from '../reducers/action-types';
import type { Thunk } from './thunk';

/** From 0 to 100. */
export const setVolume = (volume: number): Action => ({ type: ActionType.SET_VOLUME, volume });

export const setMute = (muted: boolean): Action => ({ type: ActionType.SET_MUTE, muted });

/** Whether the audio of other apps is lowered while cues play. The device decides whether the choice holds. */
export const setAudioDucking =
  (duck: boolean): Thunk<Promise<void>> =>
  async (dispatch) => {
    try {
      // Must stay ahead of the dispatch: a rejection jumps to the catch, and the earlier choice
      // stands.
      await KavoraMobile.duckAudioToggle({ duck });
      dispatch({ type: ActionType.SET_AUDIO_DUCKING, duckBackgroundAudio: duck });
    } catch (error) {
      console.error('error setting audio ducking', error);
    }
  };

/** Tells the device at the start what the member chose earlier. */
export const setInitialAudioDucking = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  // stopMusic runs this too, so it has to bear being repeated.
  if (Capacitor.isNativePlatform()) await dispatch(setAudioDucking(getState().localSettings.duckBackgroundAudio));
};

/** Loads the playlists that the music pages offer. */
export const getMusicPlaylists = (): Thunk<Promise<void>> => async (dispatch) => {
  if (!firestoreDb) return;
  try {
    const music = await readFromCloudOrDevice<{ stations?: MusicPlaylist[] }>(doc(firestoreDb, 'options', 'music'));
    // A missing document, or one without stations, hands the reducer undefined and not an empty
    // list.
    dispatch({ type: ActionType.SET_MUSIC_PLAYLISTS, musicPlaylists: music?.stations });
  } catch (error) {
    console.error('error setting music playlists:', error);
  }
};

export const setVoiceCommands = (enabled: boolean): Action => ({
  type: ActionType.SET_VOICE_COMMANDS,
  voiceCommandsEnabled: enabled,
});

export const dismissPtDisclaimer = (): Action => ({ type: ActionType.DISMISS_PT_DISCLAIMER });

export const dismissMSKDisclaimer = (): Action => ({ type: ActionType.DISMISS_MSK_DISCLAIMER });

export const increaseLaunchCount = (): Action => ({ type: ActionType.INCREASE_LAUNCH_COUNT });
