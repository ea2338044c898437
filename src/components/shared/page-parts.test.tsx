/*
 * Checks the shared parts of a page in a browser: the frames with their headers and footer, the
 * scrollable row, the empty and the loading list, and the viewer for formatted text. Each test
 * renders a part, changes it through setProps, a method or applyScrollAwayHeader, and reads the
 * resulting DOM. The helpers look inside the rendered root, so what an earlier test left in the
 * document doesn't count. Where a change may arrive late, the expectation is polled.
 */
import { describe, expect, h, it, render } from '@stencil/vitest';
import { page } from 'vitest/browser';
import '../../global/theme/tokens.css';
import { applyScrollAwayHeader } from '../../global/ui/scroll-away-header';
import './page-frames/kv-donut-element/kv-donut-element';
import './lists/kv-loading-items/kv-loading-items';
import './page-frames/kv-page-header/kv-page-header';
import './page-frames/kv-scroll-away-content/kv-scroll-away-content';
import './page-frames/kv-scroll-away-footer/kv-scroll-away-footer';
import './page-frames/kv-scroll-away-header/kv-scroll-away-header';
import './lists/kv-scrollable-row/kv-scrollable-row';
import './recommendations/kv-trainer-conversation/kv-trainer-conversation';
import './lists/kv-zero-state/kv-zero-state';
import './quill-viewer/quill-viewer';

/**
 * An empty picture held in the address itself, so that no file has to be fetched.
 */
const PICTURE = 'data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg"/>';

/**
 * The cast hides a null: a selector without a match fails where the result is first used.
 */
const find = (root: Element, selector: string) => root.querySelector(selector) as HTMLElement;
const box = (root: Element, selector: string) => find(root, selector).getBoundingClientRect();
/**
 * Looks at the first match alone, and a missing element counts as not shown. The option makes
 * "visibility: hidden" count as hidden too; opacity isn't asked about, so a half faded heading is
 * still shown.
 */
const isShown = (root: Element, selector: string) =>
  root.querySelector(selector)?.checkVisibility({ visibilityProperty: true }) ?? false;

describe('a picture header that scrolls away', () => {
  it.each([PICTURE, undefined])('hands its title to the toolbar, and takes it back (picture: %s)', async (picture) => {
    const { root } = await render(
      <div class="ion-page">
        <kv-scroll-away-header headerBackground={picture} style={{ height: '44px' }}>
          <ion-title>Yoga</ion-title>
          <p class="hide-until-scrolled">Start</p>
        </kv-scroll-away-header>
        <kv-scroll-away-content headerBackground={picture} />
      </div>,
    );
    // A function, so that each poll reads the three parts anew.
    const toolbar = () =>
      ['ion-title', '.hide-until-scrolled', '.toolbar-background'].map((part) => isShown(root, part));
    const content = find(root, 'kv-scroll-away-content');
    await expect.poll(() => isShown(root, '.center-content')).toBe(true);
    expect(isShown(root, 'kv-donut-element')).toBe(Boolean(picture));

    applyScrollAwayHeader(content, 192);
    await expect.poll(toolbar).toEqual([true, true, true]);
    // Going back from 192 to 96 must undo the change: a toolbar that merely switched on once would
    // fail here.
    applyScrollAwayHeader(content, 96);
    await expect.poll(toolbar).toEqual([false, false, false]);
    expect(find(root, '.center-content').style.opacity).toBe('0.5');
    // The heading sinks at half the speed of the scroll: 96 pixels scrolled put it 48 below its
    // wrapper's top.
    expect(box(root, '.center-content').top - box(root, '.content-wrapper').top).toBe(48);
  });

  it('never lets the picture cover the page below it', async () => {
    const { root } = await render(
      <div>
        <kv-scroll-away-content headerBackground={PICTURE} showDonut={false} />
        <p style={{ margin: '0', height: '40px' }}>Text</p>
      </div>,
    );
    applyScrollAwayHeader(root, 96);
    // The topmost element at a point 10 pixels into the paragraph must be the paragraph itself,
    // which fails if the picture spills over its lower edge.
    expect(document.elementFromPoint(50, box(root, 'p').top + 10)).toBe(find(root, 'p'));
  });

  it('has a twin at the bottom', async () => {
    const { root, setProps } = await render(<kv-scroll-away-footer headerBackground={PICTURE} />);
    // Unlike the header, the footer isn't driven by a scroll distance here: its picture waits for
    // showToolbar.
    expect(isShown(root, 'img')).toBe(false);
    await setProps({ showToolbar: true });
    expect(isShown(root, 'img')).toBe(true);
  });
});

describe('kv-page-header', () => {
  it.each([
    [{ showMenu: true, defaultBackHref: '/' }, 'ion-menu-button'],
    [{ defaultBackHref: '/' }, 'ion-back-button'],
    [{}, 'button'],
  ])('with %o starts with %s', async (properties, expected) => {
    const { root } = await render(
      <kv-page-header {...properties}>
        <button type="button" slot="buttons-start">
          Cancel
        </button>
      </kv-page-header>,
    );
    // The filter keeps whatever is visible, so the comparison also fails if two of the three stand
    // there together.
    expect(['ion-menu-button', 'ion-back-button', 'button'].filter((tag) => isShown(root, tag))).toEqual([expected]);
  });

  it('lets the trainer lean over its edge, and makes room for a long question', async () => {
    const { root } = await render(
      <kv-page-header headerTitle="Goal">
        <kv-trainer-conversation message={'What is it that you want? '.repeat(8)} />
      </kv-page-header>,
    );
    await expect.poll(() => isShown(root, '.bubble')).toBe(true);
    const [header, trainer] = [root.getBoundingClientRect(), box(root, 'kv-trainer-conversation')];
    // Below, left, right: the trainer reaches 16 pixels past the header's lower edge and is inset
    // by 16 at the sides. The repeated question of 208 characters makes the bubble tall, and the
    // next check sees that it still starts below the heading.
    expect([trainer.bottom - header.bottom, trainer.left - header.left, header.right - trainer.right]).toEqual([
      16, 16, 16,
    ]);
    expect(trainer.top).toBeGreaterThan(box(root, 'h1').bottom);
  });
});

describe('kv-scrollable-row', () => {
  // Ten cards of 100 pixels in a row of 300, so most of them are out of sight and there is room to
  // scroll. The type argument makes the element's own scrollToSelectorIndex known to the tests.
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
    expect(isShown(root, 'button')).toBe(false);
    await setProps({ label: 'Featured' });
    expect(isShown(root, 'button')).toBe(true);
    await expect.element(page.getByRole('heading', { name: 'Featured' })).toBeVisible();
  });

  it('brings a card to the middle, and passes over one that isn’t there', async () => {
    const { root } = await renderRow();
    await root.scrollToSelectorIndex('.card', 5);
    // Indexes count from 0, so ten cards end at 9 and this one doesn't exist. The call must
    // neither throw nor move the row away from card 5.
    await root.scrollToSelectorIndex('.card', 10);
    // Five cards of 100 stand before card 5, after a gap of 10, so it begins at 510. A centred
    // card leaves (300 - 100) / 2 = 100 free on its left, hence 410.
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
    // querySelectorAll answers in document order, whatever the order of the selector. The button
    // is passed before the icon, so the result shows that the component puts them in their places.
    const lines = () => [...root.querySelectorAll('i, p, ion-note, b')].map((line) => line.textContent);
    expect(lines()).toEqual(['♥', 'No favorites', 'Browse']);
    await setProps({ labelSubtext: 'Tap a heart' });
    expect(lines()).toEqual(['♥', 'No favorites', 'Tap a heart', 'Browse']);
  });

  it.each([
    [{}, [10, 0, 0]],
    [{ image: 'square', showLabel: true }, [20, 10, 0]],
    [{ image: 'circle' }, [10, 10, 10]],
  ] as const)('holds their place while they load, with %o', async (properties, counts) => {
    const { root } = await render(<kv-loading-items {...properties} />);
    // By default there are ten lines of text; a label doubles them to twenty. With circles, ten
    // elements match .image and ten match .circle.
    expect(['.text', '.image', '.circle'].map((kind) => root.querySelectorAll(kind).length)).toEqual(counts);
  });
});

describe('quill-viewer', () => {
  it('shows the text, else what stands in for it, and no markup that could act', async () => {
    const { root, setProps } = await render(<quill-viewer />);
    const shown = () => find(root, '.ql-editor').innerHTML;
    expect(shown()).toBe('');
    await setProps({ quillNullHtml: '<p class="ql-placeholder">Describe it</p>' });
    expect(shown()).toBe('<p class="ql-placeholder">Describe it</p>');
    await setProps({
      quillHtml: '<ol><li data-list="bullet" onclick="alert(1)">Walk</li></ol><iframe src="/"></iframe>',
    });
    // The list and its data-list stay, while the onclick and the iframe are gone. The placeholder
    // is still set but gives way to the text.
    expect(shown()).toBe('<ol><li data-list="bullet">Walk</li></ol>');
  });
});
