import { expect, it } from 'vitest';
import { hasDarkBackground } from './status-bar';

it('an end page darkens the status bar while it is in sight, not while it waits for the way back', () => {
  const endPage = document.createElement('kv-end-workout-page');
  document.body.append(endPage);
  expect(hasDarkBackground('/settings')).toBe(true);
  endPage.classList.add('ion-page-hidden');
  expect(hasDarkBackground('/settings')).toBe(false);
  endPage.remove();
});
