/*
 * Checks that a recording run takes each translation's text when its turn comes, not when the
 * button is clicked. The mocks replace documents, recording and alerts, and the test keeps the
 * listener's callback, so it can change rows while a recording is still pending.
 */
import { expect, h, it, render } from '@stencil/vitest';
import { vi } from 'vitest';
import { listenAiAudioTranslations } from '../../../../../global/ai-audio/ai-audio-docs';
import { recordAiVoice } from '../../../../../global/ai-audio/ai-audio-files';
import type { AiAudioItem } from '../../../../../global/ai-audio/ai-audio-item';
import { showAlert } from '../../../../../global/ui/alert';
import './edit-audio-modal';

vi.mock('../../../../../global/ai-audio/ai-audio-docs', () => ({
  getAiAudio: async () => ({}),
  listenAiAudioTranslations: vi.fn(),
  saveAiAudio: vi.fn(),
}));
vi.mock('../../../../../global/ai-audio/ai-audio-files', () => ({
  recordAiVoice: vi.fn(),
  withGcsFileInfo: async (item: AiAudioItem) => item,
}));
vi.mock('../../../../../global/ui/alert', () => ({ confirmAction: async () => true, showAlert: vi.fn() }));

it('speaks each translation as it is when its turn comes, and names those that failed', async () => {
  const texts = (french: string): AiAudioItem[] => [
    { language: 'de', script: 'Hallo' },
    { language: 'fr', script: french },
  ];
  // Filled when the modal subscribes; calling it afterwards acts as a change to the translations.
  let report: (items: AiAudioItem[]) => void = () => {};
  vi.mocked(listenAiAudioTranslations).mockImplementation(async (_, onRows) => {
    report = onRows;
    report(texts('Salu'));
    return undefined;
  });
  const { root } = await render(<edit-audio-modal audioItem={{ id: 'a', language: 'en' }} />, { waitForReady: false });
  // The first item is not one of the translation rows, so it is left out.
  const shown = () => [...root.querySelectorAll('gcs-ai-audio-item')].slice(1).map(({ audioItem }) => audioItem);
  await expect.poll(shown).toEqual(texts('Salu'));

  // German comes first and changes "Salu" to "Salut" before it resolves, so a list copied at the
  // click would record "Salu". French returns undefined, which counts as failed.
  vi.mocked(recordAiVoice).mockImplementation(async ({ language }) => {
    if (language === 'fr') return undefined;
    report(texts('Salut'));
    await expect.poll(shown).toEqual(texts('Salut'));
    return { hasGcsFile: true };
  });
  [...root.querySelectorAll('ion-button')].at(-1)?.click();
  await expect.poll(() => vi.mocked(showAlert).mock.calls).toEqual([['Not recorded', 'French']]);
  expect(vi.mocked(recordAiVoice).mock.calls.map(([{ script }]) => script)).toEqual(['Hallo', 'Salut']);
  const [german, french] = texts('Salut');
  // The failed row keeps its new text and gains no file flag.
  expect(shown()).toEqual([{ ...german, hasGcsFile: true }, french]);
});
