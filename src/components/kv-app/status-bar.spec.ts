import { expect, it, vi } from 'vitest';
import { DarkModeListener, StatusBarStyler } from './status-bar';

/**
 * Hoisted above the imports because loading the module already calls window.matchMedia for the
 * listener's single instance. With querySelector answering null, only the path decides.
 */
const phone = vi.hoisted(() => {
  const scheme = new EventTarget();
  const location = { pathname: '/' };
  vi.stubGlobal('window', { location, matchMedia: () => scheme });
  vi.stubGlobal('document', { querySelector: () => null });
  return { scheme, location, style: '' };
});
vi.mock('@capacitor/core', () => ({ Capacitor: { isNativePlatform: () => true } }));
// Merges { style } into the phone, so phone.style holds the last style set.
vi.mock('@capacitor/status-bar', () => ({
  Style: { Dark: 'dark', Light: 'light' },
  StatusBar: { setStyle: (style: object) => Object.assign(phone, style) },
}));

// The first word is for the light scheme, the second for the dark one. '/goals' follows the
// scheme, while '/goals/leaner' matches the beginning '/goals/' and stays dark.
it.each([
  ['/welcome', 'dark dark'],
  ['/login', 'light light'],
  ['/help', 'light dark'],
  ['/share/7/sign-in', 'light dark'],
  ['/my-kavora', 'dark dark'],
  ['/my-kavora/stats', 'light dark'],
  ['/subscribe/success', 'dark dark'],
  ['/goals', 'light dark'],
  ['/goals/leaner', 'dark dark'],
  ['/collections/yoga/sun/player/20', 'light dark'],
  ['/collections/yoga/sun/studio-player', 'dark dark'],
  ['/studio-workouts/yoga/sun/player', 'dark dark'],
])('the status bar over %s, in the light and in the dark scheme: %s', (path, expected) => {
  const styler = StatusBarStyler.getInstance();
  const styles = [false, true].map((prefersDark) => {
    styler.setPrefersDark(prefersDark);
    // Needs no await: setStyle is called before the method first gives up control.
    styler.updateStatusBar(path);
    return phone.style;
  });
  expect(styles.join(' ')).toBe(expected);
});

it('pages and status bar follow the colour scheme until the listener is stopped', () => {
  const listener = DarkModeListener.getInstance();
  const switchTo = (matches: boolean) => {
    phone.scheme.dispatchEvent(Object.assign(new Event('change'), { matches }));
    return [listener.isDarkMode, phone.style];
  };
  // A path that isn't dark by itself; over a dark one the listener leaves the status bar alone.
  phone.location.pathname = '/settings';
  listener.initialize();
  expect(switchTo(false)).toEqual([false, 'light']);
  expect(switchTo(true)).toEqual([true, 'dark']);
  listener.cleanup();
  // The event finds no handler any more, so both values stay as the last switch left them.
  expect(switchTo(false)).toEqual([true, 'dark']);
});
