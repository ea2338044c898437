/*
 * Holds the dialogs in which group names and member uids are typed. Both functions treat a dialog
 * as accepted only when its role is 'confirm', which cancelOr gives to the second button. A name
 * is asked for until it is saved or given up; uids go through a second dialog for checking before
 * they are written.
 */
import { addUserToGroup } from '../../../../global/organizations/groups';
import { translate } from '../../../../global/translations/translate';
import { presentAlert, showAlert } from '../../../../global/ui/alert';
import { whileLoading } from '../../../../global/ui/loading';

const cancelOr = (text: string) => [
  { text: translate('CANCEL'), role: 'cancel' },
  { text, role: 'confirm' },
];

interface NamePrompt {
  subHeader: string;
  message?: string;
  name?: string;
}

/** Asks for a group's name and resolves to what `save` made of it. When that is nothing, it asks again with what was typed. */
export async function askGroupName<Saved>(
  { name = '', ...texts }: NamePrompt,
  save: (name: string) => Promise<Saved | undefined>,
): Promise<Saved | undefined> {
  const placeholder = translate('NAME_GROUP');
  const { role, values } = await presentAlert<{ name: string }>({
    ...texts,
    inputs: [{ name: 'name', value: name, placeholder, attributes: { 'aria-label': placeholder } }],
    buttons: cancelOr(translate('SAVE')),
  });
  // Undefined tells the caller that the user gave up; a failed save does not end here but in
  // another round.
  if (role !== 'confirm' || !values) return undefined;
  // Only undefined or null asks again, so a save that resolves to false would count as done. If
  // 'Runners' cannot be saved, the next dialog opens with 'Runners' and the same texts.
  return (await whileLoading(() => save(values.name))) ?? askGroupName({ ...texts, name: values.name }, save);
}

/** For staff. */
export async function addMembersToGroupByUid(groupId: string): Promise<void> {
  const buttons = cancelOr(translate('ADD_MEMBERS'));
  const typed = await presentAlert<{ uids: string }>({
    header: 'Add Members to Group',
    inputs: [{ name: 'uids', placeholder: 'UIDs separated with a space' }],
    buttons,
  });
  // ' a  b ' splits into '', 'a', 'b' and ''; the filter drops the empty ends, and a blank field
  // leaves no candidates.
  const candidates = typed.values?.uids.split(/\s+/).filter(Boolean) ?? [];
  if (typed.role !== 'confirm' || !candidates.length) return;

  // Every uid starts ticked, and the values that come back are those still ticked.
  const { role, values: uids = [] } = await presentAlert<string[]>({
    header: `Add ${candidates.length} members to group?`,
    inputs: candidates.map((uid) => ({ type: 'checkbox', label: uid, value: uid, checked: true })),
    buttons,
  });
  if (role !== 'confirm') return;

  // With a slash, a uid would name another document than a member's.
  const add = (uid: string) => (uid.includes('/') ? 'failed' : addUserToGroup(uid, groupId, { onRefused: () => {} }));
  const outcomes = await whileLoading(() => Promise.all(uids.map(add)));
  // Promise.all keeps the order of the uids, so the outcome at an index belongs to the uid at that
  // index.
  const failed = uids.filter((_, index) => outcomes[index] === 'failed');
  if (failed.length) await showAlert(`error adding ${failed.length} IDs: ${failed.join(',')}`);
}
