import { expect, it } from 'vitest';
import { userEvent } from 'vitest/browser';
import { uncoverFocus } from './uncover-focus';

uncoverFocus();

it.each([
  '<footer style="position: sticky; bottom: 0; height: 90px; background: white"></footer></div>',
  '</div><ion-footer style="position: absolute; top: 210px; left: 0; width: 100%; height: 90px"></ion-footer>',
])('a control that the keyboard reaches below a bar is brought out from under it: %s', async (bar) => {
  document.body.innerHTML = `<div style="height: 300px; overflow: auto">
    <button>First</button>
    <div style="height: 200px"></div>
    <button id="covered">Covered</button>
    <div style="height: 400px"></div>
    ${bar}`;
  await userEvent.keyboard('{Tab}{Tab}');
  const covered = document.getElementById('covered')!;
  expect(document.activeElement).toBe(covered);
  const seen = () => {
    const { left, bottom } = covered.getBoundingClientRect();
    return document.elementFromPoint(left + 5, bottom - 5);
  };
  await expect.poll(seen).toBe(covered);
});
