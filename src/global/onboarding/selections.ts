/** The rules of the questions with several answers. */

export const NO_INTEREST = 'undecided';

export const NO_INJURY = 'none';

/** Answers to the question about injuries that name no area. */
export const NO_INJURY_ANSWERS = [NO_INJURY, 'preferNotToDisclose'];

/**
 * The selection after a tap, in the order of what is offered and without what isn't. An `exclusive` option stands
 * alone: it clears the others, and any other clears it.
 */
export function toggleOption(offered: string[], selected: string[], tapped: string, exclusive: string[]): string[] {
  if (selected.includes(tapped)) return offered.filter((key) => key !== tapped && selected.includes(key));
  if (exclusive.includes(tapped)) return [tapped];
  return offered.filter((key) => key === tapped || (selected.includes(key) && !exclusive.includes(key)));
}

/** The areas whose pain is asked for. */
export const areasToRate = (injuryArea?: string[] | null): string[] =>
  !injuryArea || injuryArea.some((area) => NO_INJURY_ANSWERS.includes(area)) ? [] : injuryArea;
