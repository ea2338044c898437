import { type FunctionalComponent, h } from '@stencil/core';

interface PacerProgressBarProps {
  /** Share of the goal that is reached, from 0 to 1. Without it the bar runs back and forth. */
  progress?: number;
  /** Share that would be on time; none hides the marker. */
  pacer?: number;
  colors?: { pacer?: string; progress?: string; background?: string };
  style?: Record<string, string>;
}

/** How far somebody is, and how far they would be at an even pace. */
export const PacerProgressBar: FunctionalComponent<PacerProgressBarProps> = ({ colors, pacer, progress, style }) => (
  <div>
    <div class="kv-pacer-wrapper" style={style}>
      {Boolean(pacer) && (
        <div class="kv-pacer" style={{ left: `${(pacer ?? 0) * 100}%`, borderTopColor: colors?.pacer ?? '' }} />
      )}
      <ion-progress-bar
        value={progress ?? 0}
        aria-label={String(progress ?? 0)}
        color="light"
        type={progress === undefined ? 'indeterminate' : 'determinate'}
        style={{ '--progress-background': colors?.progress ?? '', '--background': colors?.background ?? '' }}
      />
    </div>
  </div>
);
