import { Capacitor } from '@capacitor/core';
import { resolveLocalMediaUrl } from '../global/cloud/device-services';
import { assetsBaseUrl } from '../global/deployment/deployment';
import { createMusicPlayer, FeedFm, forMusicLog } from '../global/music/feed-fm';
import { isKidsMusicStation, type MusicStation, type StartedSong } from '../global/music/music-records';
import { showErrorToast } from '../global/toast/toast';
import { translate } from '../global/translations/translate';
import { ActionType } from '../reducers/action-types';
import type { MusicPlayerState } from '../reducers/music-player';
import { setInitialAudioDucking } from './local-settings';
import type { Dispatch, Thunk } from './thunk';

/** The player while it is being made: whoever asks meanwhile waits for this one. */
let creation: Promise<void> | undefined;

/** Creates the one music player, unless it stands or the device is offline. After a failure the next call tries again. */
export const initMusic = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  const { musicPlayer, ui } = getState();
  if (!musicPlayer.musicInitialized && ui.online) {
    creation ??= setUpPlayer(dispatch)
      .catch((error) => console.error('music not started:', forMusicLog(error)))
      .finally(() => {
        creation = undefined;
      });
  }
  await creation;
};

async function setUpPlayer(dispatch: Dispatch) {
  await createMusicPlayer();
  dispatch({ type: ActionType.MUSIC_INIT });
  const playing = () => dispatch({ type: ActionType.MUSIC_PLAY });
  // Listening comes before tuning, or a quick list of stations would go unheard.
  await Promise.all([
    FeedFm.on({ event: 'all' }, (event) => console.debug('music:', forMusicLog(event))),
    FeedFm.on({ event: 'play-active' }, () => Capacitor.isNativePlatform() && playing()),
    FeedFm.on({ event: 'play-resumed' }, playing),
    FeedFm.on({ event: 'play-paused' }, () => dispatch({ type: ActionType.MUSIC_PAUSE })),
    FeedFm.on({ event: 'play-started' }, (song) => song && dispatch(updateMusicState(songState(song)))),
    FeedFm.on({ event: 'stations' }, (list) => dispatch(setMusicStations('event' in list ? list.event : list))),
  ]);
  await Promise.all([FeedFm.tune(), dispatch(applyStoredMusicVolume())]);
}

const songState = ({ station, audio_file: song }: StartedSong): Partial<MusicPlayerState> => ({
  ...(station && { stationName: station.name, activeStationId: station.id }),
  ...(song && {
    songName: song.track.title,
    artistName: song.artist?.name ?? null,
    albumName: song.release?.title ?? null,
  }),
});

/** Whether there is a player to talk to, once the one that is being made stands. */
const hasPlayer = (): Thunk<Promise<boolean>> => async (_dispatch, getState) => {
  await creation;
  return getState().musicPlayer.musicInitialized;
};

/** Whoever asks for music wants more than one song, also after a workout has ended. */
const prepareToPlay = (): Thunk<Promise<boolean>> => async (dispatch) => {
  dispatch({ type: ActionType.MUSIC_UPDATE_STATE, musicPlayerState: { shouldStopMusicAfterSong: false } });
  await dispatch(initMusic());
  return dispatch(hasPlayer());
};

/** Creates the player first where there is none. */
export const playMusic = (): Thunk<Promise<void>> => async (dispatch) => {
  if (!(await dispatch(prepareToPlay()))) return;
  await FeedFm.initializeAudio();
  await FeedFm.play();
  dispatch({ type: ActionType.MUSIC_PLAY });
};

/** The slice follows when the player reports the pause. */
export const pauseMusic = (): Thunk<Promise<void>> => async (dispatch) => {
  if (await dispatch(hasPlayer())) await FeedFm.pause();
};

export const skipMusic = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  if (!getState().ui.online) {
    // The next song couldn't be fetched, and this one would be gone.
    void showErrorToast(translate('NO_CONNECTION'));
    return;
  }
  dispatch({ type: ActionType.MUSIC_SKIP });
  if (await dispatch(prepareToPlay())) await FeedFm.skip();
};

/** From 0 to 100. */
export const adjustMusicVolume =
  (volume: number): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    dispatch({ type: ActionType.MUSIC_VOLUME, musicVolume: volume });
    // A player that is still being made takes the stored volume by itself.
    if (getState().musicPlayer.musicInitialized) await FeedFm.setVolume({ volume });
  };

export const applyStoredMusicVolume = (): Thunk<Promise<void>> => (dispatch, getState) => {
  const { musicVolume } = getState().localSettings;
  return dispatch(adjustMusicVolume(Number.isFinite(musicVolume) ? musicVolume : 100));
};

/** Plays a station; the one that is playing already is paused. */
export const changeMusicStation =
  (stationId: string): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { isPlaying, activeStationId } = getState().musicPlayer;
    dispatch({ type: ActionType.MUSIC_CHANGE_STATION, stationId });
    if (!(await dispatch(prepareToPlay()))) return;
    await FeedFm.setStationId({ stationId });
    if (!isPlaying) await dispatch(playMusic());
    else if (stationId === activeStationId) await dispatch(pauseMusic());
  };

/** Ends the player, so that another app can play. */
export const stopMusic = (): Thunk<Promise<void>> => async (dispatch) => {
  if (!(await dispatch(hasPlayer()))) return;
  await FeedFm.stop();
  // A player that is stopped reports no pause.
  dispatch({ type: ActionType.MUSIC_PAUSE });
  dispatch({ type: ActionType.MUSIC_STOP });
  // The music had taken over the phone's audio session.
  await dispatch(setInitialAudioDucking());
};

/** A song has begun. The first one after the end of a workout is not played. */
export const updateMusicState =
  (musicPlayerState: Partial<MusicPlayerState>): Thunk =>
  (dispatch, getState) => {
    const { workoutPlayer, musicPlayer } = getState();
    if (!workoutPlayer.isPlaying && musicPlayer.shouldStopMusicAfterSong) void dispatch(pauseMusic());
    dispatch({ type: ActionType.MUSIC_UPDATE_STATE, musicPlayerState });
  };

/** Members of the youth programme get the children's stations only. */
export const setMusicStations =
  (listed: MusicStation[]): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const pictured = await Promise.all(listed.map(withImage));
    const isYouth = getState().subscription.source === 'kavora-youth';
    const stations = isYouth ? pictured.filter(isKidsMusicStation) : pictured;
    dispatch({ type: ActionType.MUSIC_SET_FEEDFM_STATIONS, stations });
  };

async function withImage(station: MusicStation): Promise<MusicStation> {
  const name = station.options?.s_id ?? station.options?.stationID;
  return { ...station, image: await resolveLocalMediaUrl(`${assetsBaseUrl}/images/music/${name}.png`) };
}
