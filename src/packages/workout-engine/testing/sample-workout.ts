import type { HydratedExercise } from '../../kv-api/records';
import type { WorkoutPlayerOptions, WorkoutRecord, WorkoutSettings } from '../records';
import { DEFAULT_WORKOUT_SETTINGS } from '../settings';
import type { TimelineSecond } from '../timeline/timeline-second';
import { Workout } from '../workout';
import { WorkoutConfig } from '../workout-config';

export const ASSETS = 'https://assets.example';

export function exercise(slug: string, fields?: Partial<HydratedExercise>): HydratedExercise {
  return { slug, name: slug.toUpperCase(), equipmentType: 'bodyweight', bodyPart: [], ...fields };
}

export const exercises = (...slugs: string[]) => slugs.map((slug) => exercise(slug));

const numbered = (name: string, count: number) => Array.from({ length: count }, (_, k) => exercise(`${name}-${k + 1}`));

interface Circumstances {
  settings?: Partial<WorkoutSettings>;
  options?: Partial<WorkoutPlayerOptions>;
  language?: string;
  warmups?: HydratedExercise[];
  cooldowns?: HydratedExercise[];
}

/**
 * A workout of squats, lunges and planks, unless the record says otherwise. Played in its order, and with the last
 * exercise of every list of chances, so that nothing is left to chance.
 */
export function createWorkout(record: Partial<WorkoutRecord> = {}, circumstances: Circumstances = {}) {
  const { settings, options, language = 'en', warmups, cooldowns } = circumstances;
  const config = new WorkoutConfig({
    api: { language, platform: 'web', getKavoraWorkout: async () => undefined },
    assetsBaseUrl: ASSETS,
    random: () => 0.999,
    ...options,
  });
  return new Workout(
    { slug: 'sample', name: 'Sample', exercises: exercises('squats', 'lunges', 'planks'), ...record },
    'none',
    { ...DEFAULT_WORKOUT_SETTINGS, shouldShuffleExercises: false, ...settings },
    config,
    exercise('rest-break-kids'),
    exercise('break'),
    cooldowns ?? numbered('cooldown', 14),
    warmups ?? numbered('warmup', 14),
  );
}

export const slugs = (items: { slug: string }[]) => items.map(({ slug }) => slug).join(' ');

/** "https://…/begin.mp3" is written "begin". */
const fileNames = (urls: string | string[] | undefined) =>
  [urls ?? []].flat().map((url) => url.slice(url.lastIndexOf('/') + 1, url.lastIndexOf('.')));

/**
 * Writes a timeline down as a person would: a line for each countdown, with what is said at which second. "exercise
 * 30-16: 30 begin" is the first half of an exercise.
 */
export function writeDown(seconds: TimelineSecond[] = []) {
  const countdowns: TimelineSecond[][] = [];
  for (const second of seconds) {
    const current = countdowns.at(-1);
    const previous = current?.at(-1);
    if (previous?.timerType === second.timerType && previous.seconds === second.seconds + 1) {
      current?.push(second);
    } else {
      countdowns.push([second]);
    }
  }
  return countdowns.map((countdown) => {
    const cues = countdown
      .map((second) => ({ at: second.seconds, said: fileNames(second.audioUrl).join(' + ') }))
      .filter(({ said }) => said)
      .map(({ at, said }) => `${at} ${said}`);
    const [first] = countdown;
    const range = `${first.timerType} ${first.seconds}-${countdown.at(-1)!.seconds}`;
    return cues.length > 0 ? `${range}: ${cues.join(', ')}` : range;
  });
}
