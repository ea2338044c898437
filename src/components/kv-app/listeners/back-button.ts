import { App } from '@capacitor/app';
import type { Thunk } from '../../../actions/thunk';
import { goTo } from '../../../global/routing/go-to';
import { isPushedPageShown, returnToEntryBefore } from '../../../global/routing/router';
import { findBackObstacle } from './leave-dialog';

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

/** Android's back button: deals with what lies over the page, else leaves the page. One press does one thing. */
export const handleBackButton = (): Thunk<Promise<void>> => async (_dispatch, getState) => {
  const path = getState().ui.toRoute ?? '';
  const pressOnObstacle = findBackObstacle();
  if (pressOnObstacle) await pressOnObstacle();
  // A pushed page stands under the address of the one that pushed it.
  else if (isPushedPageShown()) returnToEntryBefore();
  else if (path === '/') await App.exitApp();
  else if (HOME_TAB_ROOTS.includes(path) || path.includes('end-workout')) await goTo('/', 'root');
  else if (!returnToEntryBefore()) await goTo('/', 'back');
};
