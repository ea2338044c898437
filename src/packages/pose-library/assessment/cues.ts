/** Where the spoken cues lie, and who speaks them. */
export interface CueVoice {
  baseUrl: string;
  voiceId: string;
}

export const cueAudioUrl = (file: string, language: string, { baseUrl, voiceId }: CueVoice) =>
  `${baseUrl}/${language || 'en'}/${voiceId}/assessment-exercises/${file}`;

export interface CuedExercise {
  slug: string;
  /** Seconds. */
  length: number;
  isFirst: boolean;
  isLast: boolean;
}

/** File names by the second of the segment, from 0, at which they start. */
export type Cues = Map<number, string[]>;

/** A shorter exercise has no room for words in between. */
const LONG_EXERCISE = 45;
const MOTIVATIONS = ['fa-motivation-3.mp3', 'fa-motivation-2.mp3', 'fa-motivation-1.mp3'];

export function leadInCues({ slug, length, isFirst, isLast }: CuedExercise): Cues {
  const place = isLast ? 'final' : isFirst ? 'first' : 'next';
  return new Map([[0, [`fa-${place}-exercise.mp3`, `${slug}/fa-ex-name-${slug}.mp3`, `fa-${length}-seconds.mp3`]]]);
}

/** Of two cues on the same second, the one set later plays. */
export function exerciseCues({ slug, length, isLast }: CuedExercise): Cues {
  const cues: Cues = new Map([[0, ['fa-begin.mp3', `${slug}/fa-ex-instructions-${slug}.mp3`]]]);
  if (length >= LONG_EXERCISE) {
    cues.set(Math.round(length / 4), [MOTIVATIONS[Math.floor(Math.random() * MOTIVATIONS.length)]]);
    cues.set(Math.round(length / 2), ['fa-halfway-there.mp3']);
  }
  cues.set(length - 10, ['fa-10-seconds-left.mp3']);
  cues.set(length - 3, isLast ? ['fa-countdown.mp3', 'fa-assessment-complete.mp3'] : ['fa-countdown.mp3']);
  return cues;
}
