/*
 * Moves the focus to something partly hidden, by keyboard or by mouse, and measures how far its
 * surroundings have scrolled. One call of uncoverFocus serves all the tests, although each of them
 * replaces the content of the body.
 */
import { describe, expect, it } from 'vitest';
import { userEvent } from 'vitest/browser';
import { uncoverFocus } from './uncover-focus';

uncoverFocus();

/**
 * Each entry also closes the scrolling box that drawField leaves open: the sticky bar lies inside
 * it, the kit's bar outside and on top of it.
 */
const BARS = [
  ['sticky', '<footer style="position: sticky; bottom: 0; height: 90px; background: white"></footer></div>'],
  [
    "the kit's",
    '</div><ion-footer style="position: absolute; top: 210px; left: 0; width: 100%; height: 90px"></ion-footer>',
  ],
];

/** The field's upper half can be seen above the bar. */
function drawField(bar: string) {
  // In the box the field reaches from 190 to 230, and the sticky bar starts at 300 - 90 = 210. So
  // 20 pixels are covered, and scrolling has to exceed that.
  document.body.innerHTML = `<div style="height: 300px; overflow: auto">
    <button style="display: block; height: 40px">First</button>
    <div style="height: 150px"></div>
    <input id="covered" style="display: block; height: 40px; box-sizing: border-box">
    <div style="height: 600px"></div>
    ${bar}`;
  const field = document.getElementById('covered')!;
  const scrolled = () => field.parentElement!.scrollTop;
  return { field, scrolled };
}

const nextFrames = () => new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve)));

describe.each(BARS)('a text field that is partly below a bar (%s)', (_, bar) => {
  it('is brought out from under it for the keyboard, and no further', async () => {
    const { field, scrolled } = drawField(bar);
    await userEvent.keyboard('{Tab}{Tab}');
    expect(document.activeElement).toBe(field);
    await expect.poll(scrolled).toBeGreaterThan(20);
    expect(scrolled()).toBeLessThan(40);
  });

  it('stays where it is pressed', async () => {
    const { field, scrolled } = drawField(bar);
    // Eight pixels down is still in the visible half, so the click meets the field and not the
    // bar.
    await userEvent.click(field, { position: { x: 20, y: 8 } });
    expect(document.activeElement).toBe(field);
    // A scroll that wrongly follows the focus gets two frames to show itself; without them the
    // zero would prove little.
    await nextFrames();
    expect(scrolled()).toBe(0);
  });
});

it('a card that the keyboard reaches at the edge of a row is shown whole', async () => {
  // The cards keep their width, so the third starts at 290 in a row of 300 and shows only 10
  // pixels.
  const cards = ['One', 'Two', 'Three'].map((name) => `<button style="flex: none; width: 145px">${name}</button>`);
  document.body.innerHTML = `<div style="display: flex; width: 300px; overflow-x: auto">${cards.join('')}</div>`;
  const row = document.querySelector('div')!;
  await userEvent.keyboard('{Tab}{Tab}{Tab}');
  const hidden = () => document.activeElement!.getBoundingClientRect().right - row.getBoundingClientRect().right;
  expect(document.activeElement?.textContent).toBe('Three');
  await expect.poll(hidden).toBeLessThanOrEqual(0);
});
