/*
 * Checks the scrolling row, the empty state and the loading placeholder in a browser. Each is
 * rendered with its content and then judged by what is visible, by scroll position, or by the
 * order and number of its elements.
 */
import { describe, expect, h, it, render } from '@stencil/vitest';
import { page } from 'vitest/browser';
import '../../../global/theme/tokens.css';
import './kv-loading-items/kv-loading-items';
import './kv-scrollable-row/kv-scrollable-row';
import './kv-zero-state/kv-zero-state';
import { find, isShown } from '../testing/parts';

describe('kv-scrollable-row', () => {
  const renderRow = () =>
    render<HTMLKvScrollableRowElement>(
      <kv-scrollable-row style={{ width: '300px' }}>
        <button type="button" slot="end">
          All
        </button>
        {Array.from({ length: 10 }, () => (
          <span class="card" style={{ display: 'inline-block', width: '100px', height: '50px' }} />
        ))}
      </kv-scrollable-row>,
    );

  it('shows what stands beside the heading only with a heading', async () => {
    const { root, setProps } = await renderRow();
    // The slot lies inside the heading's block, which is hidden without a label.
    expect(isShown(root, 'button')).toBe(false);
    await setProps({ label: 'Featured' });
    expect(isShown(root, 'button')).toBe(true);
    await expect.element(page.getByRole('heading', { name: 'Featured' })).toBeVisible();
  });

  it('brings a card to the middle, and passes over one that isn’t there', async () => {
    const { root } = await renderRow();
    await root.scrollToSelectorIndex('.card', 5);
    // Index 10 is one past the last card; the position from the call before has to stay.
    await root.scrollToSelectorIndex('.card', 10);
    // Card 5 starts after 500 pixels of cards, and centring it takes off (300 - 100) / 2 = 100.
    // The method doesn't wait for the scrolling to end, hence the poll.
    await expect.poll(() => find(root, '.scroll').scrollLeft, { timeout: 10_000 }).toBe(10 + 500 - 100);
  });
});

describe('a list without rows', () => {
  it('says why, between its icon and its button', async () => {
    const { root, setProps } = await render(
      <kv-zero-state labelText="No favorites">
        <b slot="button">Browse</b>
        <i slot="icon">♥</i>
      </kv-zero-state>,
    );
    const lines = () => [...root.querySelectorAll('i, p, ion-note, b')].map((line) => line.textContent);
    // Matches come in document order, so this shows that the slots decide the places: the button
    // was passed before the icon.
    expect(lines()).toEqual(['♥', 'No favorites', 'Browse']);
    await setProps({ labelSubtext: 'Tap a heart' });
    expect(lines()).toEqual(['♥', 'No favorites', 'Tap a heart', 'Browse']);
  });

  // Counts are for ten rows, as texts, images, circles. A label doubles the texts, and a circle
  // counts as an image too.
  it.each([
    [{}, [10, 0, 0]],
    [{ image: 'square', showLabel: true }, [20, 10, 0]],
    [{ image: 'circle' }, [10, 10, 10]],
  ] as const)('holds their place while they load, with %o', async (properties, counts) => {
    const { root } = await render(<kv-loading-items {...properties} />);
    expect(['.text', '.image', '.circle'].map((kind) => root.querySelectorAll(kind).length)).toEqual(counts);
  });
});
