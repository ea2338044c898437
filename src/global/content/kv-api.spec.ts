import 'fake-indexeddb/auto';
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { startFakeContentServer } from '../../packages/kv-api/fake-content-server';

let server: Awaited<ReturnType<typeof startFakeContentServer>>;

beforeAll(async () => {
  for (const level of ['debug', 'warn', 'error'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  server = await startFakeContentServer();
  server.builds.uiTranslations = (language) => [{ id: 'PLAY', translation: `play ${language}` }];
  vi.stubGlobal('window', new EventTarget());
  vi.stubGlobal('document', { documentElement: {} });
  vi.doMock('../deployment/deployment', async (original) => ({
    ...(await original<typeof import('../deployment/deployment')>()),
    serviceAddresses: server.addresses,
  }));
  vi.doMock('./content-documents', () => ({ contentDocuments: () => undefined }));
  vi.doMock('./console-functions', () => {
    throw new Error('not built');
  });
});

afterAll(async () => {
  vi.unstubAllGlobals();
  await server.stop();
});

it('has the texts and the dates of the language when the start goes on, and tells the pages of every later load', async () => {
  const { initKvApi, kvApi: absent } = await import('./kv-api');
  const { translate } = await import('../translations/translate');
  const { formatDate } = await import('../translations/dates');
  expect(absent).toBeUndefined();
  const march = new Date(2026, 2, 5);
  const shown: (string | undefined)[] = [];
  window.addEventListener('kvApiDataRefresh', () => shown.push(translate('PLAY'), formatDate(march, 'LLLL')));

  await initKvApi({ user: { account: { locale: 'de' } } });
  expect([translate('PLAY'), formatDate(march, 'LLLL')]).toEqual(['play de', 'März']);

  const { kvApi } = await import('./kv-api');
  expect(window).toMatchObject({ kvApi });
  expect(document.documentElement.lang).toBe('de');
  await kvApi.changeLanguage('fr');
  await vi.waitFor(() => expect(shown).toEqual(['play de', 'März', 'play fr', 'mars']));
});
