import { type FunctionalComponent, h } from '@stencil/core';
import { demoVideoUrl, type PoseCamera } from '../../../../global/assessments/pose-camera';
import { translate } from '../../../../global/translations/translate';

/** The mirror of a `PoseCamera`; it fills the nearest positioned element. Its screen lists pose-view.css. */
export const PoseView: FunctionalComponent<{ camera: PoseCamera }> = ({ camera }) => (
  <div key="pose-view" class="kv-pose-view">
    <video id="video" autoplay muted playsinline aria-hidden="true" ref={(video) => (camera.video = video)} />
    <canvas
      id="canvas-video"
      role="img"
      aria-label={translate('CAMERA_PICTURE')}
      ref={(canvas) => (camera.canvas = canvas)}
    />
  </div>
);

/** How the exercise is done, small, in a corner. */
export const renderDemoVideo = (exerciseSlug: string) => (
  <video
    key="demo"
    id="workout-video"
    class="kv-demo-video"
    src={demoVideoUrl(exerciseSlug)}
    autoplay
    loop
    muted
    playsinline
    aria-hidden="true"
  >
    Your browser does not support HTML5 video.
  </video>
);
