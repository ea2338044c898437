/*
 * Renders the progress bar in a fixed width and checks its colour, the marker's position and how
 * it treats missing values. The UI kit is started first, because the tests look at the real
 * progress bar element and its shadow root.
 */
import { describe, expect, h, it, render } from '@stencil/vitest';
import { startUiKit } from '../../testing/ui-kit';
import { PacerProgressBar } from './pacer-progress-bar';

startUiKit();

describe('PacerProgressBar', () => {
  // The properties are spread after the style, so a test that passes its own style replaces the
  // 200px that the expected position rests on.
  const renderBar = async (properties: Parameters<typeof PacerProgressBar>[0]) => {
    const { root } = await render(<PacerProgressBar style={{ width: '200px' }} {...properties} />);
    return {
      bar: root.querySelector('ion-progress-bar') as HTMLIonProgressBarElement,
      marker: root.querySelector('.kv-pacer'),
    };
  };

  it('paints the bar in the given colour and points at the pace', async () => {
    // The marker's left edge is set at 75% of 200px and then moved back by half its width, so its
    // middle lies at 150. Hence the half width added below.
    const { bar, marker } = await renderBar({ progress: 0.4, pacer: 0.75, colors: { progress: 'red' } });
    // Polls because the shadow root may not be filled yet right after the render.
    await expect
      .poll(() => bar.shadowRoot?.querySelector('.progress'))
      .toHaveStyle({ backgroundColor: 'rgb(255, 0, 0)' });
    const { left, width, height } = (marker as Element).getBoundingClientRect();
    expect(left + width / 2 - bar.getBoundingClientRect().left).toBe(150);
    expect(height).toBeGreaterThan(0);
  });

  it.each([
    [undefined, 'indeterminate'],
    [0, 'determinate'],
  ])('with a progress of %s is %s, and has no marker at the start', async (progress, type) => {
    const { bar, marker } = await renderBar({ progress, pacer: 0 });
    // The value is 0 in both cases, so only the type tells a missing progress from one of 0. A
    // pacer of 0 counts as none.
    expect([bar.type, bar.value, marker]).toEqual([type, 0, null]);
    // Without colours the kit's own remain.
    expect(bar.style.getPropertyValue('--background')).toBe('');
  });
});
