import { appStore } from '../../stores/app-store';
import { memberOf, whenMemberKnown } from '../../stores/member';
import type { WriteOptions } from '../cloud/settle-write';
import type { Switched } from '../profile/answers';
import { writeSwitched } from '../profile/profile-edits';
import { showToast } from '../toast/toast';
import { translate } from '../translations/translate';
import { DEFAULT_USER_DOC, type UserProfile } from '../user-doc/user-doc';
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

/** Saves a tap on one of several answers. Those that weren't tapped stay as they are stored, known here or not. */
export function saveSwitched(question: string, field: 'workoutInterest' | 'injuryArea', switched: Switched): void {
  void writeSwitched(
    field,
    switched,
    tellRefusedAnswer(question, () => saveSwitched(question, field, switched)),
  );
}

/**
 * For a page that waits under the next question. What was tapped there is stored by then, and may change on another
 * device: going back shows the record. Until that has come, the taps are all there is to show.
 */
export async function forgetOnceCovered(move: Promise<void>, forgetTaps: () => void): Promise<void> {
  await move;
  if (memberOf(appStore.getState())) forgetTaps();
}

/**
 * Who goes on without touching anything agrees with what a question shows to somebody who hasn't answered it. Another
 * answer that is stored stays, also one that this device has yet to hear of.
 */
export function saveUntouched<Field extends keyof UserProfile>(
  question: string,
  field: Field,
  answer: Pick<UserProfile, Field> & Partial<UserProfile>,
): void {
  whenMemberKnown(({ profile }) => {
    const stored = profile[field];
    const isOpen = Array.isArray(stored) ? !stored.length : !stored || stored === DEFAULT_USER_DOC.profile[field];
    if (isOpen) saveAnswer(question, answer);
  });
}
