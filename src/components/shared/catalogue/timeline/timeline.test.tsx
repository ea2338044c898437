/*
 * Counts the SVG paths and circles of each drawing, which is enough to tell the connector shapes
 * and the two kinds of marker apart without comparing coordinates.
 */
import { describe, expect, it, render } from '@stencil/vitest';
import { renderTimelineConnector, renderTimelineMarker } from './timeline';

describe('the timeline of a circuit', () => {
  // The fourth case passes index 0 as the last one, which pins down that the end takes precedence
  // over the start.
  it.each([
    ['enters at the first exercise', renderTimelineConnector(0, false), 2, 0],
    ['runs straight past an odd one', renderTimelineConnector(1, false), 1, 0],
    ['points back up at an even one', renderTimelineConnector(2, false), 3, 0],
    ['ends in a dot, also at the only one', renderTimelineConnector(0, true), 1, 1],
    ['leaves the first heading downwards', renderTimelineMarker(0), 1, 1],
    ['passes through the second', renderTimelineMarker(1), 2, 1],
  ])('%s', async (_rule, drawing, lines, dots) => {
    const { root } = await render(drawing);
    expect([root.querySelectorAll('path').length, root.querySelectorAll('circle').length]).toEqual([lines, dots]);
  });
});
