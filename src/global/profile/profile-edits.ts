import { arrayRemove, arrayUnion } from 'firebase/firestore';
import { appStore } from '../../stores/app-store';
import { memberOf } from '../../stores/member';
import { QUIETLY, type WriteOptions, type WriteOutcome } from '../cloud/settle-write';
import type { UserProfile } from '../user-doc/user-doc';
import { mergeIntoUserDoc, updateUserProfile } from '../user-doc/user-doc-writes';
import { injuryChoice, interestChoice, type Switched, shownAnswers, switchedSince } from './answers';
import { getWorkoutInterestLabels } from './profile-options';

type AnswerList = 'workoutInterest' | 'injuryArea';

/** Some forms offer more of them than others. */
const allInterests = () => ({ ...interestChoice(), options: Object.entries(getWorkoutInterestLabels()) });

const CHOICES = { workoutInterest: allInterests, injuryArea: injuryChoice };

/** Answers that weren't switched stay as they are stored. Until the record has come nobody knows them here. */
export function writeSwitched(field: AnswerList, switched: Switched, options?: WriteOptions): Promise<WriteOutcome> {
  const member = memberOf(appStore.getState());
  if (member) {
    return updateUserProfile({ [field]: shownAnswers(CHOICES[field](), member.profile[field], switched) }, options);
  }
  const turned = (on: boolean) => Object.keys(switched).filter((answer) => switched[answer] === on);
  const write = (change: unknown, how?: WriteOptions) => mergeIntoUserDoc('profile', { [field]: change }, how);
  // One write can't both take from a list and add to it.
  void write(arrayRemove(...turned(false)), QUIETLY);
  return write(arrayUnion(...turned(true)), options);
}

/** How several writes ended that are one to the member. */
export const endOf = (outcomes: (WriteOutcome | null)[]): WriteOutcome =>
  outcomes.find((outcome) => outcome === 'failed') ?? outcomes.find((outcome) => outcome) ?? undefined;

/**
 * Saves what a form has changed since it was opened. Of the answers and the levels of pain that is each one for itself:
 * the others may have been changed on another device meanwhile.
 */
export async function saveProfileEdits(
  opened: Partial<Pick<UserProfile, AnswerList | 'painScale'>>,
  { workoutInterest, injuryArea, painScale, ...others }: Partial<UserProfile>,
): Promise<WriteOutcome> {
  const levels = Object.entries(painScale ?? {}).filter(([area, level]) => opened.painScale?.[area] !== level);
  const writes = await Promise.all([
    updateUserProfile({ ...others, ...(levels.length && { painScale: Object.fromEntries(levels) }) }),
    workoutInterest &&
      writeSwitched('workoutInterest', switchedSince(allInterests(), opened.workoutInterest, workoutInterest)),
    injuryArea && writeSwitched('injuryArea', switchedSince(injuryChoice(), opened.injuryArea, injuryArea)),
  ]);
  return endOf(writes);
}
