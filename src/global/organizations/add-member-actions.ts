/*
 * Opens the forms through which people join an organisation, and the action sheet that offers
 * them. The sheet lists only the ways that the organisation and the caller's rights allow, then
 * waits for the chosen form to close. The result tells the caller which list may have grown, or is
 * undefined when nothing was sent.
 */
import { translate } from '../translations/translate';
import { presentActionSheet } from '../ui/action-sheet';
import { anyTag, type ComponentCall } from '../ui/component-call';
import { presentModal } from '../ui/modals';
import { hasSeatsForMembers, showLimitAlert } from './admin-seats';
import type { Invite } from './invite';
import type { LoadedOrganization } from './organization';

/** Resolves to whether the form closed after sending. */
const openForm = async (...[tag, props, cssClass = 'kv-large-modal']: [...ComponentCall, cssClass?: string]) =>
  Boolean(await presentModal<unknown>(anyTag(tag), props, { cssClass }));

export const openAddOrgAdminsModal = (org: LoadedOrganization, kavoraAdmin: boolean) =>
  openForm('add-org-admins-page', { org, kavoraAdmin });

export const openInviteModal = (orgId: string, inviteDoc: Partial<Invite> | undefined, kavoraAdmin: boolean) =>
  openForm('add-invite-page', { inviteDoc, orgId, kavoraAdmin });

export const openBulkInviteModal = (orgId: string, kavoraAdmin: boolean) =>
  openForm('add-invites-page', { orgId, kavoraAdmin });

export const openEligibilityFileModal = (bucket: string) =>
  openForm('add-eligibility-file-modal', { bucket }, 'kv-small-modal');

/** Where the people of a form that was sent stand: among the invites, or in the eligibility file. */
type AddedTo = 'INVITES' | 'ELIGIBILITY_FILE';

/** Offers the ways to add people and opens the chosen form. Resolves to where it added somebody. */
export async function showAddMemberActions(
  org: LoadedOrganization,
  { isStaff, givesRoles }: { isStaff: boolean; givesRoles: boolean },
): Promise<AddedTo | undefined> {
  const bucket = org.eligibilityFileGcsBucket;
  // Returns an opener, so that nothing opens while the list is built. Without a role the form gets
  // no invite to start from.
  const invite = (role?: Invite['role']) => () => openInviteModal(org.id, role && { role }, isStaff);
  // An editor takes a seat and one must stay free: with a limit of 5, 3 editors leave 5 - 3 - 1 =
  // 1 and the form opens, but 4 leave 0 and the alert shows. The alert resolves to nothing, which
  // counts as nobody added.
  const inviteAdmin = () => (hasSeatsForMembers(org, 1) ? invite('editor')() : showLimitAlert());
  const ways = [
    bucket && {
      text: translate('UPLOAD_ELIGIBILITY_FILE'),
      icon: 'document',
      open: () => openEligibilityFileModal(bucket),
      addsTo: 'ELIGIBILITY_FILE' as const,
    },
    isStaff && !org.owner && { text: 'Assign Owner', icon: 'color-wand', open: invite('owner') },
    givesRoles && {
      text: translate('ADD_EXTERNAL_ADMIN'),
      icon: 'search-outline',
      open: () => openAddOrgAdminsModal(org, isStaff),
    },
    givesRoles && { text: translate('INVITE_ADMIN'), icon: 'key', open: inviteAdmin },
    { text: translate('INVITE_MEMBER', { smart_count: 1 }), icon: 'person', open: invite() },
    { text: translate('INVITE_MULTIPLE_MEMBERS'), icon: 'people', open: () => openBulkInviteModal(org.id, isStaff) },
  ].filter((way) => typeof way === 'object');

  // A button's data is its index in the filtered list, so the list must not change between here
  // and the lookup.
  const chosen = await presentActionSheet<number>({
    cssClass: 'left-align',
    buttons: [
      ...ways.map(({ text, icon }, data) => ({ text, icon, data })),
      { text: translate('CANCEL'), role: 'cancel' },
    ],
  });
  // Compared with undefined because 0, the first way, is a valid choice.
  const way = chosen === undefined ? undefined : ways[chosen];
  // Only the upload names its own target; every other form that was sent counts as invites.
  return (await way?.open()) ? (way?.addsTo ?? 'INVITES') : undefined;
}
