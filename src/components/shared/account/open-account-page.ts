import { goTo, pushPage } from '../../../global/routing/go-to';

const ADDRESSES = {
  'kv-edit-profile-page': '/account/profile',
  'kv-edit-email-page': '/account/profile/email',
  'kv-change-password-page': '/account/profile/update',
};

/** Opens one of the account's forms: on the stack of the modal that `from` stands in, or else under its address. */
export const openAccountPage = (from: Element, tag: keyof typeof ADDRESSES): Promise<void> =>
  from.closest('ion-nav') ? pushPage(from, tag) : goTo(ADDRESSES[tag]);
