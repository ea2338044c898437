import { onTestFinished, vi } from 'vitest';

/** Until the end of the test, scripts find that the member has asked for less movement. */
export function askForReducedMotion() {
  const matchMedia = window.matchMedia.bind(window);
  const spy = vi.spyOn(window, 'matchMedia');
  spy.mockImplementation((query) => matchMedia(query.includes('prefers-reduced-motion') ? 'all' : query));
  onTestFinished(() => spy.mockRestore());
}
