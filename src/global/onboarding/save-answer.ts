import type { WriteOptions } from '../cloud/settle-write';
import { showToast } from '../toast/toast';
import { translate } from '../translations/translate';
import type { UserProfile } from '../user-doc/user-doc';
import { updateUserProfile } from '../user-doc/user-doc-writes';

const TIME_TO_READ_MS = 10_000;

/** By the time that an answer is refused, the next question stands there: so the member hears which one it was. */
export const tellRefusedAnswer = (question: string, saveAgain: () => unknown): WriteOptions => ({
  onRefused: () =>
    showToast({
      message: translate('ANSWER_NOT_SAVED', { question }),
      color: 'danger',
      duration: TIME_TO_READ_MS,
      buttons: [{ text: translate('TRY_AGAIN'), handler: () => void saveAgain() }],
    }),
});

/** Saves what the member answered to a question of the questionnaire, which goes on meanwhile. */
export function saveAnswer(question: string, answer: Partial<UserProfile>): void {
  void updateUserProfile(
    answer,
    tellRefusedAnswer(question, () => saveAnswer(question, answer)),
  );
}
