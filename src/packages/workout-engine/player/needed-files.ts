import type { NeededFiles } from '../assets/load-queue';
import type { Workout } from '../workout';
import type { WorkoutExercise } from '../workout-exercise';
import type { WorkoutPlayer } from './workout-player';

/** In the order in which the playlist will ask for them; what the trainer may say at any time follows the next item. */
export function getNeededFiles(player: WorkoutPlayer, workout: Workout): NeededFiles {
  if (player.playable !== workout) return { now: [], later: [] };
  const { assets, currentExerciseIndex, onBreak, staticCooldowns, staticWarmups } = workout;
  const items = workout.getExercises();
  const [now, next, ...others] = [
    ...(onBreak ? [workout.break, ...items.slice(currentExerciseIndex + 1)] : items.slice(currentExerciseIndex)),
    ...staticCooldowns,
    // Some were skipped, and the member may go back.
    ...items,
    ...staticWarmups,
  ];
  return {
    now: [assets.audio.blankAudio(), now.imageFirst, ...wordsOf(now), now.video],
    later: [next.imageMiddle, ...filesOf(next), ...assets.defaultUrls, ...others.flatMap(filesOf)],
    played: player.hasPlayedBefore ? now.video : undefined,
  };
}

const filesOf = (item: WorkoutExercise) => [
  item.imageFirst,
  ...wordsOf(item),
  item.audioCue,
  item.video,
  item.imageMiddle,
];

/** All that is said during the item, once its seconds are known, and its name. */
const wordsOf = ({ audio, secondsList = [] }: WorkoutExercise) => [
  ...secondsList.flatMap(({ audioUrl }) => audioUrl ?? []),
  audio,
];

/** Its clip may still be on the way: that plays from its first bytes on. */
export const canBegin = (item: WorkoutExercise): boolean =>
  item.assets.image.isDownloaded(item.imageFirst) && wordsOf(item).every((url) => item.assets.audio.isDownloaded(url));
