/*
 * Takes a content client through a start, an update and a change of language, against a fake
 * content server and with a bare event target as the window. Each load ends in a
 * `kvApiDataRefresh` event, which the test awaits before it looks at what that load changed.
 */
import 'fake-indexeddb/auto';
import { afterAll, expect, it, onTestFinished, vi } from 'vitest';
import { startFakeContentServer } from '../../packages/kv-api/testing/fake-content-server';
import { serviceAddresses } from '../deployment/deployment';
import { formatDate } from '../translations/dates';
import { translate } from '../translations/translate';
import { redrawPage } from '../ui/redraw-page';
import { kvApi } from './content-client';
import { initKvApi } from './kv-api';

vi.mock('./content-documents', () => ({ contentDocuments: () => undefined }));
vi.mock('../ui/redraw-page', () => ({ redrawPage: vi.fn() }));
vi.mock('./console-functions', () => {
  throw new Error('not built');
});

afterAll(() => vi.unstubAllGlobals());

const nextRefresh = () => new Promise((resolve) => window.addEventListener('kvApiDataRefresh', resolve));

it('starts with texts and dates in place, console functions or not, and tells the pages of every load', async () => {
  const server = await startFakeContentServer();
  onTestFinished(async () => void (await server.stop()));
  server.builds.uiTranslations = (language) => [{ id: 'PLAY', translation: `play ${language}` }];
  Object.assign(serviceAddresses, server.addresses);
  vi.stubGlobal('window', new EventTarget());
  vi.stubGlobal('document', { documentElement: {} });
  const shown = () => [translate('PLAY'), formatDate(new Date(2026, 2, 5), 'LLLL'), document.documentElement.lang];

  // Listens before the start, since the first event may come before `initKvApi` resolves.
  const firstRefresh = nextRefresh();
  await initKvApi({ user: { account: { locale: 'de' } } });
  expect(shown()).toEqual(['play de', 'März', 'de']);
  expect(window).toMatchObject({ kvApi });
  await firstRefresh;
  // A listener added after this call is early enough: `refreshTexts` awaits the date locale before
  // it dispatches the event.
  void kvApi.updateData();
  await nextRefresh();
  // The first load compares with an empty list and the second brings "play de" again, so neither
  // finds a changed text.
  expect(redrawPage).not.toHaveBeenCalled();

  void kvApi.changeLanguage('fr');
  await nextRefresh();
  expect(shown()).toEqual(['play fr', 'mars', 'fr']);
  expect(redrawPage).toHaveBeenCalledOnce();
});
