export const TOTAL_SECONDS = 300;
export const EXERCISE_SECONDS = 10;

const CLIPS = [
  'plank-jack',
  'mountain-climber',
  'side-stretch',
  'resistance-loop-squats',
  'arm-raise',
  'hand-to-hand-kettlebell-swing',
];

/** What the preview shows after so many seconds. It starts again in place of showing zero. */
export function previewMoment(secondsPlayed: number) {
  const second = secondsPlayed % TOTAL_SECONDS;
  return {
    secondsLeft: TOTAL_SECONDS - second,
    exerciseSecondsLeft: EXERCISE_SECONDS - (second % EXERCISE_SECONDS),
    clip: `/assets/video/${CLIPS[Math.floor(second / EXERCISE_SECONDS) % CLIPS.length]}.mp4`,
  };
}
