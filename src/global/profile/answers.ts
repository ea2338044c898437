/** The questions of the profile that take several answers. */
import { getInjuryAreaOptions, getOfferedInterestLabels } from './profile-options';

export interface MultipleChoice {
  /** Each answer with its label, in the order in which they are shown and stored. */
  options: [answer: string, label: string][];
  /** These stand alone. The first is shown as chosen to a member who has not answered. */
  exclusive: string[];
}

const NO_AREA = ['none', 'preferNotToDisclose'];

export const interestChoice = (): MultipleChoice => ({
  options: Object.entries(getOfferedInterestLabels()),
  exclusive: ['undecided'],
});

export const injuryChoice = (): MultipleChoice => ({
  options: Object.entries(getInjuryAreaOptions()).map(([area, { name }]) => [area, name]),
  exclusive: NO_AREA,
});

/**
 * The answers that the member has switched on or off, by tapping. They are laid over the stored ones and saved alone, so
 * it doesn't matter whether those are known yet.
 */
export type Switched = Record<string, boolean>;

/**
 * What is chosen, in the order in which it is offered: the stored answers, or what stands there for somebody who has none,
 * with what was switched since.
 */
export function shownAnswers(
  { options, exclusive }: MultipleChoice,
  stored?: string[] | null,
  switched: Switched = {},
): string[] {
  const before = stored?.length ? stored : exclusive.slice(0, 1);
  const added = Object.keys(switched).filter((answer) => switched[answer] && !before.includes(answer));
  const order = options.map(([answer]) => answer);
  return [...before.filter((answer) => switched[answer] ?? true), ...added].sort(
    (a, b) => order.indexOf(a) - order.indexOf(b),
  );
}

/** What a tap on one of the shown answers switches. */
export function switchAnswer({ options, exclusive }: MultipleChoice, shown: string[], tapped: string): Switched {
  if (shown.includes(tapped)) return { [tapped]: false };
  const others = exclusive.includes(tapped) ? [...options.map(([answer]) => answer), ...shown] : exclusive;
  return { ...Object.fromEntries(others.map((answer) => [answer, false])), [tapped]: true };
}

/** The answers after a tap on one. */
export const toggleAnswer = (choice: MultipleChoice, answers: string[], tapped: string): string[] =>
  shownAnswers({ ...choice, exclusive: [] }, answers, switchAnswer(choice, answers, tapped));

/** What was switched between two lists, so that an answer which stands alone does so also beside later ones. */
export function switchedSince(
  { options, exclusive }: MultipleChoice,
  before: string[] | null = [],
  after: string[],
): Switched {
  const isAlone = after.some((answer) => exclusive.includes(answer));
  const others = isAlone ? options.map(([answer]) => answer) : exclusive;
  const off = [...others, ...(before ?? [])].filter((answer) => !after.includes(answer));
  const on = after.filter((answer) => !before?.includes(answer));
  return Object.fromEntries([...off.map((answer) => [answer, false]), ...on.map((answer) => [answer, true])]);
}

/** The answers after a list reported all of them at once: what is new in it counts as tapped. */
export function changeAnswers(choice: MultipleChoice, before: string[], after: string[]): string[] {
  const kept = before.filter((answer) => after.includes(answer));
  return after
    .filter((answer) => !before.includes(answer))
    .reduce((answers, added) => toggleAnswer(choice, answers, added), kept);
}

/** The areas to ask the pain of, with their labels. */
export function painfulAreas(injuryArea?: string[] | null): MultipleChoice['options'] {
  if (!injuryArea || injuryArea.some((area) => NO_AREA.includes(area))) return [];
  const options = getInjuryAreaOptions();
  return injuryArea.filter((area) => area in options).map((area) => [area, options[area].name]);
}
