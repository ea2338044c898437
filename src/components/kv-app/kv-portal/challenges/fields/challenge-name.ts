import { type Challenge, namesOf } from '../../../../../global/challenges/challenge';
import { emptyTranslationsByLanguage, type Language } from '../../../../../global/translations/languages';
import { presentPopover } from '../../../../../global/ui/popover';
import { editingLanguage } from './field-parts';

type Titled = Pick<Challenge, 'title'>;

/** Whether a reader of this language finds a name: their own, or the English one. */
export const hasChallengeTitle = (challenge: Titled, language: Language): boolean =>
  Boolean(namesOf(challenge)[language]?.trim() || namesOf(challenge).en?.trim());

/** The title with this name in one language; the others stay. */
export const titledAs = (challenge: Titled, name: string, language: Language): Titled => ({
  title: { ...emptyTranslationsByLanguage(), ...namesOf(challenge), [language]: name },
});

/** Asks for a name unless there is one, and answers whether there is one now. */
export async function requireName(challenge: Challenge, take: (titled: Titled) => unknown): Promise<boolean> {
  if (hasChallengeTitle(challenge, editingLanguage())) return true;
  const named = await openChallengeNameInput(challenge);
  if (named) take(named);
  return Boolean(named);
}

/** Asks for a name. Resolves to the challenge's new title, or to nothing when none was given. */
export const openChallengeNameInput = ({ title }: Titled): Promise<Titled | undefined> =>
  presentPopover<Titled>(
    'kv-challenge-name-input',
    { challenge: { title } },
    { cssClass: 'kv-challenge-name-input', side: 'top', alignment: 'center' },
  );
