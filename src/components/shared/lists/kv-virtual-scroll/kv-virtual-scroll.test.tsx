/*
 * Checks in a browser, with real layout, which rows the virtual list keeps drawn and where the
 * keyboard's focus goes. Each test builds its own page with `renderList`, whose helpers jump to a
 * position and wait for the expected rows. At 84 pixels a row ten are visible, and up to five more
 * are kept on either side.
 */
import { describe, expect, h, it, render } from '@stencil/vitest';
import { vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { startUiKit } from '../../testing/ui-kit';
import './kv-virtual-scroll';

startUiKit();

const range = (from: number, to: number) => Array.from({ length: to - from }, (_, step) => from + step);

/** A thousand rows, of which ten fit into the page. */
async function renderList(spaceAbove = 0, heightOf = (_item: number) => 84) {
  const { root } = await render(
    <ion-content style={{ height: '840px' }}>
      <div style={{ height: `${spaceAbove}px` }} />
      <kv-virtual-scroll
        items={range(0, 1000)}
        renderItem={(item: number) => (
          <button type="button" style={{ display: 'block', height: `${heightOf(item)}px` }}>
            {item}
          </button>
        )}
      />
    </ion-content>,
  );
  const content = root as HTMLIonContentElement;
  const list = content.querySelector('kv-virtual-scroll') as HTMLKvVirtualScrollElement;
  const rows = () => [...list.querySelectorAll('button')];
  return {
    content,
    list,
    rows,
    scrollTo: (top: number) => content.scrollToPoint(0, top),
    expectRows: (from: number, to: number) =>
      expect.poll(() => rows().map(({ textContent }) => Number(textContent))).toEqual(range(from, to)),
  };
}

describe('kv-virtual-scroll', () => {
  it.each([0, 1680])('holds only the rows around the visible ones, below %d pixels of other content', async (above) => {
    const { content, list, rows, scrollTo, expectRows } = await renderList(above);
    await expectRows(0, 20);
    // Row 4200 / 84 = 50 comes to the top, so the window runs from 50 - 5 = 45 to 45 + 10 + 10 =
    // 65. The space above must not count.
    await scrollTo(above + 4200);
    await expectRows(45, 65);
    expect(list.clientHeight).toBe(84000);
    // Row 50 meets the edge only if the 45 rows above count as 84 pixels each, not as the default
    // 50.
    expect(rows()[5].getBoundingClientRect().top).toBe(content.getBoundingClientRect().top);
  });

  it('reaches its last row however much the rows differ, and stands still while it measures those above', async () => {
    // The first twenty rows average 88.5 pixels, all thousand 89.97: a height estimated from the
    // first ones falls short, so one jump to the bottom may not arrive.
    const { content, list, rows, expectRows } = await renderList(0, (item) => 60 + (item % 7) * 10);
    await expectRows(0, 20);
    const last = () => rows().at(-1);
    await expect
      .poll(async () => {
        await content.scrollToBottom(0);
        return last()?.textContent;
      })
      .toBe('999');
    // Both move while the last rows are measured.
    const overhang = () => last()!.getBoundingClientRect().bottom - list.getBoundingClientRect().bottom;
    await expect.poll(overhang).toBeCloseTo(0);

    const top = () =>
      rows()
        .find(({ textContent }) => textContent === '990')!
        .getBoundingClientRect().top;
    const before = top();
    // Rows drawn above were only estimated until now. Unless the list scrolls by the difference
    // once they are measured, row 990 moves by something other than 200.
    await content.scrollByPoint(0, -200, 0);
    await expect.poll(() => Math.round(top() - before)).toBe(200);
  });

  it('leaves the focus on its row while the window moves on', async () => {
    const { rows, scrollTo, expectRows } = await renderList();
    await expectRows(0, 20);
    rows()[9].focus();
    // Row 9 stays in sight while both ends of the window change, the case in which kept rows could
    // lose the focus.
    await scrollTo(8 * 84);
    await expectRows(3, 23);
    expect(document.activeElement?.textContent).toBe('9');
  });

  it('takes the keyboard along when its row is scrolled away', async () => {
    const { rows, scrollTo, expectRows } = await renderList();
    await expectRows(0, 20);
    await userEvent.keyboard('{Tab}');
    expect(document.activeElement).toBe(rows()[0]);
    await scrollTo(42000);
    await expectRows(495, 515);
    // The focus waits on the rows' container once row 0 is gone, and reaches the first whole row
    // in sight only after scrolling has ended.
    await expect.poll(() => document.activeElement).toBe(rows()[5]);
    expect(rows()[5].textContent).toBe('500');
    // It may be out of sight and still be there.
    await scrollTo(42000 + 3 * 84);
    await expect.poll(() => document.activeElement?.textContent).toBe('503');
    await scrollTo(0);
    await expect.poll(() => document.activeElement?.textContent).toBe('0');
  });

  it('keeps no trace of the rows that were scrolled past, and the focus where it is', async () => {
    const { list, rows, scrollTo, expectRows } = await renderList();
    await expectRows(0, 20);
    await scrollTo(42000);
    await expectRows(495, 515);
    rows()[9].focus();
    const lost = vi.fn();
    // A focus lost and given back would not show in `activeElement`.
    rows()[9].addEventListener('blur', lost);
    await scrollTo(42000 + 3 * 84);
    await expectRows(498, 518);
    // Rows scrolled past stay as empty elements until a render leaves the end of the window
    // unchanged.
    await expect.poll(() => list.querySelectorAll('div:empty').length).toBe(0);
    expect(document.activeElement?.textContent).toBe('504');
    expect(lost).not.toHaveBeenCalled();
  });

  it('fills the page when the page or the list changes its size', async () => {
    const { content, list, scrollTo, expectRows } = await renderList();
    await scrollTo(42000);
    await expectRows(495, 515);
    content.style.height = '1680px';
    await expectRows(495, 525);
    // The old position lies far below three rows, so it has to be clamped to 0.
    list.items = range(0, 3);
    await expectRows(0, 3);
    list.items = [];
    await expect.poll(() => list.childElementCount).toBe(0);
  });

  it('goes on after it was taken out of the page and put back', async () => {
    const { content, list, scrollTo, expectRows } = await renderList();
    // Removal drops the listeners and the observer; `connectedCallback` has to set them up again,
    // as `componentDidLoad` runs only once.
    list.remove();
    content.append(list);
    await scrollTo(4200);
    await expectRows(45, 65);
  });
});
