/** The answers of a `kv-question`, which styles them. Options are labels by key, in the order shown. */
import { h } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import type { QuestionAction } from '../kv-question/kv-question';

type Options = Record<string, string>;

export const nextAction = (run: () => unknown, disabled = false): QuestionAction => ({
  label: translate('NEXT'),
  run,
  disabled,
});

/** One answer of several. They are no radio buttons, because an arrow key would answer and leave the page. */
export const renderChoices = (options: Options, choose: (key: string) => unknown, chosen?: string | null) => (
  <div class="choices" key="choices">
    {Object.entries(options).map(([key, label]) => (
      <button type="button" class="answer" key={key} aria-pressed={String(key === chosen)} onClick={() => choose(key)}>
        {label}
        <ion-icon name={key === chosen ? 'checkmark-circle' : 'ellipse-outline'} aria-hidden="true" />
      </button>
    ))}
  </div>
);

export const renderChips = (options: Options, tap: (key: string) => unknown, selected: string[]) => (
  <div class="chips">
    {Object.entries(options).map(([key, label]) => (
      <button
        type="button"
        class="answer"
        key={key}
        aria-pressed={String(selected.includes(key))}
        onClick={() => tap(key)}
      >
        {label}
      </button>
    ))}
  </div>
);
