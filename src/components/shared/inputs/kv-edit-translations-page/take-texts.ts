import { changesSince, withChanges } from '../../../../global/cloud/changes';
import { emptyTranslationsByLanguage, type TextByLanguage } from '../../../../global/translations/languages';

/**
 * The callback for a page that hands back the texts of all languages: `change` gets them as `current` has them by then,
 * with what was edited on that page. Somebody else may be writing another language meanwhile.
 */
export function takeTexts<Texts extends Partial<TextByLanguage>>(
  current: () => Texts | undefined,
  change: (texts: Texts) => void,
): (texts: TextByLanguage) => void {
  let known: object = { ...emptyTranslationsByLanguage(), ...current() };
  return (texts) => {
    const changes = changesSince(known, texts);
    known = texts;
    if (changes.length) change(withChanges(current() ?? ({} as Texts), changes));
  };
}
