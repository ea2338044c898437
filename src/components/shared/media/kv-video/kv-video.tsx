import { Component, h, Listen, Prop, Watch } from '@stencil/core';

/** The looping clip of an exercise. It stands still, behind a veil, while the workout does. */
@Component({ tag: 'kv-video', styleUrl: 'kv-video.css' })
export class KvVideo {
  /** The picture that shows until the clip has arrived. */
  @Prop() poster?: string;

  @Prop() videoURL?: string;

  @Prop() workoutPlaying = false;

  private video?: HTMLVideoElement;
  private hasPlayed = false;

  /** The engine marks a clip that it holds at a pose: that one stays still when the workout goes on, or is fetched anew. */
  @Watch('workoutPlaying')
  followWorkout() {
    const { video } = this;
    if (!this.workoutPlaying || video?.hasAttribute('data-held')) video?.pause();
    else video?.play().catch((error) => console.debug('exercise video did not start', error));
  }

  @Watch('videoURL')
  releaseHold() {
    this.video?.removeAttribute('data-held');
  }

  /** A clip that couldn't be had without the network gives up for good. */
  @Listen('online', { target: 'window' })
  fetchAgain() {
    if (this.video?.error) this.video.load();
  }

  render() {
    this.hasPlayed ||= this.workoutPlaying;
    return [
      <video
        id="workout-video"
        poster={this.poster}
        src={this.videoURL}
        autoplay={this.workoutPlaying}
        // By itself it would begin only once it can play to its end.
        onCanPlay={() => this.followWorkout()}
        // Until the workout begins the engine fetches the clip, and only its picture shows.
        preload={this.hasPlayed ? 'auto' : 'none'}
        loop
        muted
        playsInline
        ref={(video) => (this.video = video)}
      >
        Your browser does not support HTML5 video.
      </video>,
      !this.workoutPlaying && <div id="video-overlay" />,
    ];
  }
}
