import { isRestartDue } from '../global/auth/sign-in-providers';
import { getCurrentUid } from '../global/cloud/current-uid';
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
  withAccessAt?: string;
}

let isAsking = false;

/**
 * Lets a visitor sign in on the way to something else, and resolves to whether they did. With an address they go on
 * there, and whoever turns out to have access already at `withAccessAt`.
 */
export async function signInFirst(reason: string, goOnAt?: string, withAccessAt?: string): Promise<boolean> {
  if (getCurrentUid()) return true;
  const detour: Detour | undefined = goOnAt ? { goOnAt, withAccessAt } : undefined;
  if (detour) sessionStorage.setItem(DETOUR_KEY, JSON.stringify(detour));
  isAsking = true;
  await presentModal('kv-login-modal', { pageTitle: reason });
  isAsking = false;
  if (getCurrentUid()) return true;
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
  const { goOnAt, withAccessAt }: Detour = JSON.parse(stored);
  if (currentAddress() !== goOnAt) await goTo(goOnAt, 'root');
  if (!withAccessAt) return;
  whenMemberKnown(() => {
    const hasAccess = accessOf(appStore.getStore()!.getState()) === 'has';
    if (hasAccess && currentAddress() === goOnAt) void goTo(withAccessAt, 'root');
  });
}
