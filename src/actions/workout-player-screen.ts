import { KeepAwake } from '@capacitor-community/keep-awake';

/** The exercise video of the player screen, when that screen is open. The exercise preview has one of the same id. */
const exerciseVideo = () => document.querySelector<HTMLVideoElement>('kv-workout-player-page kv-video #workout-video');

export function playActiveVideo(): void {
  const video = exerciseVideo();
  video?.removeAttribute('data-held');
  // A browser may refuse, or the next exercise may replace the clip before it starts.
  video?.play().catch((error) => console.debug('exercise video did not start', error));
}

/** Holds the exercise at a position of its clip, in milliseconds; 0 holds it where it is. */
export function pauseActiveVideo(milliseconds: number): void {
  const video = exerciseVideo();
  if (!video) return;
  video.pause();
  // Tells `kv-video` not to start it when a paused workout goes on.
  video.setAttribute('data-held', '');
  if (milliseconds) video.currentTime = milliseconds / 1000;
}

/** Not every browser can; the workout plays all the same. */
export function keepScreenAwake(): void {
  KeepAwake.keepAwake().catch((error) => console.debug('screen may sleep', error));
}

export function letScreenSleep(): void {
  KeepAwake.allowSleep().catch((error) => console.debug('screen keeps awake', error));
}
