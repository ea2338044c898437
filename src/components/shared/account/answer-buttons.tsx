/** Buttons for a member's interests, injuries and pain. Whoever shows them adds answer-buttons.css to their styles. */
import { h } from '@stencil/core';
import { type MultipleChoice, painfulAreas, toggleAnswer } from '../../../global/profile/answers';
import { getPainScaleOptions } from '../../../global/profile/profile-options';

/**
 * The level of pain by area, as in { hip: 4 }; an area without an entry has no button pressed.
 */
type PainScale = Record<string, number>;

/**
 * Holds no state: a tap hands the outcome of `toggleAnswer` to `change`, and a button looks
 * pressed only after the caller renders again with the new answers. `String()` spells out "true"
 * or "false", because `aria-pressed` needs a value and a bare boolean attribute has none. The pain
 * buttons below work the same way, but copy the record and replace one area, so { hip: 4 } with
 * knee set to 2 becomes { hip: 4, knee: 2 }.
 */
export const renderAnswerButtons = (choice: MultipleChoice, answers: string[], change: (answers: string[]) => void) => (
  <div class="answer-buttons">
    {choice.options.map(([answer, label]) => (
      <button
        type="button"
        aria-pressed={String(answers.includes(answer))}
        onClick={() => change(toggleAnswer(choice, answers, answer))}
      >
        {label}
      </button>
    ))}
  </div>
);

/** A row of the five levels for each injured area. */
export const renderPainButtons = (injuryArea: string[] | null, pain: PainScale, change: (pain: PainScale) => void) =>
  painfulAreas(injuryArea).map(([area, label]) => (
    <fieldset key={area} class="pain-area">
      <legend>{label}:</legend>
      <div class="answer-buttons">
        {Object.values(getPainScaleOptions()).map(({ name, level, emoji }) => (
          <button
            type="button"
            aria-pressed={String(pain[area] === level)}
            onClick={() => change({ ...pain, [area]: level })}
          >
            <span class="emoji" aria-hidden="true">
              {emoji}
            </span>
            {name}
          </button>
        ))}
      </div>
    </fieldset>
  ));
