/*
 * Scrolls a long list by sending made-up scroll events from the surrounding content, then reads
 * which rows exist.
 */
import { describe, expect, h, it, render } from '@stencil/vitest';
import './kv-virtual-scroll';

const rows = (root: Element) => [...root.querySelectorAll('.row')].map(({ textContent }) => Number(textContent));

/**
 * Each item is its own index, so a row's text tells its place. At 840 pixels high, ten rows of 84
 * are visible.
 */
const renderList = (count: number) =>
  render(
    <ion-content>
      <kv-virtual-scroll
        style={{ height: '840px' }}
        approxItemHeight={84}
        items={Array.from({ length: count }, (_, item) => item)}
        renderItem={(item: number) => <div class="row">{item}</div>}
      />
    </ion-content>,
    { waitForReady: false },
  );

describe('kv-virtual-scroll', () => {
  it('holds the rows around what is visible, in a block as high as the whole list', async () => {
    const { root, waitForChanges } = await renderList(1000);
    root.dispatchEvent(new CustomEvent('ionScroll', { detail: { scrollTop: 4200 } }));
    await waitForChanges();
    // 4200 / 84 makes row 50 the first visible one. Five more on either side give 45 to 64, and
    // the 45 rows left out above become 45 * 84 = 3780 pixels of padding.
    expect(rows(root)).toEqual(Array.from({ length: 20 }, (_, row) => 45 + row));
    const block = root.querySelector('kv-virtual-scroll > div') as HTMLElement;
    expect(block.style.height).toBe('84000px');
    expect((block.firstElementChild as HTMLElement).style.paddingTop).toBe('3780px');
  });

  it('still shows rows when a search leaves fewer of them than were scrolled past', async () => {
    const { root, waitForChanges } = await renderList(1000);
    // This is row 500, far beyond the three items that follow, so the old position can't be used
    // as it stands.
    root.dispatchEvent(new CustomEvent('ionScroll', { detail: { scrollTop: 42000 } }));
    await waitForChanges();
    (root.querySelector('kv-virtual-scroll') as HTMLKvVirtualScrollElement).items = [1, 2, 3];
    await waitForChanges();
    expect(rows(root)).toEqual([1, 2, 3]);
  });
});
