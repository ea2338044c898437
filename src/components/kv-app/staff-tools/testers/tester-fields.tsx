/** What the testers are made of. They list form.css and testers.css in their styles. */
import { type FunctionalComponent, h } from '@stencil/core';
import { copyToClipboard } from '../../../../global/share/copy-to-clipboard';

/** Null is an answer too: a member who was never asked. */
export type Answer = string | null;

const OLD_ANSWERS = ['personalize-plan', 'browse-workouts'];

/** The kit's select takes null for "nothing chosen", so it goes by its name there. */
const toOption = (answer: Answer) => answer ?? 'null';
const toAnswer = (option: string): Answer => (option === 'null' ? null : option);

const OPTIONS_LOOK = { cssClass: 'kv-field-options kv-tester-options' };

interface AnswerFieldProps<Value> {
  label: string;
  /** In groups, which a line parts. */
  choices: Answer[][];
  /** A list lets several be chosen. */
  value: Value;
  onChange: (value: Value) => void;
}

/** A question of the questionnaire, with the answers as they are stored. */
export const AnswerField = <Value extends Answer | Answer[]>({
  label,
  choices,
  value,
  onChange,
}: AnswerFieldProps<Value>) => (
  <ion-item key={label} class="kv-field">
    <ion-select
      label={label}
      labelPlacement="floating"
      interface="popover"
      interfaceOptions={OPTIONS_LOOK}
      multiple={Array.isArray(value)}
      value={Array.isArray(value) ? value.map(toOption) : toOption(value)}
      onIonChange={({ detail: { value: chosen } }) =>
        onChange((Array.isArray(chosen) ? chosen.map(toAnswer) : toAnswer(chosen)) as Value)
      }
    >
      {choices.flatMap((group) =>
        group.map(toOption).map((option, index) => (
          <ion-select-option value={option} class={{ 'ends-group': index === group.length - 1 }}>
            {OLD_ANSWERS.includes(option) ? `${option} (old value)` : option}
          </ion-select-option>
        )),
      )}
    </ion-select>
  </ion-item>
);

export interface OnboardingChoices {
  onboardingChoice: Answer;
  onboardingChoiceSecondary: Answer;
}

/** The first two questions, which both recommenders read. */
export const renderOnboardingChoices = (
  { onboardingChoice, onboardingChoiceSecondary }: OnboardingChoices,
  answer: (change: Partial<OnboardingChoices>) => void,
) => [
  <AnswerField<Answer>
    label="Onboarding Choice"
    choices={[
      [
        ...[null, 'lose-weight', 'build-muscle', 'increase-flexibility', 'sports-performance', 'daily-workouts'],
        ...['physical-therapy', 'pregnancy-workouts', 'access-kids', ...OLD_ANSWERS],
      ],
    ]}
    value={onboardingChoice}
    onChange={(onboardingChoice) => answer({ onboardingChoice })}
  />,
  <AnswerField<Answer>
    label="Secondary Onboarding"
    choices={[
      [null, 'cycling', 'running', 'other'],
      ['currently-with-pt', 'previously-with-pt', 'doctor'],
      ['expecting-baby', 'baby-arrived'],
      ['teacher', 'parent', 'student'],
    ]}
    value={onboardingChoiceSecondary}
    onChange={(onboardingChoiceSecondary) => answer({ onboardingChoiceSecondary })}
  />,
];

/** A record in the form in which it is stored. A tap copies it. */
export const JsonBox: FunctionalComponent<{ record: unknown }> = ({ record }) => {
  const text = JSON.stringify(record);
  return (
    <button
      type="button"
      class="kv-tester-json"
      title="Copy"
      onClick={() => copyToClipboard({ text, showSuccessToast: false })}
    >
      <code>{text}</code>
    </button>
  );
};
