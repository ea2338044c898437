import type { MusicPlaylist, MusicStation } from '../global/music/music-records';

export interface MusicPlayerState {
  stationName: string | null;
  songName: string | null;
  artistName: string | null;
  albumName: string | null;
  songProgress: number;
  isPlaying: boolean;
  feedFMstations: MusicStation[];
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
