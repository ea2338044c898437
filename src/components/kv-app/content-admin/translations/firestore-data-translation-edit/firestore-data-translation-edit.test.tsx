/*
 * Checks that a refused translation stays in its field and that the editor closes once a later try
 * succeeds. The cloud, toasts, routing and the loading overlay are mocked, and
 * `saveTranslationDoc` first rejects and then resolves. Both halves share one test because the
 * second stores the text that the first has left behind.
 */
import { expect, h, it, render } from '@stencil/vitest';
import { vi } from 'vitest';
import { saveTranslationDoc } from '../../../../../global/content-administration/content-docs';
import { listenTranslationDocs } from '../../../../../global/content-administration/content-translations';
import { goTo } from '../../../../../global/routing/go-to';
import { showErrorToast } from '../../../../../global/toast/toast';
import './firestore-data-translation-edit';

vi.mock('../../../../../global/content-administration/content-docs', () => ({ saveTranslationDoc: vi.fn() }));
vi.mock('../../../../../global/content-administration/content-translations', () => ({
  findTranslatedDocument: vi.fn(),
  listenTranslationDocs: vi.fn(),
}));
vi.mock('../../../../../global/toast/toast', () => ({ showErrorToast: vi.fn(), showToast: vi.fn() }));
vi.mock('../../../../../global/routing/go-to', () => ({ goTo: vi.fn() }));
vi.mock('../../../../../global/ui/loading', () => ({
  dismissLoading: vi.fn(),
  // Runs the work and hands back its result. A bare mock would give undefined, on which the
  // component's `includes(false)` would throw.
  whileLoading: async (work: () => unknown) => work(),
}));
vi.mock('../confirm-ai-translation', () => ({ confirmAiTranslation: vi.fn() }));

it('keeps a translation that was refused in its field, and closes once it is stored', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const answer = (fr: string) => ({ en: { name: 'Soup' }, fr: { name: fr } });
  // Answers within the call itself, so the texts are there as soon as the component listens.
  vi.mocked(listenTranslationDocs).mockImplementation((_, answered) => void answered(answer('Potage')));
  const { root, waitForChanges } = await render(<firestore-data-translation-edit dataType="workouts" docId="soup" />, {
    waitForReady: false,
  });
  const french = () => root.querySelector<HTMLIonInputElement>('ion-input[label="French"]');
  await expect.poll(() => french()?.value).toBe('Potage');
  const done = [...root.querySelectorAll('ion-button')].find(({ textContent }) => textContent === 'DONE');

  vi.mocked(saveTranslationDoc).mockRejectedValue(new Error('refused'));
  french()!.value = 'Soupe';
  french()!.dispatchEvent(new CustomEvent('ionChange'));
  done?.click();
  // Two calls: leaving the field stores the text, and "Done" tries it again.
  await expect.poll(() => vi.mocked(saveTranslationDoc).mock.calls).toHaveLength(2);
  await waitForChanges();
  expect(french()?.value).toBe('Soupe');
  // Leaving now would lose the text that the cloud has refused.
  expect(goTo).not.toHaveBeenCalled();
  expect(showErrorToast).toHaveBeenLastCalledWith('Not saved: French, name');

  // Nothing is typed again from here on, so the "Soupe" of the last check must come from what the
  // component has kept.
  vi.mocked(saveTranslationDoc).mockResolvedValue({});
  done?.click();
  // The element isn't inside a modal here, so "Done" goes to the list of workouts.
  await expect.poll(() => vi.mocked(goTo).mock.calls).toEqual([['/workout-admin', 'back']]);
  expect(saveTranslationDoc).toHaveBeenLastCalledWith('soup', 'fr', { name: 'Soupe' }, 'workouts');
});
