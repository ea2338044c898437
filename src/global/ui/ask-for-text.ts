import type { AlertInput, AlertOptions } from '@ionic/core';
import { translate } from '../translations/translate';
import { presentAlert } from './alert';

/** An alert with one input. Resolves to its trimmed text, or to nothing unless it was confirmed. */
export async function askForText(
  question: Pick<AlertOptions, 'header' | 'subHeader' | 'message'>,
  input: AlertInput,
  confirm: string,
): Promise<string | undefined> {
  const { role, values } = await presentAlert<{ text: string }>({
    ...question,
    inputs: [{ attributes: { 'aria-label': input.placeholder }, ...input, name: 'text' }],
    buttons: [
      { text: translate('CANCEL'), role: 'cancel' },
      { text: confirm, role: 'confirm' },
    ],
  });
  return role === 'confirm' ? values?.text.trim() : undefined;
}
