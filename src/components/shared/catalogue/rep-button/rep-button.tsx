import { h } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import type { ExerciseWithOptions } from '../../../../packages/kv-api';

type Timing = Partial<Omit<ExerciseWithOptions, 'slug'>>;

/** The chip that shows an entry's own timing at the end of its row. Without a handler it only shows. */
export function renderRepButton(entry?: Timing | null, onTap?: (tap: MouseEvent) => void) {
  if (!entry) return undefined;
  const text = timingText(entry);
  return (
    <ion-button
      slot="end"
      class="rep-button"
      hidden={!text}
      size="small"
      shape="round"
      fill="outline"
      disabled={!onTap}
      onClick={onTap}
      style={{ opacity: '1', textTransform: 'lowercase' }}
    >
      {text}
    </ion-button>
  );
}

function timingText({ timing, repCount, exerciseLength }: Timing): string {
  if (timing === 'rep') return `x${repCount}`;
  return timing === 'time' ? `${exerciseLength}${translate('SEC')}` : '';
}
