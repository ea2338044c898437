/** The numbers that the trainers have recorded as one word, by their value. */
const ONES = [
  ['', 'one', 'two', 'three', 'four', 'five', 'six', 'seven', 'eight', 'nine'],
  ['ten', '', 'twelve', '', 'fourteen', 'fifteen', 'sixteen', '', 'eighteen', ''],
  ['twenty'],
].flat();

const TENS = ['', '', 'twenty', 'thirty', 'forty', 'fifty', 'sixty', 'seventy', 'eighty', 'ninety'];

const recorded = (words: string[]) => words.filter((word) => word).map((word) => NumberAudio.getNumberStringMp3(word));

/** Speaks a number with recorded words: 42 is "forty", "two". What can't be spoken gives no files. */
export class NumberAudio {
  static numberToAudio(number: number) {
    if (number >= 1 && number <= 20) {
      return NumberAudio.getOnesAudio(number);
    }
    return number >= 21 && number <= 99 ? NumberAudio.getTensAudio(number) : [];
  }

  static getOnesAudio(number: number) {
    return recorded([ONES[number] ?? '']);
  }

  static getTensAudio(number: number) {
    return recorded([TENS[Math.floor(number / 10)] ?? '', ONES[number % 10] ?? '']);
  }

  static getAll() {
    return [...recorded(ONES), ...recorded(TENS)];
  }

  static getNumberStringMp3(word: string) {
    return `number-${word}.mp3`;
  }
}
