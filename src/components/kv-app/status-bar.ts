import { StatusBar, Style } from '@capacitor/status-bar';
import { uiPreferencesStore } from '../../stores/ui-preferences';

/** After a touch or a move to another page things scroll, open and arrive: for so long is looked so often. */
const LIVELY_MS = 3000;
const LIVELY_LOOK_MS = 250;
const SIGNS_OF_LIFE = ['touchstart', 'touchmove', 'touchend', 'keydown', 'ionNavWillChange', 'ionNavDidChange'];

/** Otherwise: four looks a second would take as long as all of the player's code does in a second. */
const LOOK_MS = 2000;

/** These only dim what lies below them; a dialog that covers the screen has its content there. */
const VEILS = 'ion-backdrop, ion-modal, ion-popover, ion-alert, ion-action-sheet, ion-loading, ion-menu';

/**
 * Whether text is light where the phone's status bar stands. The icons have to be like it: a picture or a video has no
 * colour that could be asked for, but whoever puts one there chooses the text that can be read on it.
 */
export function isTextLightBelowStatusBar(): boolean {
  const covers = document.elementsFromPoint(window.innerWidth / 6, 10);
  const ground = covers.find((element) => !element.matches(VEILS)) ?? document.body;
  const { color } = getComputedStyle(ground);
  const [red, green, blue] = color.match(/[\d.]+/g)!.map(Number);
  // Mixed colours come as "color(srgb 1 1 1)".
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue > (color.startsWith('color(') ? 0.5 : 127);
}

/**
 * Keeps the phone's status bar readable over whatever opens, scrolls or arrives below it, which no event tells of as a
 * whole. Ends with the function that it returns.
 */
export function followWithStatusBar(): () => void {
  let shown: Style | undefined;
  let livelyUntil = 0;
  let timer: ReturnType<typeof setTimeout>;
  const follow = () => {
    // The styles are named after the ground.
    const style = isTextLightBelowStatusBar() ? Style.Dark : Style.Light;
    if (style === shown) return;
    shown = style;
    StatusBar.setStyle({ style }).catch((error) => console.error('Failed to set status bar icon color:', error));
  };
  const look = () => {
    follow();
    timer = setTimeout(look, Date.now() < livelyUntil ? LIVELY_LOOK_MS : LOOK_MS);
  };
  const wake = () => {
    const isAwake = Date.now() < livelyUntil;
    livelyUntil = Date.now() + LIVELY_MS;
    if (isAwake) return;
    clearTimeout(timer);
    timer = setTimeout(look, LIVELY_LOOK_MS);
  };
  const listening = new AbortController();
  const options = { capture: true, passive: true, signal: listening.signal };
  for (const sign of SIGNS_OF_LIFE) window.addEventListener(sign, wake, options);
  look();
  return () => {
    clearTimeout(timer);
    listening.abort();
  };
}

/** Tells the pages of the device's colour scheme. */
export class DarkModeListener {
  private static readonly instance = new DarkModeListener();

  private readonly query = window.matchMedia('(prefers-color-scheme: dark)');
  private readonly onChange = () => this.update();

  private constructor() {
    this.update();
  }

  static getInstance(): DarkModeListener {
    return DarkModeListener.instance;
  }

  initialize() {
    this.query.addEventListener('change', this.onChange);
  }

  cleanup() {
    this.query.removeEventListener('change', this.onChange);
  }

  private update() {
    uiPreferencesStore.prefersDark = this.query.matches;
  }
}
