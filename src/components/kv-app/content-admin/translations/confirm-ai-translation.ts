/*
 * Has a document's texts translated by machine after a person has agreed. The same field and
 * language shape both the question and the request, so what is asked is what is sent. A loading
 * overlay covers the request, and an answer that reports a failure becomes a toast.
 */
import { TRANSLATION_LANGUAGES } from '../../../../global/content-administration/translation-doc';
import { showToast } from '../../../../global/toast/toast';
import { requestTranslationUpdate } from '../../../../global/translations/request-translation-update';
import { confirmAction } from '../../../../global/ui/alert';
import { dismissLoading, presentLoading } from '../../../../global/ui/loading';

/** Asks, then has the machine translate: everything, one field, or one field into one language. */
export async function confirmAiTranslation(
  docId: string,
  dataType: string,
  scope: 'all' | 'field',
  field?: string,
  language?: string,
): Promise<void> {
  // With the scope `all` a given field is ignored, in the question as in the request.
  const docKey = scope === 'field' ? field : undefined;
  if (!(await confirmAction({ ...questionFor(docKey, language), confirm: 'Create' }))) return;
  try {
    await presentLoading({ message: 'Asking AI API to translate' });
    const failure = failureOf(
      await requestTranslationUpdate(docId, dataType, docKey, language ? [language] : undefined),
    );
    if (failure) void showToast({ message: failure, color: 'danger', position: 'middle', duration: 3000 });
  } finally {
    // Runs after an exception too, or the overlay would stay. The exception itself still reaches
    // the caller.
    await dismissLoading();
  }
}

/**
 * For the field `name` and the language `fr` the header is "Create French name translation(s)?".
 */
function questionFor(field?: string, language?: string) {
  const again = 'again by calling Open AI GPT 4';
  if (!field)
    return { header: 'Create all translations?', message: `Create translations for all data fields ${again}` };
  const create = language ? `Create ${TRANSLATION_LANGUAGES[language] ?? language}` : 'Create';
  return { header: `${create} ${field} translation(s)?`, message: `${create} translation(s) for ${field} ${again}` };
}

/**
 * No answer, or one without a status, counts as success, but an `Error` is a failure even without
 * a status. A message containing `"message": "Too long"` is shown as "Too long", and one without
 * such a part is shown whole.
 */
function failureOf(answer: unknown): string | undefined {
  const { status = 'success', message } = (answer ?? {}) as { status?: unknown; message?: unknown };
  if (status === 'success' && !(answer instanceof Error)) return undefined;
  // The text of an error holds the whole answer.
  const said = typeof message === 'string' && (/"message":\s*"([^"]+)"/.exec(message)?.[1] ?? message);
  return said || 'There has been an error. Try again later.';
}
