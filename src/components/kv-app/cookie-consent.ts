/*
 * Loads the cookie banner's script and styles on demand and then starts the banner. Native apps
 * and emulator pages return before anything is loaded. A failure is logged and goes no further, so
 * callers needn't catch it.
 */
import { Capacitor } from '@capacitor/core';
import { isEmulatorPage } from '../../global/deployment/deployment';
import { privacyPolicyUrl } from '../../global/deployment/product-pages';
import { translate } from '../../global/translations/translate';

declare global {
  interface Window {
    /** The library of the cookie banner. */
    cookieconsent?: { initialise(options: Record<string, unknown>): void };
  }
}

/** Tells visitors of the web application about our cookies, once. */
export async function loadCookieConsent(): Promise<void> {
  if (Capacitor.isNativePlatform()) {
    console.debug('on native, no gdpr');
    return;
  }
  if (isEmulatorPage()) {
    console.debug('the cookie banner would show here');
    return;
  }
  try {
    // Both are awaited, because the script has to set its global before the banner can start. Only
    // the styles have an export to use.
    const [{ default: styles }] = await Promise.all([
      import('cookieconsent/build/cookieconsent.min.css?format=text'),
      // @ts-expect-error A plain script that sets the global above.
      import('cookieconsent/build/cookieconsent.min.js'),
    ]);
    const style = document.createElement('style');
    // The import gives the stylesheet as text, so it takes effect only once it stands in a style
    // element.
    style.textContent = styles;
    document.head.append(style);
    initCookieConsent();
  } catch (error) {
    console.error('cookie banner not shown', error);
  }
}

function initCookieConsent() {
  // Without the global the call is skipped silently.
  window.cookieconsent?.initialise({
    palette: {
      popup: { background: '#2d3e4d', text: '#ffffff' },
      button: { background: '#6bbcee', text: '#131b28' },
    },
    theme: 'edgeless',
    position: 'bottom-left',
    content: {
      message: translate('COOKIE_NOTICE'),
      dismiss: translate('GOT_IT'),
      link: translate('LEARN_MORE'),
      href: privacyPolicyUrl,
    },
  });
}
