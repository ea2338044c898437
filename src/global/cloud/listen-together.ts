import type { Unsubscribe } from 'firebase/firestore';
import type { Failed } from './listen-to';

type Listen<Answer> = (answered: (answer: Answer) => void, failed?: Failed) => Unsubscribe | undefined;

/** Listens to several questions as one: answers when each has its answer, and from then on whenever one of them changes. */
export function listenTogether<Answers extends object>(
  questions: { [Name in keyof Answers]: Listen<Answers[Name]> },
  answered: (answers: Answers) => void,
  failed?: Failed,
): Unsubscribe {
  const names = Object.keys(questions) as (keyof Answers)[];
  const answers: Partial<Answers> = {};
  const stops = names.map((name) =>
    questions[name]((answer) => {
      answers[name] = answer;
      if (names.every((each) => each in answers)) answered({ ...answers } as Answers);
    }, failed),
  );
  return () => {
    for (const stop of stops) stop?.();
  };
}
