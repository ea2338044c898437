import { beforeEach, expect, it, vi } from 'vitest';
import { deployment } from '../deployment/deployment';
import { offerAppHandOff } from './app-hand-off';

const { browser, presentAlert, openUrl } = vi.hoisted(() => ({
  browser: { platforms: ['android'], isProduction: true, canOpen: true },
  presentAlert: vi.fn(),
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
  vi.resetAllMocks();
  Object.assign(browser, { platforms: ['android'], isProduction: true, canOpen: true });
});

it.each([
  ['hand-off', [`${deployment.productionAppUrl}/tvs?customToken=token`]],
  ['download', [deployment.productPages.playStore]],
  ['cancel', []],
])('opens what "%s" stands for', async (role, opened) => {
  presentAlert.mockResolvedValue({ role });
  await offerAppHandOff('/tvs', 'token');
  expect(openUrl.mock.calls.map(([{ url }]) => url)).toEqual(opened);
});

it.each([{ platforms: ['desktop'] }, { isProduction: false }, { canOpen: false }])(
  'offers nothing with %o',
  async (difference) => {
    Object.assign(browser, difference);
    await offerAppHandOff('/tvs', 'token');
    expect(presentAlert).not.toHaveBeenCalled();
  },
);
