import { translate } from '../translations/translate';
import { presentActionSheet } from '../ui/action-sheet';
import { anyTag, type ComponentCall } from '../ui/component-call';
import { presentModal } from '../ui/modals';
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

/** Offers the ways to add people and opens the chosen form. Resolves to whether somebody was invited. */
export async function showAddMemberActions(
  org: LoadedOrganization,
  { isStaff, givesRoles }: { isStaff: boolean; givesRoles: boolean },
): Promise<boolean> {
  const bucket = org.eligibilityFileGcsBucket;
  const invite = (role?: Invite['role']) => () => openInviteModal(org.id, role && { role }, isStaff);
  const ways = [
    bucket && {
      text: translate('UPLOAD_ELIGIBILITY_FILE'),
      icon: 'document',
      open: () => openEligibilityFileModal(bucket).then(() => false),
    },
    isStaff && !org.owner && { text: 'Assign Owner', icon: 'color-wand', open: invite('owner') },
    givesRoles && {
      text: translate('ADD_EXTERNAL_ADMIN'),
      icon: 'search-outline',
      open: () => openAddOrgAdminsModal(org, isStaff),
    },
    givesRoles && { text: translate('INVITE_ADMIN'), icon: 'key', open: invite('editor') },
    { text: translate('INVITE_MEMBER', { smart_count: 1 }), icon: 'person', open: invite() },
    { text: translate('INVITE_MULTIPLE_MEMBERS'), icon: 'people', open: () => openBulkInviteModal(org.id, isStaff) },
  ].filter((way) => typeof way === 'object');

  const chosen = await presentActionSheet<string>({
    cssClass: 'left-align',
    buttons: [
      ...ways.map(({ text, icon }) => ({ text, icon, data: text })),
      { text: translate('CANCEL'), role: 'cancel' },
    ],
  });
  return (await ways.find(({ text }) => text === chosen)?.open()) ?? false;
}
