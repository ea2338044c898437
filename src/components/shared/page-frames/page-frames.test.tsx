/*
 * Renders the picture header, its content and footer, the page header and the trainer's question,
 * then checks what can be seen and where it lies. Nothing is really scrolled: the tests hand a
 * distance to applyScrollAwayHeader and read the visibility, opacity and position that follow.
 * Components update with a delay, so a state is polled first, and boxes and styles are read after
 * it.
 */
import { describe, expect, h, it, render } from '@stencil/vitest';
import '../../../global/theme/tokens.css';
import { applyScrollAwayHeader } from '../../../global/ui/scroll-away-header';
import '../recommendations/kv-trainer-conversation/kv-trainer-conversation';
import './kv-donut-element/kv-donut-element';
import './kv-page-header/kv-page-header';
import './kv-scroll-away-content/kv-scroll-away-content';
import './kv-scroll-away-footer/kv-scroll-away-footer';
import './kv-scroll-away-header/kv-scroll-away-header';
import { find, isShown } from '../testing/parts';

const PICTURE = 'data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg"/>';

const box = (root: Element, selector: string) => find(root, selector).getBoundingClientRect();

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
    const toolbar = () =>
      ['ion-title', '.hide-until-scrolled', '.toolbar-background'].map((part) => isShown(root, part));
    const content = find(root, 'kv-scroll-away-content');
    await expect.poll(() => isShown(root, '.center-content')).toBe(true);
    // The donut comes with the picture: without a headerBackground it must stay out of sight.
    expect(isShown(root, 'kv-donut-element')).toBe(Boolean(picture));

    applyScrollAwayHeader(content, 192);
    await expect.poll(toolbar).toEqual([true, true, true]);
    applyScrollAwayHeader(content, 96);
    await expect.poll(toolbar).toEqual([false, false, false]);
    // 96 is half of the 192 at which the toolbar had taken over, so the heading is half faded. It
    // stands 48 pixels, half the scrolled distance, below the top of its wrapper.
    expect(find(root, '.center-content').style.opacity).toBe('0.5');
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
    // Both calls measure from the viewport's corner. The point lies 10 pixels inside the 40 pixel
    // high paragraph, and elementFromPoint returns the topmost element, so a picture reaching down
    // there would be returned instead.
    expect(document.elementFromPoint(50, box(root, 'p').top + 10)).toBe(find(root, 'p'));
  });

  it('has a twin at the bottom', async () => {
    const { root, setProps } = await render(<kv-scroll-away-footer headerBackground={PICTURE} />);
    expect(isShown(root, 'img')).toBe(false);
    await setProps({ showToolbar: true });
    expect(isShown(root, 'img')).toBe(true);
  });
});

it.each(['kv-page-header', 'kv-scroll-away-header'])('%s has white buttons in every look', async (Header) => {
  const { root } = await render(
    <Header>
      <ion-toolbar>
        <ion-button class="button-clear" />
      </ion-toolbar>
    </Header>,
  );
  // The iOS look reads the kit's own property.
  const style = getComputedStyle(find(root, '.button-clear'));
  // A computed custom property has its var() references filled in, so the two texts match when
  // --color is taken from --kv-text-on-dark.
  expect(style.getPropertyValue('--color')).toBe(style.getPropertyValue('--kv-text-on-dark'));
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
    // The Cancel button is passed in each case but must give way to a menu or back button. The
    // first case sets both properties, so the menu wins over the way back.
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
    // The trainer hangs 16 pixels below the header's lower edge and keeps 16 pixels free on either
    // side.
    expect([trainer.bottom - header.bottom, trainer.left - header.left, header.right - trainer.right]).toEqual([
      16, 16, 16,
    ]);
    expect(trainer.top).toBeGreaterThan(box(root, 'h1').bottom);
  });
});
