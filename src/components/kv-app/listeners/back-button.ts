import { App } from '@capacitor/app';
import type { Thunk } from '../../../actions/thunk';
import { confirmEndWorkout } from '../../../actions/workout-player';

/** From these pages Android's back button leads to the home page. */
const HOME_TAB_ROOTS = [
  '/my-kavora',
  '/goals',
  '/custom',
  '/reminders',
  '/exercise-library',
  '/account',
  '/help',
  '/settings',
];

/** Android's back button: closes what lies over the page, else leaves the page. One press does one thing. */
export const handleBackButton = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  const path = getState().ui.toRoute ?? '';
  const overlay = openOverlays().at(-1);
  // There is no way past the request to confirm an address.
  if (overlay?.querySelector('kv-confirm-required-page')) return;
  if (await overlay?.dismiss()) return;
  if (await document.querySelector('ion-menu')?.close()) return;

  const router = document.querySelector('ion-router');
  if (path === '/') await App.exitApp();
  else if (HOME_TAB_ROOTS.includes(path) || path.includes('end-workout')) await router?.push('/', 'root');
  else if (path.includes('/player/')) await dispatch(confirmEndWorkout());
  else await router?.back();
};

/** The browser's back button has changed the page: what lay over the old one goes, unless it waits for an answer. */
export function dismissLooseOverlays() {
  for (const overlay of openOverlays()) if (overlay.backdropDismiss) void overlay.dismiss();
}

/** Whatever was opened last lies last in the document. */
const openOverlays = () => [
  ...document.querySelectorAll<HTMLIonModalElement | HTMLIonAlertElement>(
    ':is(ion-modal, ion-alert, ion-popover, ion-action-sheet):not(.overlay-hidden)',
  ),
];
