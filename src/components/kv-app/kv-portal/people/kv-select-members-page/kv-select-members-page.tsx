/*
 * Draws a modal in which members are searched, filtered by group, sorted and ticked, and hands the
 * ticked ones back on saving. Connecting reads the groups, and the members too unless the opener
 * passed them; filters, list and footer appear once both are there. Every drawing works out the
 * rows anew from members, search term and group. The picks live apart from the rows in
 * `selectedMembers`, so a change of filter never drops anyone. Cancelling closes without a result.
 */
import { Component, Element, Host, h, Prop, State } from '@stencil/core';
import { type Group, getOrgGroups } from '../../../../../global/organizations/groups';
import {
  DEFAULT_NAME_SORT,
  isMemberInGroup,
  matchesMemberSearch,
} from '../../../../../global/organizations/member-lists';
import { getOrgMembers, type OrgMember } from '../../../../../global/organizations/org-members';
import { PageReads } from '../../../../../global/pages/page-reads';
import { translate } from '../../../../../global/translations/translate';
import { askBeforeDiscarding } from '../../../../../global/ui/ask-before-discarding';
import { closeModal } from '../../../../../global/ui/modals';
import { deepEqual } from '../../../../../global/utils/records';
import { SelectField } from '../../../../shared/inputs/form/form';
import { openSortByNamePopover, sortPeople } from '../kv-sort-name-popover/name-sort';
import { renderCancelToolbar, renderMemberSearch, renderNobody, renderPickRow } from '../people-parts';
import { nobodyFoundText, withPicked } from './picking';

/** A modal for picking members of an organisation. Saving closes it with `{ selectedMembers }`. */
@Component({
  tag: 'kv-select-members-page',
  styleUrls: ['../../../../shared/inputs/form/form.css', '../people-parts.css', 'kv-select-members-page.css'],
})
export class KvSelectMembersPage {
  @Element() el!: HTMLElement;

  /** Whose members and groups are read. */
  @Prop() orgId?: string;

  /** In place of "Add members". */
  @Prop() headerTitle?: string;

  /** Those picked so far. */
  @Prop({ mutable: true }) selectedMembers: OrgMember[] = [];

  /** Spares the read, where the opener has the members already. */
  @Prop() orgMembers: OrgMember[] = [];

  /** Shown beside the count, and not enforced. */
  @Prop() maxMemberCount?: number;

  /** "ALL_MEMBERS", "NO_GROUP" or a group's id. */
  @Prop({ mutable: true }) filterGroupId = 'ALL_MEMBERS';

  /** Whether another group can be chosen. */
  @Prop() selectGroupAllowed = true;

  /**
   * Groups and members stay undefined until they are read. An empty array counts as loaded, so an
   * organisation without groups still gets its list.
   */
  @State() groups?: Group[];
  @State() members?: OrgMember[];
  @State() sort = DEFAULT_NAME_SORT;
  @State() searchValue = '';

  private reads = new PageReads(this);

  componentWillLoad() {
    // Taken here because this runs once, whereas `connectedCallback` runs at every attachment and
    // would take later picks for the starting point. The kept array stays as it was, since `pick`
    // puts a new one in its place. From [ann], ticking bo gives [ann, bo] and unticking him gives
    // [ann], which equals the start again.
    const before = this.selectedMembers;
    askBeforeDiscarding(this.el, () => !deepEqual(this.selectedMembers, before));
  }

  connectedCallback() {
    const { orgId, orgMembers } = this;
    // Nothing is read without an organisation, and `renderWait` then says that the id is required.
    // The id is looked at only on connecting: setting it later starts no read.
    if (!orgId) return;
    void this.reads.once(
      'groups',
      () => getOrgGroups(orgId),
      (groups) => (this.groups = groups),
    );
    // An empty list, which is also the default, counts as not given and leads to a read.
    if (orgMembers?.length) this.members = orgMembers;
    else
      void this.reads.once(
        'members',
        () => getOrgMembers(orgId),
        (members) => (this.members = members),
      );
  }

  disconnectedCallback() {
    this.reads.end();
  }

  /**
   * Serves a single row as well as the button for all rows. It assigns a new array, since Stencil
   * redraws on a new reference and not on a change inside the old one.
   */
  private pick(rows: OrgMember[], isPicked: boolean) {
    this.selectedMembers = withPicked(this.selectedMembers, rows, isPicked);
  }

  private chooseSort = async (tap: Event) => {
    // Resolves to null when the popover is closed without a choice, and then the present order
    // stays.
    this.sort = (await openSortByNamePopover(tap, this.sort)) ?? this.sort;
  };

  /**
   * "NO_GROUP" is not among the options: only the opener can set it, and once another group is
   * chosen there is no way back to it here.
   */
  private renderFilters(groups: Group[], foundCount: number) {
    return (
      <ion-toolbar>
        <div class="filters">
          {renderMemberSearch(this.searchValue, foundCount, (term) => (this.searchValue = term))}
          {this.selectGroupAllowed && (
            <SelectField
              label={translate('SELECT_MEMBERS_BY_GROUP')}
              value={this.filterGroupId}
              options={[
                ['ALL_MEMBERS', translate('ALL_MEMBERS')],
                ...groups.map(({ id, name }) => [id, name] as const),
              ]}
              onChange={(groupId) => (this.filterGroupId = groupId)}
            />
          )}
        </div>
      </ion-toolbar>
    );
  }

  private renderList(found: OrgMember[], groups: Group[]) {
    const { searchValue, filterGroupId, sort } = this;
    // Leaving here also keeps `every` below from seeing an empty list, for which it is true: the
    // button would offer to deselect nobody.
    if (!found.length) return renderNobody(nobodyFoundText(searchValue, filterGroupId, groups));

    const rows = sortPeople(found, sort);
    // Compared by uid, since a picked member handed in by the opener need not be the same object
    // as the one in the row.
    const picked = new Set(this.selectedMembers.map(({ uid }) => uid));
    // Looks at the rows shown, not at all members. With three rows and two of them picked, the
    // button offers to select 3 and adds the one missing; with all three picked it unticks just
    // those, and picks outside the filter stay.
    const areAllPicked = rows.every(({ uid }) => picked.has(uid));
    const sortLabel = {
      firstName: translate('FIRST_NAME'),
      lastName: translate('LAST_NAME'),
      lastSeenInApp: translate('NAME'),
    };
    // `renderItem` is a new function at each drawing and closes over this drawing's `picked`, so
    // ticks and toggles match the present selection.
    return [
      <div class="kv-people-bar">
        <ion-button fill="clear" size="small" onClick={this.chooseSort}>
          <ion-icon slot="start" name="filter" aria-hidden="true" />
          {sortLabel[sort.key]}
          <ion-icon
            slot="end"
            name={sort.order === 'desc' ? 'chevron-down-circle' : 'chevron-up-circle'}
            aria-hidden="true"
          />
        </ion-button>
        <ion-button fill="clear" size="small" onClick={() => this.pick(rows, !areAllPicked)}>
          {areAllPicked
            ? translate('DESELECT_NUMBER_MEMBERS', rows.length)
            : translate('SELECT_NUMBER_MEMBERS', rows.length)}
        </ion-button>
      </div>,
      <kv-virtual-scroll
        items={rows}
        renderItem={(member: OrgMember) =>
          renderPickRow(
            { isPicked: picked.has(member.uid), toggle: () => this.pick([member], !picked.has(member.uid)) },
            <kv-member-name class="person" member={member} nameSort={sort.key} />,
          )
        }
      />,
    ];
  }

  private renderFooter() {
    // With a maximum of 5, five picks look normal and a sixth turns on `too-many`, while saving
    // stays possible. A missing maximum or 0 becomes `Infinity`, so the class is never set and the
    // plain count is shown.
    const { selectedMembers, maxMemberCount } = this;
    return (
      <ion-footer>
        <ion-toolbar>
          <div class="kv-people-footer">
            <p
              class={{ 'kv-quiet': true, 'too-many': selectedMembers.length > (maxMemberCount || Infinity) }}
              role="status"
            >
              {maxMemberCount
                ? translate('COUNT_OF_MEMBERS_SELECTED', { number1: selectedMembers.length, number2: maxMemberCount })
                : translate('SELECTED_MEMBER', selectedMembers.length)}
            </p>
            <ion-button expand="block" onClick={() => closeModal(this.el, { selectedMembers: this.selectedMembers })}>
              {translate('SAVE')}
            </ion-button>
          </div>
        </ion-toolbar>
      </ion-footer>
    );
  }

  /**
   * The missing id has to be asked about first: no read was started for it, so none could fail and
   * the spinner would turn for ever.
   */
  private renderWait() {
    if (!this.orgId) return <kv-zero-state role="alert" labelText={translate('ORGANIZATION_ID_REQUIRED')} />;
    if (this.reads.hasFailed()) {
      return <kv-load-failed labelText={translate('ORGANIZATION_NOT_LOADED')} onRetry={this.reads.retry} />;
    }
    return (
      <div class="kv-page-message" role="status">
        <ion-spinner name="crescent" aria-hidden="true" />
        <p>{translate('LOADING')}</p>
      </div>
    );
  }

  render() {
    const { members, groups, searchValue, filterGroupId } = this;
    const isLoaded = members && groups;
    // Filtered before the loading check, hence the empty array to stand in. The header needs the
    // number found and the list needs the rows, and both come from this one result.
    const found = (members ?? []).filter(
      (member) => matchesMemberSearch(member, searchValue) && isMemberInGroup(member, filterGroupId),
    );
    return (
      <Host>
        {/* Anew, since a toolbar that comes later would be put above the title. */}
        <ion-header key={isLoaded ? 'list' : 'wait'}>
          {renderCancelToolbar(this.headerTitle || translate('ADD_MEMBERS'), () => closeModal(this.el))}
          {isLoaded && this.renderFilters(groups, found.length)}
        </ion-header>
        <ion-content>{isLoaded ? this.renderList(found, groups) : this.renderWait()}</ion-content>
        {isLoaded && this.renderFooter()}
      </Host>
    );
  }
}
