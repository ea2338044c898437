import { isInIframe } from '../global/cloud/is-in-iframe';

export interface UiState {
  fromRoute: string | null;
  toRoute: string | null;
  /** A modal that must stand alone is open. */
  globalModalShown: boolean;
  online: boolean;
  /** The page runs inside another page. */
  isInIframe: boolean;
}

export const initialUiState = (): UiState => ({
  fromRoute: null,
  toRoute: null,
  globalModalShown: false,
  online: true,
  isInIframe: isInIframe(),
});
