import { type ModalOptions, modalController } from '@ionic/core';
import { type Action, ActionType } from '../reducers/action-types';
import type { Thunk } from './thunk';

export const setGlobalModalShown = (globalModalShown: boolean): Action<ActionType.GLOBAL_MODAL_SHOWN> => ({
  type: ActionType.GLOBAL_MODAL_SHOWN,
  globalModalShown,
});

/** Opens a modal that must stand alone: while it is open, others wait. Resolves when it is closed. */
export const presentGlobalModal =
  (options: ModalOptions, onDismiss?: () => void): Thunk<Promise<void>> =>
  async (dispatch) => {
    dispatch(setGlobalModalShown(true));
    try {
      const modal = await modalController.create({ ...options, componentProps: { ...options.componentProps } });
      // Listening comes first: a modal may close itself while it comes up.
      await Promise.all([modal.onDidDismiss(), modal.present()]);
    } finally {
      dispatch(setGlobalModalShown(false));
    }
    onDismiss?.();
    console.debug('dismissed');
  };

/** Members whose access hangs on their address confirm it before anything else. */
export const checkEmailVerificationRequired = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  const { user, auth, ui } = getState();
  const isRequired = user.entitlements?.allowPremium?.requireEmailVerification === true;
  if (!isRequired || auth.user.emailVerified !== false || ui.globalModalShown) return;
  await dispatch(
    presentGlobalModal({
      component: 'ion-nav',
      componentProps: { root: 'kv-confirm-required-page' },
      backdropDismiss: false,
    }),
  );
};
