/*
 * Drives the ring as a display, as a dial and through its number field, and reads the results from
 * the SVG, the host's classes, its `value` and the kvChange calls. Drags start on the drawing and
 * go on at window, where the component listens until the pointer is released. The steps of a reset
 * run on fake timers.
 */
import { afterEach, describe, expect, h, it, render, vi } from '@stencil/vitest';
import { page, userEvent } from 'vitest/browser';
import '../../inputs/kv-number-input/kv-number-input';
import './kv-progress-arc';
import { CIRCUMFERENCE } from './ring';

/**
 * The button keeps its default of 0, the only one startDrag accepts.
 */
const press = (target: EventTarget, type: string, clientX: number, clientY: number) =>
  target.dispatchEvent(new PointerEvent(type, { clientX, clientY, bubbles: true, cancelable: true }));

describe('kv-progress-arc', () => {
  afterEach(() => void vi.useRealTimers());

  it('shows and says the time, keeps a long label inside the ring, and sweeps while loading', async () => {
    const { root, setProps } = await render(
      <kv-progress-arc value={125} maxValue={250} format="minutes" label="Wiederholungen" />,
    );
    // The open share of the ring: 125 of 250 gives 0.5, and 1 is an empty ring.
    const open = () => Number(root.querySelector('.progress')?.getAttribute('stroke-dashoffset')) / CIRCUMFERENCE;
    await expect.element(page.getByRole('img', { name: '2:05 Wiederholungen' })).toBeVisible();
    // getBBox measures in the drawing's 60 units, whatever its size on screen. These 14 letters
    // get a font size of 54 / 14, about 3.9.
    expect(root.querySelector<SVGTextElement>('.label')?.getBBox().width).toBeLessThan(50);
    expect(open()).toBe(0.5);

    await setProps({ loading: true, enableInput: true });
    expect(open()).toBe(1);
    expect(root.querySelector('.loading')).not.toBeNull();
    // Input takes away the number in the drawing, and loading takes away the handle.
    expect(root.querySelector('.handle, .number')).toBeNull();
  });

  it('hides a ring that starts anew, fades it in, and is never left hidden', async () => {
    const { root } = await render<HTMLKvProgressArcElement>(<kv-progress-arc value={5} maxValue={60} />);
    vi.useFakeTimers();
    const stepAfter = async (milliseconds: number) => {
      await vi.advanceTimersByTimeAsync(milliseconds);
      return ['is-reset', 'is-appearing'].filter((step) => root.classList.contains(step));
    };
    root.resetTimer = true;
    // At 50 ms the ring is hidden, at 150 it fades in, and at 500 both steps (100 + 350 ms) are
    // over.
    expect(await stepAfter(50)).toEqual(['is-reset']);
    expect(await stepAfter(100)).toEqual(['is-appearing']);
    expect(await stepAfter(350)).toEqual([]);

    // The watcher starts a reset only on a change to true, so the flag goes down first. Leaving
    // the page then clears the pending timer and both classes; without that the ring would come
    // back hidden.
    root.resetTimer = false;
    root.resetTimer = true;
    root.remove();
    document.body.append(root);
    expect(await stepAfter(50)).toEqual([]);
    root.remove();
  });

  it('is a dial whose handle follows the pointer and reports once, at the end', async () => {
    const changed = vi.fn();
    const { root, waitForChanges } = await render(
      <kv-progress-arc
        enableInput
        value={5}
        maxValue={60}
        style={{ width: '200px' }}
        onKvChange={(event: CustomEvent) => changed(event.detail.value)}
      />,
    );
    const dial = root.querySelector('svg') as SVGElement;
    const { left, top } = dial.getBoundingClientRect();
    // The centre is at 100, 100, so this is 3 o'clock, a value of 15. The move to 6 o'clock makes
    // it 30.
    press(dial, 'pointerdown', left + 200, top + 100);
    press(window, 'pointermove', left + 100, top + 200);
    await waitForChanges();
    expect((root as HTMLKvProgressArcElement).value).toBe(30);
    expect(changed).not.toHaveBeenCalled();

    press(window, 'pointerup', left + 100, top + 200);
    // The listeners are gone after the release, so this move does nothing and 30 stays the single
    // report.
    press(window, 'pointermove', left + 200, top + 100);
    expect(changed.mock.calls).toEqual([[30]]);
  });

  it('takes a typed number, which arrives as the event of the field', async () => {
    const changed = vi.fn();
    const { root, waitForChanges } = await render(
      <kv-progress-arc
        enableInput
        value={5}
        maxValue={60}
        label="Minutes"
        onKvChange={(event: CustomEvent) => changed(event.detail.value)}
      />,
    );
    await userEvent.click(page.getByRole('textbox', { name: 'Minutes' }));
    await userEvent.keyboard('45');
    await waitForChanges();
    expect((root as HTMLKvProgressArcElement).value).toBe(45);
    // The first digit replaces the 5, and each key reports through the field's own event, which
    // bubbles up to the same listener.
    expect(changed.mock.calls).toEqual([[4], [45]]);
  });

  it('can’t be dragged while it only shows', async () => {
    const { root } = await render(<kv-progress-arc value={5} maxValue={60} />);
    press(root.querySelector('svg') as SVGElement, 'pointerdown', 0, 0);
    expect((root as HTMLKvProgressArcElement).value).toBe(5);
    expect(root).toHaveTextContent('5');
  });
});
