/*
 * Checks which tables `reportLists` makes for a segment, a viewer and a search, writing each table
 * as its group's name and its members' uids.
 */
import { expect, it } from 'vitest';
import type { Group } from '../../../../../global/organizations/groups';
import { type ReportSegment, reportLists } from './report-lists';

/**
 * Works stands before Sales on purpose of order: the expected tables come sorted by name.
 */
const groups = [
  { id: 'w', name: 'Works', ownerUids: ['owner'] },
  { id: 's', name: 'Sales', ownerUids: [] },
] as unknown as Group[];

/**
 * Cy's only group is not among `groups`, so Cy counts as having none, just like Di, whose list is
 * undefined.
 */
const members = Object.entries({ Ann: ['s', 'w'], Bo: ['s'], Cy: ['deleted'], Di: undefined }).map(
  ([name, groups]) => ({
    uid: name,
    firstName: name,
    groups,
  }),
);

it.each<[ReportSegment, string, string, string[]]>([
  ['BY_GROUP', 'editor', '', ['Sales Ann,Bo', 'Works Ann']],
  ['BY_GROUP', 'owner', '', ['Works Ann']],
  ['BY_GROUP', 'editor', 'bo', ['Sales Bo']],
  ['BY_GROUP', 'editor', 'nobody', []],
  ['NO_GROUP', 'editor', 'nobody', ['- Cy,Di']],
  ['ALL_MEMBERS', 'owner', 'di', ['- Di']],
  ['ALL_MEMBERS', 'owner', 'nobody', ['- Ann,Bo,Cy,Di']],
])('%s for the %s who searches %j', (segment, viewerUid, search, expected) => {
  const lists = reportLists(segment, members, { groups, viewerUid, search });
  expect(lists.map((list) => `${list.group?.name ?? '-'} ${list.members.map(({ uid }) => uid)}`)).toEqual(expected);
});
