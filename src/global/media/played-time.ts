import { now } from '../clock/clock';

/** Seconds between two ticks from which on the page has slept. */
const SLEEP = 2;

/**
 * The seconds that a member really spent with a class, a meditation or a lesson. It is no position: pauses and jumps
 * add nothing. It ends once, however many signals say so.
 */
export class PlayedTime {
  seconds = 0;
  hasEnded = false;

  private isPlaying = false;
  private timer?: ReturnType<typeof setInterval>;
  private position = 0;
  private reachedAt = 0;
  /** The seconds that ticks have counted since then. */
  private ticked = 0;

  /** `onTick` is called every second from the first play on, also while paused. */
  constructor(private readonly onTick?: () => void) {}

  /** There is something to lose. */
  get isUnderWay() {
    return this.seconds > 0 && !this.hasEnded;
  }

  /** Takes the media player's word, not a button's, where it may refuse to play, as in browsers. */
  setPlaying(isPlaying: boolean) {
    this.isPlaying = isPlaying;
    // It runs through pauses: starting it anew would lose a part of a second with each.
    if (!isPlaying || this.hasEnded || this.timer) return;
    this.reachedAt = now();
    this.timer = setInterval(() => this.tick(), 1000);
  }

  /**
   * Where the media stands, in seconds: told with every tick and at the end. A locked phone or a hidden tab lets the timer
   * sleep while a meditation plays on, which is made up for here: as far as the media has moved, and no further than the
   * time that has passed, since a jump may be among it.
   */
  reached(position: number) {
    const passed = (now() - this.reachedAt) / 1000;
    const played = Math.round(Math.min(position - this.position, passed));
    const hasSlept = this.timer && !this.hasEnded && passed > SLEEP;
    if (hasSlept && played > this.ticked) this.seconds += played - this.ticked;
    this.position = position;
    this.reachedAt = now();
    this.ticked = 0;
  }

  /** True for the first caller only, who is the one to keep the log. Leaving the page ends it too. */
  end(): boolean {
    if (this.hasEnded) return false;
    this.hasEnded = true;
    clearInterval(this.timer);
    return true;
  }

  private tick() {
    if (this.isPlaying) {
      this.seconds += 1;
      this.ticked += 1;
    }
    this.onTick?.();
  }
}
