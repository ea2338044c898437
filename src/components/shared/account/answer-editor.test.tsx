/*
 * Runs one scenario over three profile editors: mount inside a nav, tap the third button, let the
 * store change, then save. It checks both what is handed to `saveProfileEdits` and which page the
 * nav is sent to.
 */
import { expect, h, it, render } from '@stencil/vitest';
import { vi } from 'vitest';
import { saveProfileEdits } from '../../../global/profile/profile-edits';
import { DEFAULT_USER_DOC } from '../../../global/user-doc/user-doc';
import { ActionType } from '../../../reducers/action-types';
import { startTestStore } from '../../../stores/testing/test-store';
import '../../pages/kv-edit-injuries-page/kv-edit-injuries-page';
import '../../pages/kv-edit-interest-page/kv-edit-interest-page';
import '../../pages/kv-edit-pain-page/kv-edit-pain-page';
import './kv-answers/kv-answers';

vi.mock('../../../global/analytics/analytics', () => ({ trackEvent: vi.fn() }));
// Mocked without a factory, so `saveProfileEdits` becomes a spy that writes nothing.
vi.mock('../../../global/profile/profile-edits');

/**
 * Hip has a level and knee has none, so the pain case can show that setting knee to 2 leaves hip
 * at 4.
 */
const profile = { ...DEFAULT_USER_DOC.profile, injuryArea: ['knee', 'hip'], painScale: { hip: 4 } };

it.each([
  ['kv-edit-interest-page', { workoutInterest: ['cardio'] }],
  ['kv-edit-injuries-page', { injuryArea: ['lowerBack', 'knee', 'hip'] }],
  ['kv-edit-pain-page', { painScale: { knee: 2, hip: 4 } }],
])('%s saves its third button in spite of a change in the store, and leads to the profile', async (Editor, saved) => {
  const store = startTestStore({ user: { userLoaded: true, profile } });
  const { root } = await render(
    <ion-nav>
      <Editor />
    </ion-nav>,
    { waitForReady: false },
  );
  // The editor looks for the closest `ion-nav` and calls its `setRoot`, so the stub has to sit on
  // the root element.
  const setRoot = vi.fn().mockResolvedValue(true);
  Object.assign(root, { setRoot });
  // The buttons are drawn only once `kv-answers` has the profile, hence the wait.
  const third = await vi.waitUntil(() => root.querySelectorAll('button')[2], 10_000);
  third.click();
  // A new object with equal contents: the tapped answer has to outlive it.
  store.dispatch({ type: ActionType.SET_USER_DOC, userDoc: { profile: { ...profile } } });
  await expect.poll(() => third.ariaPressed).toBe('true');

  root.querySelector<HTMLElement>('[slot="end"] ion-button')?.click();
  expect(saveProfileEdits).toHaveBeenLastCalledWith(profile, saved);
  expect(setRoot.mock.lastCall?.[0]).toBe('kv-edit-profile-page');
});
