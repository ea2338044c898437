import { afterEach, describe, expect, it, vi } from 'vitest';
import type { ContentEnvironment } from '../../packages/kv-api';

afterEach(() => {
  vi.unstubAllGlobals();
  vi.resetModules();
  vi.doUnmock('@capacitor/core');
  vi.doUnmock('@capacitor/device');
});

/** The modules read the page's address and the platform when they load. */
async function openAt(address: string, platform = 'web') {
  vi.resetModules();
  vi.stubGlobal('location', new URL(address));
  vi.doMock('@capacitor/core', async (original) => {
    const core = await original<typeof import('@capacitor/core')>();
    return { ...core, Capacitor: { ...core.Capacitor, getPlatform: () => platform } };
  });
  return { ...(await import('./environment')), ...(await import('./single-sign-on')) };
}

describe('where the application runs', () => {
  it.each<[address: string, account: ContentEnvironment, served: ContentEnvironment, platform?: string]>([
    ['https://app.kavora.example/', 'prod', 'prod'],
    ['https://app.kavora.example/?from=https://beta.kavora.example', 'prod', 'prod'],
    ['https://beta.kavora.example.other.example/', 'prod', 'prod'],
    ['https://beta.kavora.example/home', 'prod', 'beta'],
    ['https://beta.kavora.example/home', 'alpha', 'alpha'],
    ['http://localhost:5555/', 'prod', 'alpha'],
    ['http://localhost:3333/', 'beta', 'beta'],
    ['http://localhost:5555/', 'prod', 'prod', 'ios'],
  ])('%s serves an account of %s the content of %s', async (address, account, served, platform) => {
    const { contentEnvironmentFor } = await openAt(address, platform);
    expect(contentEnvironmentFor(account)).toBe(served);
  });

  it.each([
    ['https://beta.kavora.example/', 'web', 'https://identity.virgin-pulse.example', 'https://beta.kavora.example'],
    ['http://localhost:3333/login', 'web', 'https://stage.virgin-pulse.example', 'http://localhost:3333'],
    ['http://localhost/', 'android', 'https://identity.virgin-pulse.example', 'https://app.kavora.example'],
  ])('%s on %s signs in at %s and comes back to %s', async (address, platform, partner, root) => {
    const { getSsoAuthorizeUrl } = await openAt(address, platform);
    expect(getSsoAuthorizeUrl('virgin-pulse')).toBe(
      `${partner}/auth/realms/virginpulse/protocol/openid-connect/auth?response_type=code&redirect_uri=${root}/auth/vp&client_id=kavora&scope=events%20openid`,
    );
    expect(getSsoAuthorizeUrl('solera')).toBe('/');
  });
});

describe("the member's language", () => {
  it.each([
    { device: 'de-AT', expected: 'de' },
    { device: 'es-MX', expected: 'esla' },
    { device: 'es-ES', expected: 'es' },
    { device: 'nl-NL', expected: 'en' },
    { device: 'de-DE', account: 'esla', expected: 'esla' },
    { device: 'de-DE', account: 'pt-br', expected: 'en' },
    { device: undefined, expected: 'en' },
  ])('is $expected for an account with $account on a device with $device', async ({ device, account, expected }) => {
    vi.spyOn(console, 'debug').mockImplementation(() => {});
    vi.doMock('@capacitor/device', () => ({
      Device: {
        getLanguageTag: async () => {
          if (!device) throw new Error('not available');
          return { value: device };
        },
      },
    }));
    const { resolveUserLanguage } = await openAt('https://app.kavora.example/');
    expect(await resolveUserLanguage({ user: { account: { locale: account } } })).toBe(expected);
  });
});
