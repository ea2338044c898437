import { type FunctionalComponent, h } from '@stencil/core';

const FLAME =
  'M66 0c42 13 66 44 64 82 10-5 16-15 18-28 22 23 34 52 34 84 0 52-40 88-91 88S0 190 0 140C0 106 18 86 38 66 56 48 70 30 66 0Z';

interface FlameNumberProps {
  /** Without one the flame is an icon. */
  number?: number | null;
  /** Place and size it. */
  attrs?: Record<string, unknown>;
}

/** Calories in a flame. Its surroundings recolour it by giving the brand's orange another value. */
export const FlameNumberSvg: FunctionalComponent<FlameNumberProps> = ({ number, attrs }) => (
  <svg width="182" height="226" viewBox="0 0 182 226" aria-hidden="true" {...attrs}>
    <path d={FLAME} fill="var(--color-kv-orange)" />
    <text
      class="center-number"
      x="50%"
      y="68%"
      fill="var(--color-kv-white)"
      font-size={(number ?? 0) < 100 ? 83 : 68}
      font-weight="900"
      text-anchor="middle"
      dominant-baseline="middle"
    >
      {number}
    </text>
  </svg>
);
