/*
 * Renders small shared graphics and checks their accessible names, events, measured positions and
 * the number of shapes they draw. Custom elements are mounted by tag, while the functional
 * component and the drawing helpers are used directly. Expected pixels follow from widths the
 * tests set themselves.
 */
import { describe, expect, h, it, render, vi } from '@stencil/vitest';
import { page, userEvent } from 'vitest/browser';
import './inputs/check-plus-icon/check-plus-icon';
import './catalogue/kv-favorited-toast/kv-favorited-toast';
import './kv-logo/kv-logo';
import { renderTimelineConnector, renderTimelineMarker } from './catalogue/timeline/timeline';
import { PacerProgressBar } from './challenges/pacer-progress-bar/pacer-progress-bar';
import { renderLogo } from './kv-logo/wordmark';
import { startUiKit } from './testing/ui-kit';

startUiKit();

describe('the wordmark', () => {
  it('has a name, and a badge only in the beta edition', async () => {
    const { root, setProps } = await render(<kv-logo />);
    await expect.element(page.getByRole('img', { name: 'Kavora' })).toBeVisible();
    // The name is there for a screen reader without any text content, which leaves BETA as the
    // only text later.
    expect(root.textContent).toBe('');
    await setProps({ beta: true });
    expect(root.textContent).toBe('BETA');
  });

  it('takes its place and size in another drawing', async () => {
    const { root } = await render(
      <svg width="400" height="200" aria-hidden="true">
        {renderLogo({ color: 'red', attrs: { width: '110', height: '19', x: '25%' } })}
      </svg>,
    );
    // 25% of the 400 wide drawing puts the left edge at 100. A precision of 0 accepts less than
    // half a pixel of difference.
    const letters = root.firstElementChild?.getBoundingClientRect();
    expect(letters?.width).toBeCloseTo(110, 0);
    expect(letters?.left).toBeCloseTo(root.getBoundingClientRect().left + 100, 0);
  });
});

it('check-plus-icon turns by a tap and back by a key', async () => {
  const turned = vi.fn();
  await render(<check-plus-icon onIconClick={(event: CustomEvent) => turned(event.detail)} />);
  await page.getByRole('button', { name: 'ADD' }).click();
  await expect.element(page.getByRole('button', { pressed: true })).toHaveClass('check');
  // The click left the focus on the button, so the space key presses it again. Each event carries
  // the state after the turn.
  await userEvent.keyboard(' ');
  expect(turned.mock.calls).toEqual([[{ checked: true }], [{ checked: false }]]);
});

it('kv-favorited-toast says what happened', async () => {
  await render(<kv-favorited-toast />);
  await expect.element(page.getByRole('heading', { name: 'ADDED_TO_FAVORITES' })).toBeVisible();
});

describe('PacerProgressBar', () => {
  const renderBar = async (properties: Parameters<typeof PacerProgressBar>[0]) => {
    // The fixed width turns shares into pixels. `properties` is spread last, so a style given
    // there would replace it.
    const { root } = await render(<PacerProgressBar style={{ width: '200px' }} {...properties} />);
    return {
      bar: root.querySelector('ion-progress-bar') as HTMLIonProgressBarElement,
      marker: root.querySelector('.kv-pacer'),
    };
  };

  it('paints the bar in the given colour and points at the pace', async () => {
    const { bar, marker } = await renderBar({ progress: 0.4, pacer: 0.75, colors: { progress: 'red' } });
    await expect
      .poll(() => bar.shadowRoot?.querySelector('.progress'))
      .toHaveStyle({ backgroundColor: 'rgb(255, 0, 0)' });
    const { left, width, height } = (marker as Element).getBoundingClientRect();
    // The centre of the marker, not its edge, stands at the pace: 0.75 of 200 is 150.
    expect(left + width / 2 - bar.getBoundingClientRect().left).toBe(150);
    expect(height).toBeGreaterThan(0);
  });

  // Both cases give the bar a value of 0, so only the type tells a missing progress from one that
  // is really 0.
  it.each([
    [undefined, 'indeterminate'],
    [0, 'determinate'],
  ])('with a progress of %s is %s, and has no marker at the start', async (progress, type) => {
    const { bar, marker } = await renderBar({ progress, pacer: 0 });
    expect([bar.type, bar.value, marker]).toEqual([type, 0, null]);
    // Without colours the kit's own remain.
    expect(bar.style.getPropertyValue('--background')).toBe('');
  });
});

describe('the timeline of a circuit', () => {
  // Each row holds a finished drawing, made while the tests are collected, then its expected count
  // of paths and circles. Positions start at 0. Being last outranks being first: position 0 has
  // two paths, but one path and a dot when it is also the end.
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
