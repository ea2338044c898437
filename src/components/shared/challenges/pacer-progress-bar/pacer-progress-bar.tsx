import { type FunctionalComponent, h } from '@stencil/core';
import { formatNumber } from '../../../../global/translations/numbers';

interface PacerProgressBarProps {
  /** Share of the goal that is reached, from 0 to 1. Without it the bar runs back and forth. */
  progress?: number;
  /** Share that would be on time; none hides the marker. */
  pacer?: number;
  colors?: { pacer?: string; progress?: string; background?: string };
  style?: Record<string, string>;
}

/** Of a block without height only the coloured top border shows: a small triangle that points at the bar. */
const markerStyle = (pacer: number, color = 'currentColor') => ({
  position: 'absolute',
  top: '-5px',
  left: `${pacer * 100}%`,
  width: '4px',
  border: '5px solid transparent',
  borderTopColor: color,
  transform: 'translateX(-50%)',
});

/** How far somebody is, and how far they would be at an even pace. */
export const PacerProgressBar: FunctionalComponent<PacerProgressBarProps> = ({ colors, pacer, progress, style }) => (
  <div>
    <div class="kv-pacer-wrapper" style={{ position: 'relative', zIndex: '1', ...style }}>
      {pacer ? <div class="kv-pacer" style={markerStyle(pacer, colors?.pacer)} /> : null}
      {/* No `color`: the kit would let it win over the colours given here. */}
      <ion-progress-bar
        value={progress ?? 0}
        aria-label={formatNumber(progress ?? 0, { style: 'percent' })}
        type={progress === undefined ? 'indeterminate' : 'determinate'}
        style={{ '--progress-background': colors?.progress ?? '', '--background': colors?.background ?? '' }}
      />
    </div>
  </div>
);
