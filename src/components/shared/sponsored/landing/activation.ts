import { refreshAccess } from '../../../../actions/sponsored-access';
import { signInErrorText } from '../../../../global/auth/sign-in-errors';
import { mayReplaceAccess, type NewAccess } from '../../../../global/purchases/replace-access';
import { goTo } from '../../../../global/routing/go-to';
import { isPageShown } from '../../../../global/routing/shown-page';
import { translate } from '../../../../global/translations/translate';
import { showAlert } from '../../../../global/ui/alert';
import { whileLoading } from '../../../../global/ui/loading';
import type { RootState } from '../../../../reducers/root-state';
import { accessOf } from '../../../../reducers/subscription-rules';
import { appStore } from '../../../../stores/app-store';

export const SUCCESS_PATH = '/subscribe/success';

/** Whether the member has access, from whenever. Where only new access leads on, ask `onAccessGained`. */
export const isSubscribed = (state: RootState): boolean => state.auth.isAuthenticated && accessOf(state) === 'has';

const leftPages = new WeakSet<Element>();

/** Puts another page in this one's place: once, however many reasons arrive, and only while the member looks at it. */
export function leadOn(page: Element, path: string) {
  if (leftPages.has(page) || !page.isConnected || !isPageShown(page)) return;
  leftPages.add(page);
  void goTo(path, 'root');
}

/** Says that a step failed, and why where the reason is one that a member can do something about. */
function showActivationFailure(error: unknown): Promise<void> {
  console.error('activation step failed', error);
  const header = translate('THERE_WAS_AN_ERROR');
  const reason = signInErrorText(error);
  return showAlert(header, reason === header ? undefined : reason);
}

/** Runs a step under the loading cover, and says when it fails. */
export const runStep = (step: () => Promise<unknown>): Promise<unknown> =>
  whileLoading(step).catch(showActivationFailure);

const applyingPages = new WeakSet<Element>();

/**
 * Has the backend grant the access, fetches it and leads on; a failure is told. Members who have something to lose by it
 * are asked first. A new account has nothing: name no `access` for it. A second tap is dropped: it would be told that the
 * access is already in use.
 */
export async function applyAccess(
  page: Element,
  access: NewAccess | undefined,
  grant: () => Promise<unknown>,
  nextPath = SUCCESS_PATH,
) {
  if (applyingPages.has(page)) return;
  applyingPages.add(page);
  try {
    if (access && !(await mayReplaceAccess(access))) return;
    await whileLoading(async () => {
      await grant();
      await appStore.getStore()?.dispatch(refreshAccess());
    });
    leadOn(page, nextPath);
  } catch (error) {
    console.error('access not applied', error);
    if (error instanceof AccessRefused) await showAlert(error.message);
    else await showAlert(translate('APP_NOT_WORKING'), translate('PLEASE_TRY_AGAIN_LATER'));
  } finally {
    applyingPages.delete(page);
  }
}

/** A refusal whose message is meant for the member. */
export class AccessRefused extends Error {}
