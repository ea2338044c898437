import { Capacitor } from '@capacitor/core';
import { StatusBar, Style } from '@capacitor/status-bar';
import { uiPreferencesStore } from '../../stores/ui-preferences';

/** Pages that are dark in every colour scheme, by the beginnings of their paths. */
const DARK_BACKGROUND_PATHS = [
  '/welcome',
  '/challenges',
  '/collections',
  '/custom',
  '/help',
  '/favorites',
  '/plans',
  '/my-kavora',
  '/onboarding',
  '/view-challenge-banners',
  '/view-promos',
];

export const isLoginPath = (path: string): boolean => path.startsWith('/login');

/** Whether a page is dark whatever the device's colour scheme. */
export function hasDarkBackground(path: string): boolean {
  // It stays in sight while the next page comes. Then it may wait hidden for the way back, and says nothing any more.
  if (document.querySelector('kv-end-workout-page:not(.ion-page-hidden)')) return true;
  if (['/time-select', '/music-select', '/player'].some((part) => path.includes(part))) return false;
  if (path.includes('/end-workout') || path.includes('/goals/')) return true;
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
    const isDark = hasDarkBackground(path) || (!isLoginPath(path) && this.prefersDark);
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
