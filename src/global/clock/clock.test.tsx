/*
 * Checks that a component reading the day while it renders is drawn again when the day changes. A
 * visibility event makes the clock module work out the start of the day anew, without waiting for
 * midnight.
 */
import { Component, h } from '@stencil/core';
import { afterEach, expect, it, render } from '@stencil/vitest';
import { setClock, today } from './clock';

// biome-ignore lint/suspicious/noExportsInTest: the component compiler wants an exported class.
@Component({ tag: 'test-today' })
export class TestToday {
  render() {
    return <p>{today().toDateString()}</p>;
  }
}

const lookAtPageOn = (day: number) => {
  setClock(() => +new Date(2025, 0, day, 9));
  document.dispatchEvent(new Event('visibilitychange'));
};

// The module keeps one clock for everybody, so a set one would last into later tests.
afterEach(() => setClock());

it('has whoever asks for the day in "render" drawn again on the next, and on the one after', async () => {
  setClock(() => +new Date(2025, 0, 14, 23));
  const { root } = await render(<test-today />);
  expect(root.textContent).toBe('Tue Jan 14 2025');

  lookAtPageOn(15);
  await expect.poll(() => root.textContent).toBe('Wed Jan 15 2025');
  lookAtPageOn(16);
  await expect.poll(() => root.textContent).toBe('Thu Jan 16 2025');
});
