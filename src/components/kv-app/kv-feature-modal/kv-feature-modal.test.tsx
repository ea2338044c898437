/*
 * Drives the slides through clicks and mouse drags, then reads the outcome from what is rendered:
 * the slide that isn't hidden, the class of each slide and the label of the last button. Each case
 * renders its own modal through `show`, whose helpers look the buttons up again at every call.
 * Labels are compared as translation keys, and closing is checked through a mocked function.
 */
import { describe, expect, h, it, render } from '@stencil/vitest';
import { vi } from 'vitest';
import { closeModal } from '../../../global/ui/modals';
import './kv-feature-modal';

// The last press is only recorded as a call, so nothing really closes during the cases.
vi.mock('../../../global/ui/modals');

describe('the slides of what is new', () => {
  const show = async (count: number) => {
    const features = Array.from({ length: count }, (_, i) => ({ title: `Slide ${i + 1}` }));
    const { root, waitForChanges } = await render(<kv-feature-modal features={features} />);
    const buttons = () => [...root.querySelectorAll<HTMLElement>('ion-button')];
    return {
      root,
      waitForChanges,
      /** The slide that is read out, and where the others wait. */
      state: () => ({
        slide: root.querySelector('.slide[aria-hidden="false"]')?.textContent,
        classes: [...root.querySelectorAll('.slide')].map((slide) => slide.className.replace(/slide ?/, '')),
        button: buttons().at(-1)?.textContent,
      }),
      press: async (pick: (all: HTMLElement[]) => HTMLElement | undefined) => {
        pick(buttons())?.click();
        await waitForChanges();
      },
    };
  };
  // The button of the footer is drawn after the close button and the dots, so it is the last one
  // whatever the number of slides.
  const next = (all: HTMLElement[]) => all.at(-1);

  it('go on to the last, where the button closes them', async () => {
    const { state, press } = await show(3);
    expect(state()).toEqual({ slide: 'Slide 1', classes: ['', 'entering', 'entering'], button: 'NEXT_FEATURE' });
    await press(next);
    expect(state()).toEqual({ slide: 'Slide 2', classes: ['leaving', '', 'entering'], button: 'NEXT_FEATURE' });
    await press(next);
    expect(state()).toMatchObject({ slide: 'Slide 3', button: 'FINISH_FEATURE' });
    expect(closeModal).not.toHaveBeenCalled();
    await press(next);
    expect(closeModal).toHaveBeenCalledOnce();
  });

  it('jump to the slide of a dot', async () => {
    const { state, press } = await show(3);
    // Before the dots stands the button that closes the slides.
    await press((all) => all[3]);
    // With three slides the dots are buttons 1 to 3, so button 3 sets index 2 and both slides
    // before it count as seen.
    expect(state()).toMatchObject({ slide: 'Slide 3', classes: ['leaving', 'leaving', ''] });
  });

  it('follow the finger, and stay at either end', async () => {
    const { state, root, waitForChanges } = await show(2);
    const swipe = async (deltaX: number) => {
      const event = (type: string, x: number) =>
        new MouseEvent(type, { bubbles: true, composed: true, clientX: 200 + x, clientY: 300 });
      root.dispatchEvent(event('mousedown', 0));
      // The drag goes in steps with a frame between them: for -100 the pointer stands at 170, 140
      // and 100.
      for (const part of [0.3, 0.6, 1]) {
        document.dispatchEvent(event('mousemove', deltaX * part));
        await new Promise(requestAnimationFrame);
      }
      document.dispatchEvent(event('mouseup', deltaX));
      await waitForChanges();
      return state().slide;
    };
    expect(await swipe(100)).toBe('Slide 1');
    expect(await swipe(-100)).toBe('Slide 2');
    expect(await swipe(-100)).toBe('Slide 2');
    expect(await swipe(100)).toBe('Slide 1');
  });

  it('can be closed when there are none', async () => {
    // With no slides the index 0 is already past the end (0 >= -1), so the button offers to finish
    // at once.
    expect((await show(0)).state()).toEqual({ slide: undefined, classes: [], button: 'FINISH_FEATURE' });
  });
});
