interface Shufflable {
  slug: string;
  isPushup?: boolean;
}

type RandomSource = () => number;

/**
 * Shuffles exercises so that the two sides of a pair ("side-plank-left", "side-plank-right") follow each other, and
 * push-ups don't, as far as the list allows.
 */
export class ExerciseShuffler {
  static readonly maxThreshhold = 5;
  /** Tries at the push-ups of one place, and fresh starts of the whole pass. */
  static retryThreshhold = 0;
  static functionRetryThreshold = 0;

  /** Changes the list itself. `name` says in the error which list was missing. */
  static shuffle<T extends Shufflable>(list: T[] | undefined, name: string, random: RandomSource = Math.random): T[] {
    if (!list) {
      throw new Error(
        `Missing data for ${name}, this is likely to occur because your list of exercises does not contain 14 possible cooldowns or warmups`,
      );
    }
    ExerciseShuffler.retryThreshhold = 0;
    ExerciseShuffler.functionRetryThreshold = 0;
    for (let k = list.length; k > 0; k -= 1) {
      swap(list, k - 1, Math.floor(random() * k));
    }
    return ExerciseShuffler.smartSort(list, random);
  }

  static smartSort<T extends Shufflable>(list: T[], random: RandomSource = Math.random): T[] {
    let position = 0;
    while (position < list.length) {
      position = ExerciseShuffler.groupPairs(list, position).newGroupPairsIndex;
      position = ExerciseShuffler.unclumpPushups(list, position, random).newUnclumpPushupsIndex;
      position += 1;
    }
    return list;
  }

  /** Fetches the other side of the exercise to the place behind it, and moves on to that place. */
  static groupPairs<T extends Shufflable>(list: T[], position: number) {
    const complement = ExerciseShuffler.getExerciseComplement(list[position]);
    const found = complement && position + 1 < list.length ? list.findIndex(({ slug }) => slug === complement) : -1;
    if (found >= 0) {
      swap(list, found, position + 1);
    }
    return { groupedPairsArray: list, newGroupPairsIndex: found >= 0 ? position + 1 : position };
  }

  /** Swaps the second of two push-ups with a random later exercise; the answer may lead back to the same place. */
  static unclumpPushups<T extends Shufflable>(list: T[], position: number, random: RandomSource = Math.random) {
    let next = position;
    if (list[position - 1]?.isPushup && list[position].isPushup) {
      swap(list, position, position + Math.floor(random() * (list.length - position)));
      if (!list[position].isPushup) {
        ExerciseShuffler.retryThreshhold = 0;
        // The exercise that came here may have another side, which has yet to follow it.
        next = position - 1;
      } else if (ExerciseShuffler.retryThreshhold < ExerciseShuffler.maxThreshhold) {
        ExerciseShuffler.retryThreshhold += 1;
        next = ExerciseShuffler.resetIfShuffleFails(list, position) - 1;
      } else {
        ExerciseShuffler.retryThreshhold = 0;
      }
    }
    return { unclumpPushupsArray: list, newUnclumpPushupsIndex: next };
  }

  /** Push-ups left over at the end go to the front, and the pass starts again. */
  static resetIfShuffleFails<T extends Shufflable>(list: T[], position: number) {
    const { retryThreshhold, functionRetryThreshold, maxThreshhold } = ExerciseShuffler;
    const isOutOfTries = retryThreshhold === maxThreshhold && functionRetryThreshold < maxThreshhold;
    if (list.length <= 2 || !isOutOfTries || position < list.length - 2) {
      return position;
    }
    swap(list, position, 0);
    ExerciseShuffler.functionRetryThreshold += 1;
    return 0;
  }

  /** The slug of the other side, of an exercise that has one. */
  static getExerciseComplement({ slug }: Shufflable) {
    if (slug?.includes('right')) {
      return slug.replace('right', 'left');
    }
    return slug?.includes('left') ? slug.replace('left', 'right') : undefined;
  }
}

function swap<T>(list: T[], a: number, b: number) {
  [list[a], list[b]] = [list[b], list[a]];
}
