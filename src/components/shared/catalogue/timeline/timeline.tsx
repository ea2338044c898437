/*
 * Draws the line that runs beside a circuit as separate SVGs, one per row. Connectors pick their
 * shape from the row's position and look up its paths, while markers build theirs directly; both
 * share one stroke style.
 */
import { h } from '@stencil/core';

const LINE = {
  fill: 'none',
  stroke: 'var(--kv-text-quiet)',
  'stroke-width': '2',
  'stroke-linecap': 'round' as const,
  'stroke-linejoin': 'round' as const,
};

type Shape = 'top' | 'middle' | 'middle-arrow' | 'bottom';

function connectorShape(index: number, isLast: boolean): Shape {
  // Must come before the test for index 0, so that a single exercise gets the closing shape with
  // its dot.
  if (isLast) return 'bottom';
  if (index === 0) return 'top';
  // Indexes 1, 3 and 5 get the plain line, 2, 4 and 6 the one with an upward arrowhead.
  return index % 2 ? 'middle' : 'middle-arrow';
}

const CONNECTORS: Record<Shape, { height: number; paths: string[] }> = {
  top: { height: 101, paths: ['M18 50H12C9.23858 50 7 52.2386 7 55V100', 'M20.5 45.5L25.5 50.5L20.5 55.5'] },
  middle: { height: 102, paths: ['M7 1L7 101'] },
  'middle-arrow': { height: 102, paths: ['M7 1V43', 'M7 62L7 101', 'M2 56L6.99999 51L12 56'] },
  bottom: { height: 101, paths: ['M18 51H12C9.23858 51 7 48.7614 7 46V0.999998'] },
};

/** Joins the exercises of a circuit: in at the first, around, and out at the last. */
export function renderTimelineConnector(index: number, isLast: boolean) {
  const shape = connectorShape(index, isLast);
  const { height, paths } = CONNECTORS[shape];
  return (
    <svg width="28" height={height} viewBox={`0 0 28 ${height}`} aria-hidden="true">
      {paths.map((path) => (
        <path d={path} {...LINE} />
      ))}
      {shape === 'bottom' && <circle cx="24" cy="51" r="3" {...LINE} stroke-width="1.6" />}
    </svg>
  );
}

/** The dot beside a heading above the circuit. */
export function renderTimelineMarker(index: number) {
  // The circle's centre is at y 50. The first marker has a line only below it, from 57 to 87;
  // later ones also have one above, from 13 to 43.
  const lines = index === 0 ? ['M14 87L14 57'] : ['M14 43L14 13', 'M14 77V57'];
  return (
    <svg width="28" height="100" viewBox="0 0 28 100" aria-hidden="true">
      <circle cx="14" cy="50" r="3" {...LINE} stroke-width="1.6" />
      {lines.map((line) => (
        <path d={line} {...LINE} />
      ))}
    </svg>
  );
}
