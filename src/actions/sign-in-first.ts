import { isRestartDue } from '../global/auth/sign-in-providers';
import { getCurrentUid } from '../global/cloud/current-uid';
import type { CustomWorkoutDraft } from '../global/custom-workouts/custom-workout';
import { openCustomWorkoutEditor } from '../global/custom-workouts/open-editor';
import { goTo } from '../global/routing/go-to';
import { currentAddress } from '../global/routing/history-entries';
import { presentModal } from '../global/ui/modals';
import { accessOf } from '../reducers/subscription-rules';
import { appStore } from '../stores/app-store';
import { whenMemberKnown } from '../stores/member';

/** In the tab's storage, since some sign-ins end with a reload. It stays there until the member has gone on. */
const DETOUR_KEY = 'sign-in-detour';

interface Detour {
  goOnAt: string;
  /** Where whoever turns out to have access already goes on instead. */
  withAccessAt?: string;
  /** What the visitor wants to save. A reload closes its editor, which then opens again. */
  workout?: CustomWorkoutDraft;
}

let isAsking = false;

/**
 * Lets a visitor sign in on the way to something else, who then goes on at the address. Resolves to whether the caller
 * may go on too: not without a sign-in, nor when the page is about to be loaded anew, which would cut that off.
 */
export async function signInFirst(reason: string, goOnAt: string, more?: Omit<Detour, 'goOnAt'>): Promise<boolean> {
  if (getCurrentUid()) return !isRestartDue();
  const detour: Detour = { goOnAt, ...more };
  sessionStorage.setItem(DETOUR_KEY, JSON.stringify(detour));
  isAsking = true;
  await presentModal('kv-login-modal', { pageTitle: reason });
  isAsking = false;
  if (getCurrentUid()) return !isRestartDue();
  forgetDetour();
  return false;
}

/** For a visitor who turns out not to have signed in: another sign-in, later on, leads nowhere else. */
export function forgetDetour() {
  if (!isAsking) sessionStorage.removeItem(DETOUR_KEY);
}

/** Takes whoever has just signed in to where they wanted to go on. */
export async function goOnAfterSignIn(): Promise<void> {
  const stored = sessionStorage.getItem(DETOUR_KEY);
  if (!stored || isRestartDue()) return;
  sessionStorage.removeItem(DETOUR_KEY);
  const { goOnAt, withAccessAt, workout }: Detour = JSON.parse(stored);
  const isReloaded = !isAsking;
  if (currentAddress() !== goOnAt) await goTo(goOnAt, 'root');
  if (workout && isReloaded) void openCustomWorkoutEditor(undefined, workout);
  if (!withAccessAt) return;
  whenMemberKnown(() => {
    const hasAccess = accessOf(appStore.getStore()!.getState()) === 'has';
    if (hasAccess && currentAddress() === goOnAt) void goTo(withAccessAt, 'root');
  });
}
