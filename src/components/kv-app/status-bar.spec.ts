import { expect, it, vi } from 'vitest';
import { uiPreferencesStore } from '../../stores/ui-preferences';
import { DarkModeListener } from './status-bar';

const scheme = vi.hoisted(() => {
  const query = Object.assign(new EventTarget(), { matches: false });
  vi.stubGlobal('window', { matchMedia: () => query });
  return query;
});
vi.mock('@capacitor/status-bar', () => ({}));

it('pages follow the colour scheme until the listener is stopped', () => {
  const listener = DarkModeListener.getInstance();
  const switchTo = (matches: boolean) => {
    scheme.matches = matches;
    scheme.dispatchEvent(new Event('change'));
    return uiPreferencesStore.prefersDark;
  };
  listener.initialize();
  expect([switchTo(true), switchTo(false)]).toEqual([true, false]);
  listener.cleanup();
  expect(switchTo(true)).toBe(false);
});
