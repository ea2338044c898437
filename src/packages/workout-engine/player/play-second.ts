/*
 * Carries out one second of a workout's timeline: sound, video and its holds, the countdown,
 * events, preloading, the preview of what follows, and overall progress. playSecond calls its
 * helpers in a fixed order, and they share state on the player, mainly previousSecondNumber, the
 * two running totals and a single pending pause timer. The comparison with the previous second
 * comes before that number is overwritten, and events and progress read the totals before this
 * second is added to them.
 */
import { getNextExercisePreviewSecond } from '../lengths';
import { TimerType } from '../records';
import type { TimelineSecond } from '../timeline/timeline-second';
import { WORKOUT_TIMING } from '../timing';
import type { Workout } from '../workout';
import type { WorkoutExercise } from '../workout-exercise';
import { traceSecond, traceTime } from './debug';
import type { WorkoutPlayer } from './workout-player';

/** Enough to look back over a long workout; a forgotten repetition exercise must not fill the memory. */
const RECORDED_SECONDS = 3600;

/** A workout with a time limit is complete only when it has ended. */
const MOST_PERCENT_BEFORE_THE_END = 97;

/** Everything that one second of the timeline brings: cues, timers, progress, and its place in the log. */
export function playSecond(
  player: WorkoutPlayer,
  workout: Workout,
  item: WorkoutExercise,
  second: TimelineSecond,
): void {
  player.secondsRecord.push(second);
  if (player.secondsRecord.length > RECORDED_SECONDS) player.secondsRecord.shift();
  player.registerStateChange();

  // A rest between two items sets player.onBreak, while a rest that is itself an item of the list
  // is found by isBreak.
  const isBreak = player.onBreak || workout.getExercise(workout.currentExerciseIndex).isBreak();
  if (isBreak && second.isLoggable) workout.log.addBreakSecond();

  if (second.videoUrl) playVideoAndPause(player, workout, second.videoUrl);
  playScheduledAudio(player, workout, second);
  if (second.changeSides) restartVideoAndPause(player, workout);
  showPreview(player, workout, second);

  player.displayExerciseTimer(
    second.seconds,
    second.maxSeconds,
    second.timerType,
    second.seconds > player.previousSecondNumber,
  );
  // Must stay behind the timer call: a countdown that jumps from 1 to 30 counts as reset only
  // while the old 1 is still stored.
  player.previousSecondNumber = second.seconds;
  triggerEvents(player, workout, item, second);
  if (player.config.debug) traceSecond(player, item, second);

  // Comes before the totals move: with 300 seconds left, the first loggable second still shows
  // 300. Seconds that aren't loggable leave both totals alone.
  updateTotalAndProgress(player, workout, second);
  if (second.isLoggable) {
    player.totalTime -= 1;
    player.totalTimeCompleted += 1;
    workout.log.updateTotalTimeCompleted(player.totalTimeCompleted);
    if (player.config.debug) traceTime('logTotalTime', player, second);
  }
  if (player.config.debug) traceTime('kvworkoutLoop', player, second);
}

/** Starts the video, and holds it where the member is to hold the exercise. */
function playVideoAndPause(player: WorkoutPlayer, workout: Workout, url: string) {
  // One number of milliseconds serves as the delay and as the position in the clip. With 0 or
  // nothing the clip plays on unheld.
  const holdAt = workout.getExercise(workout.currentExerciseIndex).getVideoTiming(0);
  clearTimeout(player.currentVideoPauseTimeout);
  player.playVideo(workout.assets.video.getLocation(url));
  if (!player.onBreak && holdAt) pauseVideoLater(player, holdAt, holdAt);
}

/** The clip goes on to the other side, and holds there. */
function restartVideoAndPause(player: WorkoutPlayer, workout: Workout) {
  const exercise = workout.getExercise(workout.currentExerciseIndex);
  const secondSideLasts = exercise.getVideoTiming(1);
  // The negated comparison turns away undefined and NaN as well as 0.
  if (player.onBreak || !(secondSideLasts > 0)) return;
  clearTimeout(player.currentVideoPauseTimeout);
  player.playActiveVideo();
  // The delay runs from the change of sides, the position from the start of the clip: with 2500
  // for the first side and 4500 for the second, the pause comes 4500 ms from now, at 7000.
  pauseVideoLater(player, secondSideLasts, exercise.getVideoTiming(0) + secondSideLasts);
}

function pauseVideoLater(player: WorkoutPlayer, delay: number, position: number) {
  // The handle is kept so that the next start can cancel it; otherwise an old timer would pause
  // the new clip.
  player.currentVideoPauseTimeout = setTimeout(() => player.pauseActiveVideo(position), delay);
}

function playScheduledAudio(player: WorkoutPlayer, workout: Workout, { audioUrl }: TimelineSecond) {
  if (!audioUrl || !player.isPlaying) return;
  const locate = (url: string) => workout.assets.audio.getLocation(url, player.platform);
  player.queueAndPlayAudio(Array.isArray(audioUrl) ? audioUrl.map(locate) : locate(audioUrl));
}

function showPreview(player: WorkoutPlayer, workout: Workout, { nextExercisePreviewUrl }: TimelineSecond) {
  if (!nextExercisePreviewUrl || workout.takeRestBreakNext || workout.isOnLastExercise) return;
  const showsAt = getNextExercisePreviewSecond(workout, workout.currentExerciseIndex);
  // Before the cool-downs start, the preview needs more total time left than showsAt; once they
  // have started, that limit no longer applies.
  if (!workout.cooldownsStarted && player.totalTime <= showsAt) return;
  const next = workout.getExercise(workout.nextIndex());
  player.showNextExercisePreview(next.name, workout.assets.image.getLocation(nextExercisePreviewUrl));
}

function triggerEvents(player: WorkoutPlayer, workout: Workout, item: WorkoutExercise, second: TimelineSecond) {
  if (workout.onInitialLeadInBreak && second.timerType !== TimerType.leadIn) {
    const isPastWarmups =
      !workout.workoutSettings.shouldPerformWarmUp ||
      player.totalTimeCompleted >= WORKOUT_TIMING.initialLeadInBreakSeconds;
    if (isPastWarmups && second.workoutExerciseBegin) player.onExerciseBegin(item, player.onBreak);
    // Cleared even when no event was sent, so the check is made once, at the first second that
    // isn't lead-in.
    workout.onInitialLeadInBreak = false;
  }
  if (second.preload) {
    const next = player.nextExercise();
    if (!next.isBreak()) next.preloadAssetsAsync();
  }
  if (second.calculateNext) workout.buildSeconds([workout.nextIndex()]);
}

function updateTotalAndProgress(player: WorkoutPlayer, workout: Workout, second: TimelineSecond) {
  const { totalTime, totalTimeCompleted } = player;
  if (workout.isCircuitStyle) {
    const total = workout.totalCircuitSeconds ?? 0;
    const played = second.totalTimeIndex ?? 0;
    player.displayTotalTimer(totalTimeCompleted);
    player.percentageCompleted = (played / total) * 100;
    workout.setTotalTimeRemaining(total - played);
  } else {
    // The sum stays the same while seconds move from one total to the other. With 60 left and 240
    // completed the result is 80 percent; with 3 left and 297 completed, 99 is cut to 97.
    const total = totalTime + totalTimeCompleted;
    player.displayTotalTimer(player.util.secondsToHms(totalTime));
    player.percentageCompleted = Math.min(
      total ? (totalTimeCompleted / total) * 100 : 100,
      MOST_PERCENT_BEFORE_THE_END,
    );
    workout.setTotalTimeRemaining(totalTime);
  }
  player.percentageLeft = 100 - player.percentageCompleted;
  player.displayProgressBar(player.percentageLeft, player.percentageCompleted);
}
