/*
 * Checks which address each button of the hand-off alert opens, and when no alert is shown. The
 * mocks read one shared `browser` object at the time of the call, so a case sets its platform,
 * address and `canOpen` before the offer. Texts are their own translation keys, by which a case
 * finds its button.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { deployment } from '../deployment/deployment';
import type { presentAlert as PresentAlert } from '../ui/alert';
import { offerAppHandOff } from './app-hand-off';

/**
 * Vitest moves vi.mock calls above the imports, so what their factories use has to be hoisted too.
 */
const { browser, presentAlert, openUrl } = vi.hoisted(() => ({
  browser: { platforms: ['android'], isProduction: true, canOpen: true },
  presentAlert: vi.fn<typeof PresentAlert>(),
  openUrl: vi.fn(),
}));

vi.mock('@ionic/core', () => ({ getPlatforms: () => browser.platforms }));
vi.mock('@capacitor/app-launcher', () => ({
  AppLauncher: { canOpenUrl: async () => ({ value: browser.canOpen }), openUrl },
}));
vi.mock('../environment/environment', () => ({
  isProductionAppUrl: () => browser.isProduction,
  isBetaAppUrl: () => false,
}));
vi.mock('../translations/translate', () => ({ translate: (key: string) => key }));
vi.mock('../ui/alert', () => ({ presentAlert }));

beforeEach(() => {
  // Also drops the implementation that a case gave `presentAlert`.
  vi.resetAllMocks();
  Object.assign(browser, { platforms: ['android'], isProduction: true, canOpen: true });
});

it.each([
  ['LOG_INTO_KAVORA_APP', [`${deployment.productionAppUrl}/tvs?customToken=token`]],
  ['DOWNLOAD_KAVORA', [deployment.productPages.playStore]],
  ['CONTINUE_ON_WEB', []],
])('opens what "%s" stands for, while it is tapped', async (text, opened) => {
  presentAlert.mockImplementation(async ({ buttons }) => {
    const button = buttons?.find((button) => typeof button === 'object' && button.text === text);
    if (typeof button === 'object') button.handler?.(undefined);
    // The tap lasts until what waits for nothing has run.
    await new Promise((resolve) => setTimeout(resolve));
    expect(openUrl.mock.calls.map(([{ url }]) => url)).toEqual(opened);
    return {};
  });
  await offerAppHandOff('/tvs', 'token');
  expect(presentAlert).toHaveBeenCalledOnce();
});

// Each row breaks one of the conditions and leaves the others met.
it.each([{ platforms: ['desktop'] }, { isProduction: false }, { canOpen: false }])(
  'offers nothing with %o',
  async (difference) => {
    Object.assign(browser, difference);
    await offerAppHandOff('/tvs', 'token');
    expect(presentAlert).not.toHaveBeenCalled();
  },
);
