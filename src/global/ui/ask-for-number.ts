import type { AlertOptions } from '@ionic/core';
import { showErrorToast } from '../toast/toast';
import { notANumber } from '../translations/not-a-number';
import { numberToEdit, readNumber } from '../translations/numbers';
import { translate } from '../translations/translate';
import { presentAlert } from './alert';

interface NumberQuestion extends Pick<AlertOptions, 'header' | 'message'> {
  /** What a screen reader calls the field. */
  label: string;
  placeholder?: string;
  current?: number;
  /** The text of the button that takes the number, "Save" unless given. */
  confirm?: string;
}

/** An alert with a field for a number from zero up. Resolves to it, or to nothing; with anything else it stays open. */
export async function askForNumber({ label, placeholder, current, confirm, ...question }: NumberQuestion) {
  let answer: number | undefined;
  const take = ({ number }: { number: string }) => {
    const typed = readNumber(number);
    const isTaken = typed !== undefined && typed >= 0;
    if (isTaken) answer = typed;
    else void showErrorToast(notANumber());
    return isTaken;
  };
  await presentAlert({
    ...question,
    inputs: [
      {
        name: 'number',
        value: numberToEdit(current),
        placeholder,
        attributes: { 'aria-label': label, inputmode: 'decimal' },
      },
    ],
    buttons: [
      { text: translate('CANCEL'), role: 'cancel' },
      { text: confirm ?? translate('SAVE'), handler: take },
    ],
  });
  return answer;
}
