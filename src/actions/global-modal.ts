import { anyTag } from '../global/ui/component-call';
import { type ModalLook, presentModal } from '../global/ui/modals';
import { type Action, ActionType } from '../reducers/action-types';
import type { Thunk } from './thunk';

type GlobalModalOptions = ModalLook & { component: string; componentProps?: object };

const EMAIL_GATE: GlobalModalOptions = {
  component: 'ion-nav',
  componentProps: { root: 'kv-confirm-required-page' },
  backdropDismiss: false,
};

// Counted, since not every prompt waits for the others: the news may come over the gate.
let openPrompts = 0;
let openModals = 0;

export const setGlobalModalShown = (globalModalShown: boolean): Action<ActionType.GLOBAL_MODAL_SHOWN> => ({
  type: ActionType.GLOBAL_MODAL_SHOWN,
  globalModalShown,
});

/** Keeps `globalModalShown` true until this prompt, a modal or a toast, and all others have closed. */
export const holdBackPrompts =
  (prompt: () => Promise<unknown>): Thunk<Promise<void>> =>
  async (dispatch) => {
    openPrompts += 1;
    dispatch(setGlobalModalShown(true));
    try {
      await prompt();
    } finally {
      openPrompts -= 1;
      dispatch(setGlobalModalShown(openPrompts > 0));
    }
  };

/** Opens a modal of the whole application: it outlives the page, and other prompts wait. Resolves when it is closed. */
export const presentGlobalModal =
  (options: GlobalModalOptions, onDismiss?: () => void): Thunk<Promise<void>> =>
  async (dispatch) => {
    const { component, componentProps, ...look } = options;
    const present = () =>
      presentModal(anyTag(component), { ...componentProps }, { onDismiss, ...look, outlivesPage: true });
    openModals += 1;
    try {
      await dispatch(holdBackPrompts(present));
    } finally {
      openModals -= 1;
      // The gate may have become due meanwhile.
      if (options !== EMAIL_GATE) void dispatch(checkEmailVerificationRequired());
    }
  };

/**
 * Members whose access hangs on their address confirm it before anything else. The gate waits for other modals, but
 * not for a toast, which a member could leave standing.
 */
export const checkEmailVerificationRequired = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  const { user, auth } = getState();
  const isRequired = user.entitlements?.allowPremium?.requireEmailVerification === true;
  if (isRequired && auth.user.emailVerified === false && !openModals) await dispatch(presentGlobalModal(EMAIL_GATE));
};
