import { Capacitor } from '@capacitor/core';
import { StatusBar, Style } from '@capacitor/status-bar';
import { uiPreferencesStore } from '../../stores/ui-preferences';

/** Pages that begin with a picture or are dark in every colour scheme, by the beginnings of their paths. */
const DARK_BACKGROUND_PATHS = [
  '/welcome',
  '/onboarding',
  '/recommendation',
  '/collections',
  '/discover',
  '/studio-workouts',
  '/assessments',
  '/custom',
  '/favorites',
  '/plans',
  '/goals/',
  '/my-kavora',
  '/challenges',
  '/choose-challenge',
  '/team',
  '/share',
  '/group-workout',
  '/subscribe',
  '/coupon',
  '/promo',
  '/redeem',
];

/** Pages below one of those that follow the colour scheme. A class plays on black. */
const FOLLOWS_SCHEME = /^\/my-kavora\/|^(?!\/studio-workouts).*\/(time-select|music-select|player|sign-in)/;

/** A page that waits for the way back is hidden, and says nothing of the one over it. */
const isInSight = (tag: string) => document.querySelector(`${tag}:not(.ion-page-hidden)`) !== null;

export const isLoginPath = (path: string): boolean => path.startsWith('/login');

/** The sign-in page also stands under the address of the page that somebody has to sign in for. */
const isSignInShown = (path: string) => isLoginPath(path) || isInSight('kv-login-page');

/** Whether a page is dark whatever the device's colour scheme. */
export function hasDarkBackground(path: string): boolean {
  // It stays in sight while the next page comes.
  if (isInSight('kv-end-workout-page')) return true;
  if (isSignInShown(path) || FOLLOWS_SCHEME.test(path)) return false;
  return DARK_BACKGROUND_PATHS.some((beginning) => path.startsWith(beginning));
}

/** Keeps the phone's status bar readable over the page below it. */
export class StatusBarStyler {
  private static readonly instance = new StatusBarStyler();

  /** As the dark-mode listener last reported it. */
  private prefersDark = false;

  static getInstance(): StatusBarStyler {
    return StatusBarStyler.instance;
  }

  setPrefersDark(prefersDark: boolean) {
    this.prefersDark = prefersDark;
  }

  async updateStatusBar(path: string): Promise<void> {
    // The sign-in page is light in every colour scheme.
    const isDark = hasDarkBackground(path) || (this.prefersDark && !isSignInShown(path));
    try {
      // The styles are named after the background.
      await StatusBar.setStyle({ style: isDark ? Style.Dark : Style.Light });
    } catch (error) {
      console.error('Failed to set status bar icon color:', error);
    }
  }
}

/** Follows the device's colour scheme. */
export class DarkModeListener {
  private static readonly instance = new DarkModeListener();

  private readonly query = window.matchMedia('(prefers-color-scheme: dark)');
  private readonly onChange = ({ matches }: MediaQueryListEvent) => this.handleDarkModeChange(matches);

  private constructor() {
    this.handleDarkModeChange(this.query.matches);
  }

  static getInstance(): DarkModeListener {
    return DarkModeListener.instance;
  }

  get isDarkMode(): boolean {
    return uiPreferencesStore.prefersDark;
  }

  initialize() {
    this.query.addEventListener('change', this.onChange);
  }

  cleanup() {
    this.query.removeEventListener('change', this.onChange);
  }

  handleDarkModeChange(prefersDark: boolean) {
    uiPreferencesStore.prefersDark = prefersDark;
    if (!Capacitor.isNativePlatform()) return;
    const styler = StatusBarStyler.getInstance();
    styler.setPrefersDark(prefersDark);
    const path = window.location.pathname;
    if (!hasDarkBackground(path)) styler.updateStatusBar(path);
  }
}
