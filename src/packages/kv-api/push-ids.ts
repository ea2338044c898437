/** In ascending order, so that ids sort by the time they were made. */
const PUSH_CHARS = '-0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ_abcdefghijklmnopqrstuvwxyz';
const TIME_LENGTH = 8;
const RANDOM_LENGTH = 12;

/** Makes keys for new children like the database's own: unique, and in the order in which they were made. */
export class PushIdGenerator {
  private lastPushTime = 0;
  private lastRandChars: number[] = [];

  generate(): string {
    const time = Date.now();
    if (time === this.lastPushTime) {
      this.countUp();
    } else {
      this.lastRandChars = Array.from({ length: RANDOM_LENGTH }, () => Math.floor(Math.random() * 64));
    }
    this.lastPushTime = time;

    let rest = time;
    let timeText = '';
    for (let i = 0; i < TIME_LENGTH; i++) {
      timeText = PUSH_CHARS[rest % 64] + timeText;
      rest = Math.floor(rest / 64);
    }
    if (rest) throw new Error('We should have converted the entire timestamp.');
    return timeText + this.lastRandChars.map((value) => PUSH_CHARS[value]).join('');
  }

  /** The random part as a number with 64 digits' values, raised by one. */
  private countUp() {
    let position = RANDOM_LENGTH - 1;
    while (position > 0 && this.lastRandChars[position] === 63) this.lastRandChars[position--] = 0;
    this.lastRandChars[position]++;
  }
}
