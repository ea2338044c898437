/*
 * Shows an organisation's people in up to three segments and lets administrators search, filter,
 * tick and change them. Once the portal has an organisation, `read` clears the old records and
 * starts the listeners, whose reports land in state. Each render turns the active segment's
 * records into one `ShownList`, from which both the toolbar and the rows are drawn. Ticks and
 * filter choices are kept apart from the records, and the bulk actions work on whoever is ticked.
 * Changes just made are laid over the reported members as `foreseen`, so the list need not wait
 * for the backend.
 */
import { Component, h, Prop, State, Watch } from '@stencil/core';
import { changesSince } from '../../../../../global/cloud/changes';
import { getRootUrl } from '../../../../../global/environment/environment';
import { showAddMemberActions } from '../../../../../global/organizations/add-member-actions';
import { type Group, listenOrgGroups } from '../../../../../global/organizations/groups';
import type { Invite } from '../../../../../global/organizations/invite';
import { DEFAULT_NAME_SORT, matchesMemberSearchWithId } from '../../../../../global/organizations/member-lists';
import { getOrgRole } from '../../../../../global/organizations/org-access';
import { subscribeOrgInvites } from '../../../../../global/organizations/org-invites';
import {
  type EligibilityFileRow,
  type OrgMember,
  subscribeEligibilityFileRows,
  subscribeOrgAdmins,
  subscribeOrgMembers,
} from '../../../../../global/organizations/org-members';
import type { LoadedOrganization } from '../../../../../global/organizations/organization';
import { copyToClipboard } from '../../../../../global/share/copy-to-clipboard';
import { showToast } from '../../../../../global/toast/toast';
import { translate } from '../../../../../global/translations/translate';
import { renderAddButton } from '../../portal-page/add-button';
import { PortalPage } from '../../portal-page/portal-page';
import { asForeseen, type Changed, type Foreseen, foresee, stillForeseen } from '../foreseen';
import { openSortByNamePopover } from '../kv-sort-name-popover/name-sort';
import { renderMemberSearch, renderNobody } from '../people-parts';
import { withTicks } from '../ticks';
import { type BulkAction, inviteActions, memberActions, renderFilters, renderTickAll } from './list-controls';
import { showInviteActions, showMemberActions } from './people-actions';
import { eligibilityText, type ListChoice, type ListedMember, shownRows, withExternalAdmins } from './people-lists';
import { renderEligibilityRow, renderInviteRow, renderMemberRow } from './people-rows';

/** What a segment makes of the page's records. */
interface ShownList {
  /**
   * The three segments hold different records, so their type is left open here; each list pairs
   * its rows with the `renderRow` that understands them.
   */
  rows: unknown[];
  renderRow: HTMLKvVirtualScrollElement['renderItem'];
  /** When there is no row, and no search is the reason. */
  emptyText?: string;
  /** Only where rows can be ticked and filtered. */
  selection?: { shownIds: string[]; ticked: number; total: number; actions: BulkAction[] };
}

/** The organisation's people: members and admins, pending invites, and the eligibility file. */
@Component({
  tag: 'portal-member-management-page',
  styleUrls: ['../people-parts.css', 'portal-member-management-page.css'],
})
export class PortalMemberManagementPage {
  /** "MEMBERS", "INVITES" or "ELIGIBILITY_FILE"; "ADMINS" opens the members with the admin filter on. */
  @Prop({ mutable: true }) activeSegment = 'MEMBERS';

  /**
   * Undefined means that no report has come yet and shows the loading items; an empty array is an
   * answer and shows the empty text. The same holds for admins, invites and eligibility rows.
   */
  @State() members?: OrgMember[];
  /**
   * Changes by uid that were made here and are laid over `members` when the list is built; null
   * stands for a removed member. The reported records themselves stay unaltered.
   */
  @State() foreseen: Foreseen = {};
  @State() admins?: OrgMember[];
  @State() invites?: Invite[];
  @State() eligibilityRows?: EligibilityFileRow[];
  @State() groups: Group[] = [];
  /**
   * Replaced as a whole by `choose`, never altered in place: only a new object makes the component
   * render again.
   */
  @State() choice: ListChoice = { term: '', sort: DEFAULT_NAME_SORT, groupIds: new Set(), onlyAdmins: false };
  /** Uids or invite ids, so that ticks outlast the reports of the listeners. */
  @State() ticked: ReadonlySet<string> = new Set();
  @State() areFiltersOpen = false;

  private portal = new PortalPage(this, 'hideAllMemberData');

  /**
   * Stencil does not call a watcher for the initial value, so `segmentChanged` is called by hand.
   * Otherwise a page opened with "ADMINS" would never turn that into the members with the filter
   * on.
   */
  connectedCallback() {
    this.portal.open((org) => this.read(org));
    this.segmentChanged();
  }

  disconnectedCallback() {
    this.portal.close();
  }

  @Watch('activeSegment')
  segmentChanged() {
    // Ticks are member uids in one segment and invite ids in another, so they must not outlive a
    // change of segment.
    this.ticked = new Set();
    if (this.activeSegment !== 'ADMINS') return;
    // Should this assignment set off the watcher again, that run ends at the check above, since
    // the segment is then "MEMBERS".
    this.activeSegment = 'MEMBERS';
    this.choose({ onlyAdmins: true });
  }

  /**
   * Starts afresh for an organisation. Everything that hangs on the previous one's ids goes:
   * records, ticks, group filter and foreseen changes. Search term, sorting and the admin filter
   * stay, the last of which matters for a page opened with "ADMINS".
   */
  private read({ id, eligibilityFileGcsBucket }: LoadedOrganization) {
    const { portal } = this;
    this.members = this.admins = this.invites = undefined;
    // Without a bucket there is no file to wait for, so the list counts as loaded and empty, and
    // no listener is started for it below.
    this.eligibilityRows = eligibilityFileGcsBucket ? undefined : [];
    this.ticked = new Set();
    this.choose({ groupIds: new Set() });
    this.foreseen = {};
    // `live` takes a label, a function that starts the listener with the callbacks it is handed,
    // and the receiver of each report.
    portal.live<Group[]>(
      'groups',
      (...ears) => listenOrgGroups(id, ...ears),
      (groups) => this.setGroups(groups),
    );
    portal.live<OrgMember[]>(
      'members',
      (...ears) => subscribeOrgMembers(id, ...ears),
      (rows) => {
        // Both are replaced on each report, so that the foreseen changes are always checked
        // against the same rows they will be laid over.
        this.members = rows;
        this.foreseen = stillForeseen(rows, this.foreseen);
      },
    );
    portal.live<OrgMember[]>(
      'admins',
      (...ears) => subscribeOrgAdmins(id, ...ears),
      (rows) => (this.admins = rows),
    );
    portal.live<Invite[]>(
      'invites',
      (...ears) => subscribeOrgInvites(id, ...ears),
      (rows) => (this.invites = rows),
    );
    if (!eligibilityFileGcsBucket) return;
    portal.live<EligibilityFileRow[]>(
      'eligibility file',
      (...ears) => subscribeEligibilityFileRows(id, ...ears),
      (rows) => (this.eligibilityRows = rows),
    );
  }

  /** The filter for a group that is gone would go on hiding everybody, out of sight. */
  private setGroups(groups: Group[]) {
    const ids = new Set(groups.map(({ id }) => id));
    this.groups = groups;
    // With groups a and b chosen and only b and c left, the choice shrinks to b; once it is empty,
    // the filter lets everybody through.
    this.choose({ groupIds: new Set([...this.choice.groupIds].filter((id) => ids.has(id))) });
  }

  /**
   * An arrow function, because it is also handed on to `renderFilters` by itself and must keep its
   * `this`.
   */
  private choose = (choice: Partial<ListChoice>) => {
    this.choice = { ...this.choice, ...choice };
  };

  private chooseSort = async (tap: Event) => {
    const sort = await openSortByNamePopover(tap, this.choice.sort);
    // A popover closed without a choice gives nothing, and the old sorting stays.
    if (sort) this.choose({ sort });
  };

  private tick(ids: string[], isTicked: boolean) {
    this.ticked = withTicks(this.ticked, ids, isTicked);
  }

  private tickAll(shownIds: string[]) {
    // A single ticked row among those shown is enough to make this untick them all. With a, b and
    // c shown and b ticked, the first tap clears all three and the second ticks all three. Ticks
    // on rows that a search or filter hides are left alone.
    this.tick(shownIds, !shownIds.some((id) => this.ticked.has(id)));
  }

  private async add(org: LoadedOrganization) {
    const addedTo = await showAddMemberActions(org, this.portal);
    if (!addedTo) return;
    this.activeSegment = addedTo;
    // A leftover search or filter could hide the very people who were just added.
    this.choose({ term: '', groupIds: new Set(), onlyAdmins: false });
  }

  private async run({ run }: BulkAction) {
    // Ticks survive a declined or failed action, so it can be tried again on the same people.
    if (await run()) this.ticked = new Set();
  }

  private async editMember(member: OrgMember) {
    const names = await showMemberActions(member, this.portal.isStaff);
    // The names are laid over the old record and only the difference is foreseen, under the
    // member's uid.
    if (names) this.foresee({ [member.uid]: changesSince(member, { ...member, ...names }) });
  }

  private foresee(changed: Changed) {
    this.foreseen = foresee(this.members, this.foreseen, changed);
  }

  /**
   * Handed to the removal as its `onRemoved`, hence an arrow function. Two removed members u1 and
   * u2 become `{ u1: null, u2: null }`, and they leave the list before the listener reports it.
   */
  private forget = (removed: OrgMember[]) => this.foresee(Object.fromEntries(removed.map(({ uid }) => [uid, null])));

  private async copy(row: EligibilityFileRow) {
    // Before the members have arrived, the text for a used link is made from the file's own row.
    const text = eligibilityText(row, this.members ?? [], getRootUrl());
    // The usual success toast is switched off, since the one below shows the copied text itself.
    if (!(await copyToClipboard({ text, showSuccessToast: false }))) return;
    const message = translate('COPIED_TEXT', { copied_text: text });
    await showToast({ message, position: 'middle', duration: 5000, color: 'dark' });
  }

  private controlsOf = (id: string) => ({
    nameSort: this.choice.sort.key,
    isTicked: this.ticked.has(id),
    tick: (isTicked: boolean) => this.tick([id], isTicked),
  });

  private memberList(org: LoadedOrganization, members: OrgMember[], admins: OrgMember[]): ShownList {
    const everybody = withExternalAdmins(members, admins);
    // The owner counts as an admin for the filter, whether or not the listener for admins reports
    // them.
    const adminUids = new Set([org.owner, ...admins.map(({ uid }) => uid)]);
    const rows = shownRows(everybody, this.choice, ({ uid }) => adminUids.has(uid));
    // Taken from everybody, not from the rows shown: of five ticked people of whom a search hides
    // two, the count says five and the actions apply to five. Ticks of people who have gone find
    // nobody and drop out.
    const selected = everybody.filter(({ uid }) => this.ticked.has(uid));
    return {
      rows,
      // External admins and the owner get no `edit`, and so no edit button.
      renderRow: (member: ListedMember) => {
        const role = getOrgRole(org, member.uid);
        const edit = member.adminMemberOnly || role === 'owner' ? undefined : () => this.editMember(member);
        return renderMemberRow(member, role, { ...this.controlsOf(member.uid), edit });
      },
      emptyText: translate('NO_MEMBERS_IN_ORG'),
      selection: {
        shownIds: rows.map(({ uid }) => uid),
        ticked: selected.length,
        total: everybody.length,
        actions: memberActions(() => this.portal.org ?? org, selected, this.portal.givesRoles, this.forget),
      },
    };
  }

  private inviteList(invites: Invite[]): ShownList {
    // An invite with any role passes the admin filter.
    const rows = shownRows(invites, this.choice, ({ role }) => Boolean(role));
    const selected = invites.filter(({ id }) => this.ticked.has(id));
    return {
      rows,
      renderRow: (invite: Invite) =>
        renderInviteRow(invite, { ...this.controlsOf(invite.id), edit: () => showInviteActions(invite) }),
      emptyText: translate('NO_INVITES'),
      selection: {
        shownIds: rows.map(({ id }) => id),
        ticked: selected.length,
        total: invites.length,
        actions: inviteActions(selected),
      },
    };
  }

  /** Nothing while the segment's records are on their way. */
  private shownList(org: LoadedOrganization): ShownList | undefined {
    const { members, admins, invites, eligibilityRows, choice } = this;
    // While undefined, the records themselves end the expression; an empty array is truthy and
    // still makes a list.
    if (this.activeSegment === 'INVITES') return invites && this.inviteList(invites);
    if (this.activeSegment !== 'ELIGIBILITY_FILE') {
      // Both reports are needed, since external admins are those among the admins who are missing
      // from the members. Any other segment name also ends here.
      return members && admins && this.memberList(org, asForeseen(members, this.foreseen), admins);
    }
    // Without a `selection` the bar leaves out ticks, filters and bulk actions, and only search
    // and sorting remain.
    return (
      eligibilityRows && {
        rows: eligibilityRows.filter((row) => matchesMemberSearchWithId(row, choice.term)),
        renderRow: (row: EligibilityFileRow) => renderEligibilityRow(row, choice.sort.key, () => this.copy(row)),
      }
    );
  }

  private renderBar({ selection }: ShownList) {
    const { areFiltersOpen, choice } = this;
    return [
      <div key="bar" class="kv-people-bar">
        {selection && renderTickAll(selection.ticked, selection.total, () => this.tickAll(selection.shownIds))}
        <ion-button key="sort" fill="clear" size="small" onClick={this.chooseSort}>
          {translate('SORT_BY')}
          <ion-icon
            slot="end"
            name={choice.sort.order === 'asc' ? 'chevron-down-circle' : 'chevron-up-circle'}
            aria-hidden="true"
          />
        </ion-button>
        {selection && (
          // biome-ignore lint/a11y/useAriaPropsSupportedByRole: the kit hands it on to a real button
          <ion-button
            key="filter"
            fill="clear"
            size="small"
            aria-expanded={String(areFiltersOpen)}
            onClick={() => (this.areFiltersOpen = !areFiltersOpen)}
          >
            {translate('FILTER_BY_GROUP')}
            <ion-icon
              slot="end"
              class={{ 'filter-icon': true, open: areFiltersOpen }}
              name="filter"
              aria-hidden="true"
            />
          </ion-button>
        )}
        {selection?.actions.map((action) => (
          <ion-button
            key={action.label}
            fill="outline"
            size="small"
            color={action.color}
            onClick={() => this.run(action)}
          >
            {action.label}
          </ion-button>
        ))}
      </div>,
      selection && renderFilters(this.groups, choice, areFiltersOpen, this.choose),
    ];
  }

  /**
   * `list` is undefined during loading: the segments and the search field are there already, while
   * the bar has to wait.
   */
  private renderToolbars(org: LoadedOrganization, list?: ShownList) {
    const segments = ['MEMBERS', 'INVITES', ...(org.eligibilityFileGcsBucket ? ['ELIGIBILITY_FILE'] : [])];
    return (
      <ion-toolbar key="controls">
        <div class="controls">
          <ion-segment
            value={this.activeSegment}
            onIonChange={({ detail }) => (this.activeSegment = String(detail.value))}
          >
            {segments.map((segment) => (
              <ion-segment-button value={segment}>
                <ion-label>{translate(segment)}</ion-label>
              </ion-segment-button>
            ))}
          </ion-segment>
          {renderMemberSearch(this.choice.term, list?.rows.length, (term) => this.choose({ term }))}
          {list && this.renderBar(list)}
        </div>
      </ion-toolbar>
    );
  }

  private renderRows(list?: ShownList) {
    if (!list) return <kv-loading-items />;
    const { term: search } = this.choice;
    // Search decides the wording: with a term the message repeats it, otherwise the segment's own
    // empty text is used.
    if (!list.rows.length) return renderNobody(search ? translate('NO_MEMBERS_SEARCH', { search }) : list.emptyText);
    // The key gives each segment a scroller of its own, so that neither position nor drawn rows
    // carry over from another kind of record.
    return <kv-virtual-scroll key={this.activeSegment} items={list.rows} renderItem={list.renderRow} />;
  }

  render() {
    const { org } = this.portal;
    // Built once per render and shared by toolbar and rows, so the count beside the search and the
    // rows below it agree.
    const list = org && this.shownList(org);
    return this.portal.render(
      {
        title: translate('MEMBERS'),
        backTo: '/manage-members',
        buttons: org && renderAddButton(translate('ADD_MEMBERS'), () => this.add(org)),
        toolbars: org && this.renderToolbars(org, list),
      },
      () => this.renderRows(list),
    );
  }
}
