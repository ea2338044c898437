import { presentModal } from '../ui/modals';

/** What the connect screen says when it closes. */
export interface ConnectServiceClosing {
  service: string;
  /** The member switched sending off at a service that does nothing else: the opener ends the connection. */
  disconnectOnClose: boolean;
}

/** Opens the screen of one integration; `displayManualSync` adds its switches for imports and steps. */
export const openConnectServiceModal = (
  service: string,
  displayManualSync = false,
  referringPage?: string,
): Promise<ConnectServiceClosing | undefined> =>
  presentModal(
    'kv-connect-service-modal',
    { service, displayManualSync, referringPage },
    { backdropDismiss: false, cssClass: 'fullscreen-modal' },
  );
