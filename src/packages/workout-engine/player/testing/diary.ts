import { vi } from 'vitest';
import type { ContentExercise } from '../../../kv-api/records';
import type {
  ContentSource,
  EngineWorkoutLog,
  TimerType,
  WorkoutPlayerOptions,
  WorkoutRecord,
  WorkoutSettings,
} from '../../records';
import { ASSETS, exercise, exercises, writeDown } from '../../testing/sample-workout';
import type { TimelineSecond } from '../../timeline/timeline-second';
import type { WorkoutExercise } from '../../workout-exercise';
import { WorkoutPlayer } from '../workout-player';

const pool = (name: string, mark: 'isWarmup' | 'isCooldown'): ContentExercise[] =>
  Array.from({ length: 14 }, (_, k) => exercise(`${name}-${k + 1}`, { [mark]: true }));

const content = [
  exercise('break'),
  exercise('rest-break-kids'),
  ...pool('warmup', 'isWarmup'),
  ...pool('cooldown', 'isCooldown'),
];

const stays = async (url: string) => url;

export const sampleRecord = (record: Partial<WorkoutRecord> = {}): WorkoutRecord => ({
  slug: 'sample',
  name: 'Sample',
  exercises: exercises('squats', 'lunges', 'planks'),
  ...record,
});

/** Content with rest breaks, and with warm-ups and cool-downs for every workout. */
export const sampleContent: ContentSource = {
  language: 'en',
  platform: 'web',
  exercises: {
    get: ((slug?: string) => (slug ? content.find((item) => item.slug === slug) : content)) as NonNullable<
      ContentSource['exercises']
    >['get'],
  },
  getKavoraWorkout: async () => undefined,
};

/** Chances that differ from draw to draw, and are the same in every run. */
export function seededRandom() {
  let state = 7;
  return () => {
    state = (state * 16807) % 2147483647;
    return state / 2147483647;
  };
}

interface PlayedItem {
  name: string;
  kind: 'warm-up' | 'exercise' | 'rest' | 'cool-down';
  seconds: TimelineSecond[];
  /** What the screen said while it played. */
  wasCalledLast: boolean;
  announced?: string;
}

/** A player whose owner writes a diary. Play it under a fake clock. */
export class Diary {
  player: WorkoutPlayer;
  logs: EngineWorkoutLog[] = [];
  events: string[] = [];
  private items: PlayedItem[] = [];
  private said: string[] = [];
  /** The same exercise, or another rest, may follow. */
  private hasEnded = false;

  constructor(settings: Partial<WorkoutSettings> = {}, options: Partial<WorkoutPlayerOptions> = {}) {
    this.player = new WorkoutPlayer({
      api: { ...sampleContent },
      assetsBaseUrl: ASSETS,
      random: () => 0.999,
      // Every file plays from its remote address, so that the diary can name it.
      preload: { audio: stays, video: stays, image: stays },
      workoutSettings: { shouldShuffleExercises: false, ...settings },
      ...options,
    });
    this.player.setEvents({
      onWorkoutBegin: () => this.events.push('begin'),
      onExerciseBegin: ({ name }) => this.events.push(`first exercise ${name}`),
      onExerciseEnd: () => {
        this.hasEnded = true;
      },
      onWorkoutEnd: (log) => {
        this.events.push('end');
        this.logs.push(log);
      },
      onWorkoutCancel: (log) => {
        this.events.push('cancel');
        this.logs.push(log);
      },
    });
    this.player.setUI({
      displayExerciseName: (name) => {
        if (this.hasEnded || this.items.at(-1)?.name !== name) {
          this.items.push({
            name,
            kind: this.kindOf(this.player.currentExercise()),
            seconds: [],
            wasCalledLast: false,
          });
        }
        this.hasEnded = false;
      },
      displayExerciseTimer: (seconds: number, maxSeconds: number, timerType: TimerType) => {
        const second = { seconds, maxSeconds, timerType, isTimerReset: false, isLoggable: true, audioUrl: this.said };
        this.noteSecond(second);
        this.said = [];
      },
      queueAndPlayAudio: (urls) => this.said.push(...[urls].flat()),
      playActiveVideo: () => this.events.push('video on'),
      pauseActiveVideo: (milliseconds) => this.events.push(`video held at ${milliseconds}`),
      pauseAudio: () => {},
      resumeAudio: () => {},
      stopAudio: () => {
        this.said = [];
      },
    });
  }

  async load(record: Partial<WorkoutRecord> = {}, length?: number | string) {
    await this.player.loadWorkout(sampleRecord(record), 'mornings', length);
  }

  /** Lets seconds pass. */
  wait(seconds: number) {
    vi.advanceTimersByTime(seconds * 1000);
  }

  /** Plays on until the workout ends, and answers the seconds that it took. */
  playToTheEnd(): number {
    const ended = this.logs.length;
    this.player.play();
    for (let seconds = 1; seconds <= 4000; seconds++) {
      this.wait(1);
      if (this.logs.length > ended) return seconds;
    }
    throw new Error('the workout never ends');
  }

  /** A line for each item: its countdowns, and what was said in them. A last second that repeats is "held". */
  get lines(): string[] {
    return this.playedItems.map(({ name, seconds }) =>
      `${name} ${writeDown(seconds).join(' | ')}`.replace(/( \| exercise 1-1)+/, ' | held'),
    );
  }

  /** What was said after the last second. */
  get lastWords(): string {
    return this.said.map((url) => url.replace(/.*\/(.*)\.mp3/, '$1')).join(' + ');
  }

  /** The names of the items alone. */
  get names(): string {
    return this.playedItems.map(({ name }) => name).join(' ');
  }

  /** How many seconds were shown. */
  get secondsShown(): number {
    return this.playedItems.flatMap(({ seconds }) => seconds).length;
  }

  get playedItems() {
    return this.items.filter(({ seconds }) => seconds.length > 0);
  }

  /** What the workout itself consists of, in the order in which it is to be played. */
  get ownItems(): string[] {
    const items = this.player.workout?.getExercises() ?? [];
    return items.flatMap((item) => (this.kindOf(item) === 'exercise' ? [item.name] : []));
  }

  private kindOf(item: WorkoutExercise): PlayedItem['kind'] {
    const { workout } = this.player;
    // A rest of the workout's own is an item like any other.
    if (item.name === workout?.break.name) return 'rest';
    if (item.isWorkoutWarmupExercise) return 'warm-up';
    return item.isWorkoutCooldown ? 'cool-down' : 'exercise';
  }

  private noteSecond(second: TimelineSecond) {
    const item = this.items.at(-1);
    const { isLastExercise, showNextExercise, nextExerciseName, showCooldownNext } = this.player.workoutPlayerState;
    if (!item) return;
    item.seconds.push(second);
    item.wasCalledLast ||= isLastExercise;
    if (showNextExercise) item.announced = nextExerciseName;
    if (showCooldownNext) item.announced = 'cool-down';
  }
}
