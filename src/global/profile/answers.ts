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

/** What an editor starts with. */
export const shownAnswers = ({ exclusive }: MultipleChoice, stored?: string[] | null): string[] =>
  stored?.length ? stored : exclusive.slice(0, 1);

/** The answers after a tap on one. Those that are not among the options are dropped. */
export function toggleAnswer({ options, exclusive }: MultipleChoice, answers: string[], tapped: string): string[] {
  const isOn = !answers.includes(tapped);
  if (isOn && exclusive.includes(tapped)) return [tapped];
  const stays = (answer: string) => answers.includes(answer) && !(isOn && exclusive.includes(answer));
  return options.map(([answer]) => answer).filter((answer) => (answer === tapped ? isOn : stays(answer)));
}

/** The answers after a list reported all of them at once: what is new in it counts as tapped. */
export function changeAnswers(choice: MultipleChoice, before: string[], after: string[]): string[] {
  const kept = before.filter((answer) => after.includes(answer));
  return after
    .filter((answer) => !before.includes(answer))
    .reduce((answers, added) => toggleAnswer(choice, answers, added), kept);
}

/** The areas to ask the pain of, with their labels, in the member's order. */
export function painfulAreas(injuryArea?: string[] | null): MultipleChoice['options'] {
  if (!injuryArea || injuryArea.some((area) => NO_AREA.includes(area))) return [];
  const options = getInjuryAreaOptions();
  return injuryArea.filter((area) => area in options).map((area) => [area, options[area].name]);
}
