import type { WriteOptions } from '../cloud/settle-write';
import { showToast } from '../toast/toast';
import { translate } from '../translations/translate';
import type { UserProfile } from '../user-doc/user-doc';
import { updateUserProfile } from '../user-doc/user-doc-writes';

const TIME_TO_READ_MS = 10_000;

/** The newest answer to each question, by what saves it again. */
const newest = new Map<string, () => unknown>();

/** By the time that an answer is refused, the next question stands there: so the member hears which one it was. */
export function tellRefusedAnswer(question: string, saveAgain: () => unknown): WriteOptions {
  newest.set(question, saveAgain);
  return {
    onRefused: () =>
      showToast({
        message: translate('ANSWER_NOT_SAVED', { question }),
        color: 'danger',
        duration: TIME_TO_READ_MS,
        // The member may have gone back meanwhile and answered anew.
        buttons: [{ text: translate('TRY_AGAIN'), handler: () => void newest.get(question)?.() }],
      }),
  };
}

/** Saves what the member answered to a question of the questionnaire, which goes on meanwhile. */
export function saveAnswer(question: string, answer: Partial<UserProfile>): void {
  void updateUserProfile(
    answer,
    tellRefusedAnswer(question, () => saveAnswer(question, answer)),
  );
}
