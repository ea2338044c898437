import { deployment } from '../deployment/deployment';
import { translate } from '../translations/translate';
import { presentAlert } from '../ui/alert';
import type { Organization } from './organization';

type Seats = Partial<Pick<Organization, 'adminSeatLimit' | 'editors'>>;

/** The seats that the editors leave once some more have joined them. */
export const seatsLeftAfter = ({ adminSeatLimit, editors }: Seats, added: number): number =>
  (adminSeatLimit ?? 0) - (editors?.length ?? 0) - added;

/** One seat always stays free: the owner's. */
export const hasSeatsForMembers = (org: Seats, count: number): boolean => seatsLeftAfter(org, count) > 0;

/** Admins from other organisations leave one more seat free than members do. */
export const hasSeatsForExternalAdmins = (org: Seats, count: number): boolean => seatsLeftAfter(org, count) > 1;

export async function showLimitAlert(): Promise<void> {
  const email = deployment.salesEmail;
  await presentAlert({
    header: translate('NOT_ENOUGH_SEATS'),
    message: translate('EMAIL_FOR_MORE_SEATS', { email }),
    buttons: [
      { text: translate('CANCEL'), role: 'cancel' },
      { text: translate('EMAIL_US'), handler: () => void window.open(`mailto:${email}`, '_blank') },
    ],
  });
}
