/** The share of its volume that music keeps while the trainer speaks. */
const DUCKED_LEVEL = 0.3;

/** Cues often follow each other at once: the music stays down over such a gap. */
const HOLD_MS = 400;

const FADE_STEP = 0.1;
const FADE_STEP_MS = 25;

let level = 1;
let nextStep: ReturnType<typeof setTimeout> | undefined;
let follower: (() => void) | undefined;

/**
 * Lowers the music in a browser while the trainer speaks, and lets it rise again. The member's volume stays as it is.
 * This file knows nothing of the music player, so that the voice can use it without loading one.
 */
export function duckMusic(on: boolean): void {
  clearTimeout(nextStep);
  if (on) fadeTo(DUCKED_LEVEL);
  else nextStep = setTimeout(() => fadeTo(1), HOLD_MS);
}

/** What the member's volume is to be multiplied by. */
export const duckingLevel = (): number => level;

/** Tells the one music player of every change of the level. */
export function followDucking(onChange: () => void): void {
  follower = onChange;
}

function fadeTo(target: number) {
  if (level === target) return;
  level = target < level ? Math.max(target, level - FADE_STEP) : Math.min(target, level + FADE_STEP);
  follower?.();
  nextStep = setTimeout(() => fadeTo(target), FADE_STEP_MS);
}
