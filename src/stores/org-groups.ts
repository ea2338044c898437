import { createStore } from '@stencil/store';
import type { Group } from '../global/organizations/groups';

/** The groups of the organisation whose reports are exported, and the name of every group that was ever among them. */
export const orgGroupsStore = createStore<{ orgGroups: Group[]; groupNameMap: Record<string, string> }>({
  orgGroups: [],
  groupNameMap: {},
});

orgGroupsStore.onChange('orgGroups', (groups) => {
  const names = Object.fromEntries(groups.map(({ id, name }) => [id, name ?? '']));
  orgGroupsStore.state.groupNameMap = { ...orgGroupsStore.state.groupNameMap, ...names };
});
