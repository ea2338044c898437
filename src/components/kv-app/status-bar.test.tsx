/*
 * Checks against real elements that a page in sight outweighs the path in hasDarkBackground, and
 * that the path decides again once the page is hidden.
 */
import { expect, it } from 'vitest';
import { hasDarkBackground } from './status-bar';

// Each path alone gives the opposite of isDark, so the result must flip on hiding.
it.each([
  ['an end page, over which the next one comes', 'kv-end-workout-page', '/settings', true],
  ['a sign-in that has taken the place of a page', 'kv-login-page', '/challenges/steps', false],
])(
  'the status bar goes by %s while it is in sight, not while it waits for the way back',
  (_what, tag, path, isDark) => {
    const page = document.createElement(tag);
    document.body.append(page);
    expect(hasDarkBackground(path)).toBe(isDark);
    page.classList.add('ion-page-hidden');
    expect(hasDarkBackground(path)).toBe(!isDark);
    // Otherwise the element would stay in the document for the next case.
    page.remove();
  },
);
