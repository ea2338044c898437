/*
 * Taps twice in quick succession, with a mouse and with a finger, on a button that may vanish
 * after the first tap. The second tap must not reach a button that has moved into its place, yet
 * must still work a control that stayed. The listeners sit on the window and are added once for
 * all tests, while each test builds its own buttons.
 */
import { afterEach, beforeAll, expect, it, vi } from 'vitest';
import { cdp, page, userEvent } from 'vitest/browser';
import { ignoreStraySecondTaps } from './double-tap';

beforeAll(ignoreStraySecondTaps);

afterEach(() => document.body.replaceChildren());

/** Two buttons, of which the second moves up when the first has gone. */
function addButtons(first: () => void) {
  const behind = vi.fn();
  for (const [name, act] of Object.entries({ first, behind })) {
    const button = Object.assign(document.createElement('button'), { textContent: name, onclick: act });
    button.style.cssText = 'display: block; width: 200px; height: 60px';
    document.body.append(button);
  }
  return { behind, button: document.body.firstElementChild as HTMLElement };
}

/** As far apart as a hasty finger's taps. */
async function tapTwice(target: HTMLElement) {
  // The touch is sent in coordinates of the outermost page, while the button is measured inside
  // the test's frame, which may be scaled. With a frame at x 100 shown at half size and a button
  // at x 8, the finger lands at 100 + (8 + 30) * 0.5 = 119.
  const frame = window.frameElement?.getBoundingClientRect();
  const scale = frame ? frame.width / window.innerWidth : 1;
  const box = target.getBoundingClientRect();
  const x = (frame?.x ?? 0) + (box.x + 30) * scale;
  const y = (frame?.y ?? 0) + (box.y + 30) * scale;
  const session = cdp() as unknown as { send(method: string, options: object): Promise<void> };
  // Seconds. On a busy machine the second tap may be sent late, which would make it a tap of its own.
  const start = Date.now() / 1000;
  // The taps are 0.1 seconds apart and on the same spot, well within the 400 ms and 24 pixels that
  // make them one double tap.
  for (const timestamp of [start, start + 0.1]) {
    await session.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x, y }], timestamp });
    await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [], timestamp });
  }
}

it.each([
  ['mouse', (button: HTMLElement) => userEvent.dblClick(button)],
  ['finger', tapTwice],
])('the second half of a double tap with a %s leaves alone what the first has brought up', async (_hand, tap) => {
  const gone = vi.fn();
  const { behind, button } = addButtons(() => {
    gone();
    button.remove();
  });
  await tap(button);
  await expect.poll(() => gone).toHaveBeenCalledOnce();
  expect(behind).not.toHaveBeenCalled();

  // A single click afterwards counts as a first tap, so the button that was spared before works
  // now.
  await page.getByText('behind').click();
  expect(behind).toHaveBeenCalledOnce();
});

it.each([
  ['mouse', (button: HTMLElement) => userEvent.dblClick(button)],
  ['finger', tapTwice],
])('tapping one control quickly with a %s works it each time', async (_hand, tap) => {
  const more = vi.fn();
  const { button } = addButtons(() => {
    more();
    // What a control shows may be made anew by each tap.
    button.replaceChildren(Object.assign(document.createElement('b'), { textContent: 'more' }));
  });
  await tap(button);
  await expect.poll(() => more).toHaveBeenCalledTimes(2);
});

it('a key works what has just come up', async () => {
  const { behind, button } = addButtons(() => {
    // The double click's second press falls on the button that moved up and is marked as stray.
    // The mark remains until the next pointer press, but the click that Enter causes has a
    // `detail` of 0 and gets through.
    button.remove();
    (document.body.firstElementChild as HTMLElement).focus();
  });
  await userEvent.dblClick(button);
  await userEvent.keyboard('{Enter}');
  expect(behind).toHaveBeenCalledOnce();
});
