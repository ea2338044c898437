/*
 * Turns what the trainer has to say into addresses of recorded files. A method picks one or more
 * file names, and the inherited url puts the folder of the language and the current voice in
 * front. Numbers are put together from single words, with their unit added only if the number can
 * be spoken. The constructor also decides which files are loaded ahead, and that depends on the
 * language. Nothing is fetched or played here.
 */
import type { CountdownAudioStyle, WorkoutSettings } from '../records';
import type { WorkoutConfig } from '../workout-config';
import { AssetCache } from './asset-cache';
import { NumberAudio } from './number-audio';

/** Everything that the trainer says, in the voice that the member has chosen. */
export class VoiceAudioAssets extends AssetCache {
  /** Recorded in every language. */
  readonly sounds = {
    beginAudio: 'begin.mp3',
    blank: 'blank.mp3',
    changeSidesAudio: 'change.mp3',
    nextAudio: 'next.mp3',
    voiceCountdown: 'countdown.mp3',
    beepsCountdown: 'beep-sequence.mp3',
    breakAudio: 'break.mp3',
    breakAudioGeneric: 'take-break.mp3',
    congratsAudio: 'congrats.mp3',
    welcomeAudio: 'welcome-back.mp3',
    hereWeGoWarmFirstAudio: 'here-we-go-warm-first-to-get-moving.mp3',
    hereWeGoGreatWorkout: 'here-we-go-great-workout.mp3',
    beepChange: 'beep-change.mp3',
  };

  /** This and all lists below are recorded in English only. */
  readonly extraSounds = {
    lastRound: 'last-round.mp3',
    roundX: 'round-x.mp3',
    perSide: 'x-per-side.mp3',
    reps: 'x-reps.mp3',
    seconds: 'x-seconds.mp3',
  };

  readonly keepGoingList = [
    'keep-going-strong.mp3',
    'keep-going.mp3',
    'keep-it-up.mp3',
    'keep-working-hard.mp3',
    'youre-doing-great.mp3',
    'youve-got-this.mp3',
  ];
  readonly nextExerciseIsLastList = ['finishing-with.mp3', 'last-exercise.mp3', 'your-last-exercise-is.mp3'];
  readonly almostDoneList = ['almost-there.mp3', 'finish-strong.mp3', 'last-5-seconds.mp3', 'last-few-seconds.mp3'];
  readonly congratsList = ['great-work.mp3', 'thats-it-great-work.mp3'];
  readonly cooldownIsNextList = ['ai-great-work-your-cooldown-is-next.mp3'];

  constructor(
    private config: WorkoutConfig,
    /** Asked for the voice each time, since the member may change it during the workout. */
    private getSettings: () => WorkoutSettings,
  ) {
    // The path ends with the language. The voice is left to the folder getter, because it may
    // change while this object lives.
    super(config.assetsBaseUrl, `${config.assetsBaseUrl}/voices/${config.api.language}`);
    // Has to follow super, which is when the fields of this class get their values. Object.values
    // makes a new array, so the push below leaves the sounds as they are.
    this.defaultAssets = Object.values(this.sounds);
    if (config.isEnglish) {
      this.defaultAssets.push(
        ...NumberAudio.getAll(),
        ...Object.values(this.extraSounds),
        ...this.keepGoingList,
        ...this.nextExerciseIsLastList,
        ...this.almostDoneList,
        ...this.congratsList,
      );
    }
  }

  /**
   * Read for each address. After a change of voice the same file name gives a new address, for
   * which no copy is stored yet; copies of the former voice stay under their old addresses and are
   * found again if the member changes back.
   */
  protected override get folder() {
    return `${this.assetPath}/${this.getSettings().trainerVoice}`;
  }

  beginAudio() {
    return this.url(this.sounds.beginAudio);
  }

  changeSidesAudio() {
    return this.url(this.sounds.changeSidesAudio);
  }

  beepChangeAudio() {
    return this.url(this.sounds.beepChange);
  }

  nextAudio() {
    return this.url(this.sounds.nextAudio);
  }

  breakAudio() {
    return this.url(this.sounds.breakAudio);
  }

  breakAudioGeneric() {
    return this.url(this.sounds.breakAudioGeneric);
  }

  blankAudio() {
    return this.url(this.sounds.blank);
  }

  congratsAudio() {
    return this.url(this.sounds.congratsAudio);
  }

  welcomeYogaAudio() {
    return this.url(this.sounds.welcomeAudio);
  }

  welcomeWarmupAudio() {
    return this.url(this.sounds.hereWeGoWarmFirstAudio);
  }

  welcomeAudio() {
    return this.url(this.sounds.hereWeGoGreatWorkout);
  }

  /**
   * The key is built from the style: "voice" leads to voiceCountdown and so to "countdown.mp3". A
   * new style needs a sound whose key follows this pattern.
   */
  countDownAudio(style: Exclude<CountdownAudioStyle, 'none'>) {
    return this.url(this.sounds[`${style}Countdown`]);
  }

  lastRoundAudio() {
    return this.url(this.extraSounds.lastRound);
  }

  roundXAudio() {
    return this.url(this.extraSounds.roundX);
  }

  repsAudio() {
    return this.url(this.extraSounds.reps);
  }

  secondsAudio() {
    return this.url(this.extraSounds.seconds);
  }

  perSideAudio() {
    return this.url(this.extraSounds.perSide);
  }

  /**
   * 42 gives two addresses, "forty" and "two". The list is empty for 11, 13, 17 and 19, and for
   * whatever lies below 1 or above 99, so callers have to check it before they add words.
   */
  getNumberAudio(number: number) {
    return NumberAudio.numberToAudio(number).map((file) => this.url(file));
  }

  /**
   * Here the fixed word comes first: round 2 is "round", "two". Round 11 gives an empty list.
   */
  getRoundNumberAudio(round: number) {
    const spoken = this.getNumberAudio(round);
    return spoken.length > 0 ? [this.roundXAudio(), ...spoken] : [];
  }

  getNumRepsAudio(count: number) {
    return this.countedAudio(count, this.repsAudio());
  }

  /**
   * The order of the units is the order of speech: 21 becomes "twenty", "one", "reps", "per side".
   */
  getNumRepsPerSideAudio(count: number) {
    return this.countedAudio(count, this.repsAudio(), this.perSideAudio());
  }

  getNumSecondsAudio(count: number) {
    return this.countedAudio(count, this.secondsAudio());
  }

  getNumSecondsPerSideAudio(count: number) {
    return this.countedAudio(count, this.secondsAudio(), this.perSideAudio());
  }

  keepGoingAudio() {
    return this.selectFromListRandomly(this.keepGoingList);
  }

  nextExerciseIsLastAudio() {
    return this.selectFromListRandomly(this.nextExerciseIsLastList);
  }

  almostDoneAudio() {
    return this.selectFromListRandomly(this.almostDoneList);
  }

  congratsRandomAudio() {
    return this.selectFromListRandomly(this.congratsList);
  }

  cooldownIsNextAudio() {
    return this.selectFromListRandomly(this.cooldownIsNextList);
  }

  /**
   * Needs a list with entries and a random number from 0 up to, but not including, 1. With six
   * entries, 0.5 picks index 3 and 0.99 index 5; a 1 would point behind the end, and url can't
   * work with undefined.
   */
  selectFromListRandomly(list: string[]) {
    return this.url(list[Math.floor(this.config.random() * list.length)]);
  }

  /** "Twelve", "reps". A number that wasn't recorded leaves the unit out too. */
  private countedAudio(count: number, ...unit: string[]) {
    const spoken = this.getNumberAudio(count);
    return spoken.length > 0 ? [...spoken, ...unit] : [];
  }
}
