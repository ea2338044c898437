/*
 * Plays a lesson's video under controls of its own and logs the watched time at the end. The video
 * element is the source of truth: its events set the playing state, and readClocks copies position
 * and watched time into the state that is drawn. PlayedTime counts only while it is told that the
 * video plays, so watched time and position can differ. Ending, by the video or by the member,
 * goes through endAndLogContent, which takes effect once. Whether the lesson was logged today is
 * read in the background beforehand.
 */
import { Component, Host, h, Listen, Prop, State } from '@stencil/core';
import { findContent } from '../../../global/content/content';
import { kvApi } from '../../../global/content/content-client';
import { showEndLearningLibrary } from '../../../global/learning-library/learning-library';
import { fetchEndPage } from '../../../global/media/fetch-end-page';
import { PlayedTime } from '../../../global/media/played-time';
import { nutritionVideoUrl } from '../../../global/nutrition/nutrition';
import { PageReads } from '../../../global/pages/page-reads';
import { showErrorToast } from '../../../global/toast/toast';
import { translate } from '../../../global/translations/translate';
import { formatClock } from '../../../global/workouts/durations';
import type { LearningLibraryItem } from '../../../packages/kv-api';
import { isLessonLoggedToday, logLesson } from './lesson-log';

/** A finger never leaves the way a mouse does, so the controls also go by themselves. */
const CONTROLS_STAY_MS = 3000;

/** Plays the video of a lesson and logs that it was watched. */
@Component({ tag: 'kv-learning-library-player-page', styleUrl: 'kv-learning-library-player-page.css' })
export class KvLearningLibraryPlayerPage {
  /** Where the lesson was opened from; it goes into the log. */
  @Prop() collectionSlug!: string;

  /** The lesson's slug. */
  @Prop() contentSlug!: string;

  /**
   * Also true while the video buffers, see waits, so it tells what the button shows, not whether
   * pictures move.
   */
  @State() isPlaying = false;
  /** The member wants to watch, and the video is still on its way. */
  @State() isWaiting = false;
  /**
   * Zero until the video can play; render guards its division against that.
   */
  @State() duration = 0;
  @State() currentTime = 0;
  @State() totalTimeLogged = 0;
  /**
   * From 0 to 100, as the controls give it.
   */
  @State() volume = 100;
  @State() muted = false;
  @State() showVideoControls = true;

  private video?: HTMLVideoElement;
  private hasFailed = false;
  /**
   * Stays false until the log has been read, so until then the lesson counts as not yet logged
   * today.
   */
  private logSubmittedTodayAlready = false;
  /**
   * The callback lets the counter refresh the clocks while the video plays.
   */
  private played = new PlayedTime(() => this.readClocks());
  private reads = new PageReads();
  private hideTimer?: ReturnType<typeof setTimeout>;

  /**
   * Nothing is returned, so the page is drawn without waiting for the log.
   */
  componentWillLoad() {
    this.reads.forMember(() =>
      this.reads.once(
        'log',
        () => isLessonLoggedToday(this.contentSlug),
        (isLogged) => (this.logSubmittedTodayAlready = isLogged),
      ),
    );
  }

  componentDidLoad() {
    // Fetched ahead, so that it is at hand when the video ends.
    fetchEndPage();
  }

  /**
   * The counter, the pending read and the timer would otherwise go on working for a page that is
   * gone.
   */
  disconnectedCallback() {
    this.played.end();
    this.reads.end();
    clearTimeout(this.hideTimer);
  }

  /**
   * Looked up at each use, so a lesson that arrives with later content is found. Render takes null
   * to mean that there is none, and undefined that it is still loading.
   */
  private get sessionObject() {
    return findContent('learningLibrary', this.contentSlug);
  }

  @Listen('kvTogglePlay')
  togglePlay() {
    // A failed video has to be loaded again before it can play, so this comes before the look at
    // paused.
    if (this.hasFailed) this.loadAgain();
    // Without a video element, paused is undefined and this branch is taken, where the optional
    // call does nothing. The other branch can therefore count on the element.
    if (!this.video?.paused) this.video?.pause();
    else this.video.play().catch((error) => console.debug('lesson did not start', error));
  }

  /** The network may be back. The video goes on where it had stopped. */
  private loadAgain() {
    // Kept before load, which sets the video back to its start. The value is in whole seconds: a
    // video that failed at 83.7 goes on from 83.
    const { currentTime } = this;
    this.hasFailed = false;
    this.video?.load();
    if (this.video) this.video.currentTime = currentTime;
  }

  @Listen('kvJump')
  jump({ detail: seconds }: CustomEvent<number>) {
    // Negative seconds jump back; the browser keeps the position within the video.
    if (this.video) this.video.currentTime += seconds;
    // Read at once, so that the time shown also moves while the video is paused.
    this.readClocks();
  }

  private readClocks() {
    const position = this.video?.currentTime ?? 0;
    // The counter has to learn the position before its seconds are read below.
    this.played.reached(position);
    // Whole seconds, so that the page is redrawn for this at most once a second.
    this.currentTime = Math.floor(position);
    this.totalTimeLogged = this.played.seconds;
  }

  /**
   * Every real start and stop comes through here, from the video's own events and not from the
   * button, so a start that the browser refuses never shows as playing.
   */
  private setPlaying(isPlaying: boolean) {
    this.isPlaying = isPlaying;
    this.isWaiting = false;
    this.played.setPlaying(isPlaying);
    // Controls go as soon as the video plays and come back when it stops.
    this.showVideoControls = !isPlaying;
    this.readClocks();
  }

  /**
   * Each call starts the wait afresh, so the controls stay as long as the pointer keeps moving.
   */
  private showControls = () => {
    this.showVideoControls = true;
    clearTimeout(this.hideTimer);
    // Looks at isPlaying when the time is up, not when it starts: a video paused by then keeps its
    // controls, and controls already hidden stay hidden.
    this.hideTimer = setTimeout(() => (this.showVideoControls &&= !this.isPlaying), CONTROLS_STAY_MS);
  };

  private setVolume = ({ detail: volume }: CustomEvent<number>) => {
    this.volume = volume;
    // The video element takes 0 to 1, so 40 becomes 0.4.
    if (this.video) this.video.volume = volume / 100;
  };

  /** The button already offers the pause: who taps it once more doesn't want to wait. */
  private waits = () => {
    // Time spent buffering is not watched time, so the counter stops although the button keeps
    // showing the pause. The next playing event, through setPlaying, clears isWaiting and starts
    // it again.
    this.played.setPlaying(false);
    this.isPlaying = this.isWaiting = true;
  };

  private ready = () => {
    this.duration = this.video?.duration ?? 0;
    this.showControls();
  };

  private failed = () => {
    // Makes the next tap on play load the video again.
    this.hasFailed = true;
    this.setPlaying(false);
    showErrorToast(translate('VIDEO_NOT_LOADED'));
  };

  private endAndLogContent = () => {
    // end reports whether there was still something to end. The video's own ending and the end
    // button can both lead here, and only the first gets through.
    if (!this.played.end()) return;
    const { collectionSlug, contentSlug, sessionObject: lesson, logSubmittedTodayAlready: isLoggedToday } = this;
    this.video?.pause();
    showEndLearningLibrary(collectionSlug, contentSlug, lesson?.name);
    // The watched seconds are logged, not the position, so skipping to the end doesn't make a full
    // lesson. An unknown lesson still leads to the end page but isn't logged.
    if (lesson) logLesson(lesson, { collectionSlug, seconds: this.played.seconds, isLoggedToday });
  };

  private renderVideo({ slug }: LearningLibraryItem) {
    return (
      <video
        ref={(video) => (this.video = video)}
        playsInline
        preload="auto"
        // An iPad's pages can't set the volume, only mute.
        muted={this.muted || !this.volume}
        onCanPlay={this.ready}
        onCanPlayThrough={this.showControls}
        onPlaying={() => this.setPlaying(true)}
        onWaiting={this.waits}
        onPause={() => this.setPlaying(false)}
        onSeeking={this.showControls}
        onSeeked={this.showControls}
        onEnded={this.endAndLogContent}
        onError={this.failed}
      >
        <source src={nutritionVideoUrl(kvApi.language, slug)} type="video/mp4" onError={this.failed} />
        Your browser does not support HTML video.
      </video>
    );
  }

  /**
   * Without a lesson the controls are still drawn, with a message in place of the name and play
   * disabled. Progress is the watched share: 45 seconds of a video of 180 give 0.25, wherever the
   * position is.
   */
  render() {
    const { sessionObject: lesson } = this;
    return (
      <Host
        onClick={this.showControls}
        onPointerMove={this.showControls}
        onMouseEnter={this.showControls}
        onMouseLeave={() => (this.showVideoControls = false)}
      >
        {lesson && this.renderVideo(lesson)}
        <ion-spinner hidden={!this.isWaiting} aria-label={translate('LOADING')} />
        <kv-media-controls
          key="controls"
          class={{ 'is-away': !this.showVideoControls }}
          footerId="bottomOverlayElement"
          name={lesson?.name ?? translate(lesson === null ? 'CANT_FIND' : 'LOADING')}
          timeString={formatClock(this.currentTime)}
          progress={this.duration ? this.totalTimeLogged / this.duration : 0}
          canPlay={!!lesson}
          isPlaying={this.isPlaying}
          volume={this.volume}
          muted={this.muted}
          onKvEnd={this.endAndLogContent}
          onKvVolume={this.setVolume}
          onKvToggleMute={() => (this.muted = !this.muted)}
        />
      </Host>
    );
  }
}
