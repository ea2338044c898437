import { expect, it } from 'vitest';
import { userEvent } from 'vitest/browser';
import { uncoverFocus } from './uncover-focus';

it('a control that the keyboard reaches below a bar is brought out from under it', async () => {
  uncoverFocus();
  document.body.innerHTML = `<div style="height: 300px; overflow: auto">
    <button>First</button>
    <div style="height: 200px"></div>
    <button id="covered">Covered</button>
    <div style="height: 400px"></div>
    <footer style="position: sticky; bottom: 0; height: 90px; background: white"></footer>
  </div>`;
  await userEvent.keyboard('{Tab}{Tab}');
  const covered = document.getElementById('covered')!;
  expect(document.activeElement).toBe(covered);
  const { left, bottom } = covered.getBoundingClientRect();
  expect(document.elementFromPoint(left + 5, bottom - 5)).toBe(covered);
});
