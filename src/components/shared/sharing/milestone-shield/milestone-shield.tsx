/*
 * Draws a number on a shield with a ribbon at either side, as an SVG that can be nested in a
 * larger drawing. Order matters: the ribbons come first, so that the shield covers their inner
 * ends, then its outline and the number on top. The caller's attributes are spread last and so
 * override the default size.
 */
import { type FunctionalComponent, h } from '@stencil/core';
import { CARD_FONT } from '../share-card/share-card';

const SHIELD = 'M85 0h167a22 22 0 0 1 22 22v112c0 60-44 104-105.5 129C107 238 63 194 63 134V22A22 22 0 0 1 85 0Z';
const OUTLINE = 'M89 12h159a14 14 0 0 1 14 14v108c0 53-38 92-93.5 116C113 226 75 187 75 134V26a14 14 0 0 1 14-14Z';

/**
 * Drawn for the left side, from x 0 to 126. The matrix used for the other side turns x into 337 -
 * x, so it spans 211 to 337.
 */
const renderRibbon = (transform?: string) => (
  <g transform={transform}>
    <path d="M0 168h62v56H0l20-28Z" fill="#59A0DB" />
    <path d="M36 204h26v20Z" fill="#4485BC" />
    <path d="M36 148h90v56H36Z" fill="#74B9F3" />
    <path d="M56 148h20l34 56H84c-14-16-24-35-28-56Z" fill="#4485BC" />
  </g>
);

/**
 * More digits get a smaller font, so that they stay within the shield: 99 is set in 80, 100 in 68,
 * 1000 in 56 and 10,000 in 46.
 */
function numberSize(number: number): number {
  if (number < 100) return 80;
  if (number < 1000) return 68;
  return number < 10_000 ? 56 : 46;
}

interface MilestoneShieldProps {
  /**
   * Without a number the shield stays blank.
   */
  number?: number | null;
  /** Place and size it. */
  attrs?: Record<string, unknown>;
}

/** A round number of workouts on a shield. */
export const MilestoneShieldSvg: FunctionalComponent<MilestoneShieldProps> = ({ number, attrs }) => (
  <svg width="337" height="263" viewBox="0 0 337 263" fill="none" aria-hidden="true" {...attrs}>
    {renderRibbon()}
    {renderRibbon('matrix(-1 0 0 1 337 0)')}
    <path d={SHIELD} fill="#74B9F3" />
    <path d={OUTLINE} stroke="var(--color-kv-white)" stroke-width="2" />
    <text
      x="50%"
      y="45%"
      fill="var(--color-kv-white)"
      font-family={CARD_FONT}
      font-size={numberSize(number ?? 0)}
      font-weight="800"
      text-anchor="middle"
      dominant-baseline="middle"
    >
      {number}
    </text>
  </svg>
);
