/*
 * Runs the counting element against a fake clock, so that its frames come only when a test lets
 * time pass. Each test sets properties, moves the clock on and compares the text.
 */
import { afterEach, describe, expect, h, it, render, vi } from '@stencil/vitest';
import { askForReducedMotion } from '../../testing/reduced-motion';
import '../kv-format-number/kv-format-number';
import './kv-animate-number';

async function renderNumber(properties: Partial<HTMLKvAnimateNumberElement> = {}) {
  const { root } = await render<HTMLKvAnimateNumberElement>(<kv-animate-number />);
  // The fake clock starts after the first drawing and before the properties are set, so the count
  // itself runs on it.
  vi.useFakeTimers();
  Object.assign(root, properties);
  /** What stands there when so many milliseconds more have passed. */
  const textAfter = async (milliseconds: number) => {
    await vi.advanceTimersByTimeAsync(milliseconds);
    return root.textContent;
  };
  return { root, textAfter };
}

describe('kv-animate-number', () => {
  afterEach(() => void vi.useRealTimers());

  it('counts up in half a second, in the room that the last figure needs', async () => {
    const { root, textAfter } = await renderNumber({ number: 1234 });
    // After a fifth of the time about 247 of 1234 is due; the range leaves room for the timing of
    // frames.
    expect(Number(await textAfter(100))).toSatisfy((shown: number) => shown > 0 && shown < 400);
    const width = root.offsetWidth;
    expect(await textAfter(500)).toBe((1234).toLocaleString());
    expect(root.offsetWidth).toBe(width);
  });

  it('takes a new target on the way, also inside a counted text', async () => {
    const { root, textAfter } = await renderNumber({
      number: 100,
      translateString: 'FOUND',
      translateFunction: (key, count) => `${count} ${key}`,
    });
    await textAfter(250);
    // The count keeps its start, so 250 + 350 = 600 ms is past the 500 it takes.
    root.number = 7;
    expect(await textAfter(350)).toBe('7 FOUND');
  });

  it('comes to rest at zero when the figure is no number', async () => {
    const { root, textAfter } = await renderNumber({ number: 100 });
    await textAfter(600);
    root.number = Number.NaN;
    expect(await textAfter(600)).toBe('0');
    // No frame may still be scheduled once the count has arrived.
    expect(vi.getTimerCount()).toBe(0);
  });

  it('is there at once for whoever wants less movement', async () => {
    // Has to come before the number is set, because the preference is read when a count begins.
    askForReducedMotion();
    const { textAfter } = await renderNumber({ number: 100 });
    expect(await textAfter(50)).toBe('100');
  });
});

it.each([
  [12345.5, (12345.5).toLocaleString()],
  [Number.NaN, '0'],
  [undefined, '0'],
])('kv-format-number shows %d as %s', async (number, text) => {
  const { root } = await render(<kv-format-number number={number} />);
  expect(root.textContent).toBe(text);
});
