import { type FunctionalComponent, h } from '@stencil/core';

/** The letters of the wordmark in a drawing of 220 by 38. */
export const LETTERS = [
  'M0 0h7.8v15.4L20.4 0h9.7L15.3 17.4 31 38h-9.6L10 22.9l-2.2 2.5V38H0Z',
  'M34.5 38 46.7 0h8.8l12.2 38h-8.2l-2.5 -8.4H45.2L42.7 38Zm12.6 -14.9h8l-4 -13.3Z',
  'M68.5 0h8.4l8.3 27.4L93.5 0h8.4L89.6 38h-8.8Z',
  'M124.7 -.5c11 0 18.6 8 18.6 19.5s-7.6 19.5 -18.6 19.5S106.1 30.5 106.1 19 113.7 -.5 124.7 -.5Zm0 7.1c-6.4 0 -10.6 5 -10.6 12.4s4.2 12.4 10.6 12.4 10.6 -5 10.6 -12.4 -4.2 -12.4 -10.6 -12.4Z',
  'M151.5 0h15.7c8.3 0 13.4 4.7 13.4 12.3 0 5.5 -2.8 9.4 -7.5 11.2L181.9 38h-9.1l-7.9 -13.3h-5.6V38h-7.8Zm7.8 6.9v10.9h7.3c3.7 0 5.9 -2 5.9 -5.4s-2.2 -5.5 -5.9 -5.5Z',
  'M186.7 38 198.9 0h8.8l12.2 38h-8.2l-2.5 -8.4h-11.8l-2.5 8.4Zm12.6 -14.9h8l-4 -13.3Z',
];

/** Says that a beta edition runs; it reaches over the lower right corner of the wordmark. */
export const BetaBadge: FunctionalComponent = () => (
  <g fill="var(--color-kv-blue-steel)" transform="translate(178, 26) scale(.8)">
    <rect x="1" y="1" width="84" height="28" rx="6" stroke="#FF8614" stroke-width="4" />
    <text x="43" y="22" fill="#FF8614" font-size="20" font-weight="800" text-anchor="middle">
      BETA
    </text>
  </g>
);

/** The wordmark as part of another drawing; `attrs` place and size it there. */
export const renderLogo = ({
  attrs,
  beta = false,
  color = 'var(--color-kv-orange)',
}: {
  attrs?: Record<string, unknown>;
  beta?: boolean;
  color?: string;
} = {}) => (
  <svg width="220" height="38" viewBox="0 0 220 38" fill="none" role="img" aria-label="Kavora" {...attrs}>
    {LETTERS.map((letter) => (
      <path d={letter} fill={color} fill-rule="evenodd" />
    ))}
    {beta && <BetaBadge />}
  </svg>
);
