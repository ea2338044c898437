/*
 * Draws the gestures, buttons and sliders over a class's video and reduces the media player's
 * state to the values that they show. Nothing is kept here: the page passes the picked state in,
 * and a tap goes either to the player's remote or to one of the page's callbacks. What the remote
 * changes comes back as a new state and a new render. A failed video counts as not busy even
 * though it can't play, so that the page's spinner stops and the play button can offer another
 * try.
 */
import { Capacitor } from '@capacitor/core';
import { Fragment, type FunctionalComponent, h } from '@stencil/core';
import type { MediaPlayerState } from 'vidstack';
import type { MediaPlayerElement } from 'vidstack/elements';
import { translate } from '../../../global/translations/translate';
import { formatClock } from '../../../global/workouts/durations';

/** What the controls show of the media player's state. Whole seconds, so that it changes once a second. */
export const pickControlsState = (state: MediaPlayerState) => ({
  currentTime: Math.round(state.currentTime),
  duration: Math.round(state.duration),
  canPlay: state.canPlay,
  hasFailed: !!state.error,
  isBusy: !state.error && (!state.canPlay || state.waiting),
  paused: state.paused,
  volume: state.muted ? 0 : state.volume,
  canSetVolume: state.canSetVolume,
  showsSubtitles: !!state.textTrack,
  canAirPlay: state.canAirPlay,
  canGoogleCast: state.canGoogleCast,
  canPictureInPicture: state.canPictureInPicture,
  pictureInPicture: state.pictureInPicture,
  canFullscreen: state.canFullscreen,
  fullscreen: state.fullscreen,
});

/**
 * Derived from the function, so a field added there is typed here and is also compared by the
 * page, which goes through the picked object's keys to see whether to render.
 */
export type ControlsState = ReturnType<typeof pickControlsState>;

interface StudioControlsProps {
  name?: string;
  /**
   * The page starts with isBusy alone, so the other fields can be undefined and need a default or
   * a test that bears it.
   */
  state: Partial<ControlsState>;
  /**
   * Undefined in the first render, before the page has its reference to the player.
   */
  remote?: MediaPlayerElement['remoteControl'];
  showMusicPlayer: boolean;
  /** Play was tapped after the video had failed. */
  onRetry: () => void;
  onEnd: () => void;
  onSubtitles: (tap: MouseEvent) => void;
  onMusic: () => void;
}

/** The media player copies it for every chapter of the video. */
const CHAPTER_TEMPLATE = `<template><div class="vds-slider-chapter">
  <div class="vds-slider-track"></div>
  <div class="vds-slider-track vds-slider-track-fill"></div>
  <div class="vds-slider-track vds-slider-progress"></div>
</div></template>`;

/**
 * The id serves as key and as class name. The key lets a button keep its element, and with it the
 * keyboard focus, when its icon and label change or a neighbour comes or goes; mute and unmute
 * share one for that reason.
 */
function renderButton(id: string, icon: string, label: string, onClick: (tap: MouseEvent) => void, isOn = false) {
  return (
    <button
      key={id}
      type="button"
      class={{ icon: true, [id]: true, 'is-on': isOn }}
      aria-label={label}
      onClick={onClick}
    >
      <ion-icon icon={icon} aria-hidden="true" />
    </button>
  );
}

/**
 * Shared by the volume and the time slider. Each call makes new nodes, as one virtual node must
 * not stand in two places.
 */
const renderSliderHandle = () => [
  <div class="vds-slider-thumb" />,
  <media-slider-preview class="vds-slider-preview">
    <media-slider-value class="vds-slider-value" />
  </media-slider-preview>,
];

/**
 * A muted player arrives here as volume 0, so one test covers both silence and muting. For
 * example, 0 offers unmute, 0.3 offers mute with the low icon and 0.5 has the high one. Before the
 * first state the volume counts as 1.
 */
function renderVolume({ state: { volume = 1, canSetVolume }, remote }: StudioControlsProps) {
  const icon = volume < 0.5 ? 'volume-low' : 'volume-high';
  return (
    <div class="group">
      {volume
        ? renderButton('mute', icon, translate('MUTE'), () => remote?.mute())
        : renderButton('mute', 'volume-mute', translate('UNMUTE'), () => remote?.unmute())}
      {canSetVolume && (
        <media-volume-slider class="vds-slider" aria-label={translate('VOLUME')}>
          <div class="vds-slider-track" />
          <div class="vds-slider-track vds-slider-track-fill" />
          {renderSliderHandle()}
        </media-volume-slider>
      )}
    </div>
  );
}

/** What the device can't do has no button. */
function renderOptions({ state, remote, onSubtitles, onMusic }: StudioControlsProps) {
  // A flag that the player hasn't reported yet is undefined, so its button appears only once the
  // player says that it can. The subtitles button passes its click event on, because the page
  // places the popover by it.
  return (
    <div class="group options">
      {renderButton(
        'captions',
        '/assets/icons/captions.svg',
        translate('SUBTITLES'),
        onSubtitles,
        state.showsSubtitles,
      )}
      {state.canAirPlay &&
        renderButton('airplay', '/assets/icons/airplay.svg', 'AirPlay', () => remote?.requestAirPlay())}
      {state.canGoogleCast &&
        renderButton('cast', '/assets/icons/chromecast.svg', 'Google Cast', () => remote?.requestGoogleCast())}
      {Capacitor.getPlatform() !== 'android' && renderButton('music', 'musical-notes', translate('MUSIC'), onMusic)}
      {state.canPictureInPicture &&
        renderButton(
          'pip',
          state.pictureInPicture ? '/assets/icons/pip-exit.svg' : '/assets/icons/pip-enter.svg',
          translate('PICTURE_IN_PICTURE'),
          () => remote?.togglePictureInPicture(),
        )}
      {state.canFullscreen &&
        renderButton(
          'fullscreen',
          state.fullscreen ? 'contract' : 'expand',
          state.fullscreen ? translate('EXIT_FULL_SCREEN') : translate('FULL_SCREEN'),
          () => remote?.toggleFullscreen(),
        )}
    </div>
  );
}

/** The gestures and buttons over a class's video. They stand inside its media player. */
export const StudioControls: FunctionalComponent<StudioControlsProps> = (props) => {
  const { state, remote } = props;
  // Jumps start from this rounded time: at 61.4 seconds it is 61, and a jump of 10 seeks to 71.
  const { currentTime = 0, duration = 0 } = state;
  // The transport stays enabled after a failure, although the video can't play, because its play
  // button is then the way to onRetry. Comparing paused with false keeps an unknown state from
  // showing as playing.
  return (
    <Fragment>
      <media-gesture class="with-mouse" event="pointerup" action="toggle:paused" />
      <media-gesture class="with-finger" event="pointerup" action="toggle:controls" />
      <media-gesture event="dblpointerup" action="toggle:fullscreen" />
      <media-gesture class="left" event="dblpointerup" action="seek:-10" />
      <media-gesture class="right" event="dblpointerup" action="seek:10" />
      <media-controls>
        <div class="top">
          <button type="button" class="end" onClick={props.onEnd}>
            {translate('END_WORKOUT')}
          </button>
          {renderVolume(props)}
          {renderOptions(props)}
        </div>
        <div class="centre">
          <kv-transport
            isPlaying={state.paused === false}
            disabled={!state.canPlay && !state.hasFailed}
            onKvTogglePlay={() => (state.hasFailed ? props.onRetry() : remote?.togglePaused())}
            onKvJump={({ detail }) => remote?.seek(currentTime + detail)}
          />
          <h1>{props.name}</h1>
        </div>
        <div class="group timeline">
          <span class="kv-figure">{formatClock(currentTime)}</span>
          <media-time-slider class="vds-time-slider vds-slider" aria-label={translate('PLAYED_SO_FAR')}>
            <media-slider-chapters class="vds-slider-chapters" innerHTML={CHAPTER_TEMPLATE} />
            {renderSliderHandle()}
          </media-time-slider>
          <span class="kv-figure">{formatClock(duration)}</span>
        </div>
        {props.showMusicPlayer && <kv-music-player />}
      </media-controls>
    </Fragment>
  );
};
