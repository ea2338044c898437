/*
 * Mirrors the music player for the screens: what plays, which stations exist and whether the
 * player is shown. Most details arrive in partial updates that are merged over the state, while
 * play, pause and stop set their own flags. Workout actions are handled too, because the end of a
 * workout decides when the music should stop.
 */
import type { MusicPlaylist, MusicStation } from '../global/music/music-records';
import { type Action, ActionType } from './action-types';

export interface MusicPlayerState {
  stationName: string | null;
  songName: string | null;
  artistName: string | null;
  albumName: string | null;
  songProgress: number;
  isPlaying: boolean;
  feedFMstations: MusicStation[];
  /**
   * Stays on the old station while loadingStationId names the new one; a change request does not
   * touch it.
   */
  activeStationId: string | null;
  loadingStationId: string | null;
  musicInitialized: boolean;
  musicPlaylists?: MusicPlaylist[];
  showMusicPlayer: boolean;
  /** A workout ended: let the song play out, then pause. */
  shouldStopMusicAfterSong: boolean;
}

export const initialMusicPlayerState = (): MusicPlayerState => ({
  stationName: null,
  songName: null,
  artistName: null,
  albumName: null,
  songProgress: 0,
  isPlaying: false,
  feedFMstations: [],
  activeStationId: null,
  loadingStationId: null,
  musicInitialized: false,
  musicPlaylists: [],
  showMusicPlayer: false,
  shouldStopMusicAfterSong: false,
});

export function musicPlayerReducer(state = initialMusicPlayerState(), action: Action): MusicPlayerState {
  switch (action.type) {
    case ActionType.MUSIC_INIT:
      return { ...state, musicInitialized: true };
    case ActionType.LOAD_WORKOUT:
      // A new workout cancels a stop still pending from the last one, so the music is not paused
      // in the middle of it.
      return { ...state, shouldStopMusicAfterSong: false };
    case ActionType.END_WORKOUT:
      return { ...state, shouldStopMusicAfterSong: true };
    case ActionType.MUSIC_STOP:
      // Playing again needs a new init to raise musicInitialized.
      return { ...state, musicInitialized: false, showMusicPlayer: false };
    case ActionType.MUSIC_CHANGE_STATION:
      return { ...state, loadingStationId: action.stationId };
    case ActionType.MUSIC_UPDATE_STATE:
      // Fields absent from the update keep their values, but a field present as undefined
      // overwrites.
      return { ...state, ...action.musicPlayerState };
    case ActionType.MUSIC_PAUSE:
      return { ...state, isPlaying: false };
    case ActionType.MUSIC_PLAY:
      // Playing brings the player into view, and a pause leaves it there.
      return { ...state, isPlaying: true, showMusicPlayer: true };
    case ActionType.MUSIC_SET_FEEDFM_STATIONS:
      return { ...state, feedFMstations: action.stations };
    case ActionType.SET_MUSIC_PLAYLISTS:
      return { ...state, musicPlaylists: action.musicPlaylists };
    default:
      return state;
  }
}
