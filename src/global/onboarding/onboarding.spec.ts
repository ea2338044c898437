/*
 * Guards the tables of choices: where a primary goal leads, which follow-up it has, and that each
 * call builds its table afresh.
 */
import { expect, it } from 'vitest';
import { getInjuryAreaOptions } from '../profile/profile-options';
import { phraseStore } from '../translations/translate';
import { findPrimaryGoalChoice, getPrimaryGoalLabels, getSecondaryQuestions } from './goal-choices';

// 'personalize-plan' is not among the offered choices, so it has no next step, yet its entry among
// the follow-ups still has to be there for accounts that hold it.
it.each([
  ['lose-weight', '/activity-level', []],
  ['pregnancy-workouts', '/secondary/pregnancy-workouts', ['expecting-baby', 'baby-arrived']],
  ['personalize-plan', undefined, []],
])('leads from %s to %s', (choice, href, answers) => {
  const { question, choices } = getSecondaryQuestions()[choice];
  expect(findPrimaryGoalChoice(choice)?.href).toBe(href);
  expect(choices.map(({ onboardingChoiceSecondary }) => onboardingChoiceSecondary)).toEqual(answers);
  expect(question === '').toBe(!answers.length);
});

it('hands out tables that are new, and in the language of the moment', () => {
  const mine = getInjuryAreaOptions();
  mine.none.isChecked = false;
  mine.knee.isChecked = true;
  // The store is shared and not reset here, so a later test in this file would see these phrases.
  phraseStore.extend({ PAIN_NONE: 'Keine', GOAL_LOSE: 'Abnehmen' });

  expect(Object.values(getInjuryAreaOptions()).filter(({ isChecked }) => isChecked)).toEqual([
    { name: 'Keine', isChecked: true },
  ]);
  expect(getPrimaryGoalLabels()['lose-weight']).toBe('Abnehmen');
});
