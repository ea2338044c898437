/*
 * Drives the dial with made-up pointer events and typed text, and compares its value with the
 * changes it reports. The number field is imported as well, because typed input goes through that
 * element.
 */
import { describe, expect, h, it, render, vi } from '@stencil/vitest';
import '../kv-number-input/kv-number-input';
import './kv-progress-arc';

const press = (target: EventTarget, type: string, clientX: number, clientY: number) =>
  target.dispatchEvent(new PointerEvent(type, { clientX, clientY, bubbles: true, cancelable: true }));

describe('kv-progress-arc', () => {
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
    // On a dial 200 pixels wide the centre is at 100, 100. The right edge is a quarter turn from
    // the top and the bottom is half a turn, which makes 30 of 60.
    press(dial, 'pointerdown', left + 200, top + 100);
    // Moves go to the window, as a drag may leave the dial.
    press(window, 'pointermove', left + 100, top + 200);
    await waitForChanges();
    expect((root as HTMLKvProgressArcElement).value).toBe(30);
    expect(changed).not.toHaveBeenCalled();

    press(window, 'pointerup', left + 100, top + 200);
    // After the release a further move must not add a report.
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
        onKvChange={(event: CustomEvent) => changed(event.detail.value)}
      />,
    );
    const field = root.querySelector('input') as HTMLInputElement;
    field.value = '45';
    field.dispatchEvent(new Event('input', { bubbles: true }));
    await waitForChanges();
    expect((root as HTMLKvProgressArcElement).value).toBe(45);
    // The field's own event bubbles up to this listener. A second one from the dial would show
    // here as another call.
    expect(changed.mock.calls).toEqual([[45]]);
  });

  it('can’t be dragged while it only shows', async () => {
    const { root } = await render(<kv-progress-arc value={5} maxValue={60} />);
    press(root.querySelector('svg') as SVGElement, 'pointerdown', 0, 0);
    expect((root as HTMLKvProgressArcElement).value).toBe(5);
    expect(root).toHaveTextContent('5');
  });
});
