/*
 * Shows the organisation's members in three views and writes a membership at each tap. Two live
 * reads bring the groups and the members, while foreseen holds changes that have been written but
 * may not have come back in the members yet. Each render lays these changes over the members,
 * narrows them to the chosen view and then to the search, and passes both lists to renderMembers.
 * Each new list of members also decides which foreseen changes are kept.
 */
import { Component, Element, Host, h, Prop, State } from '@stencil/core';
import {
  addUserToGroup,
  type Group,
  listenOrgGroups,
  removeUserFromGroup,
} from '../../../../global/organizations/groups';
import {
  DEFAULT_NAME_SORT,
  isMemberInGroup,
  matchesMemberSearch,
  memberName,
} from '../../../../global/organizations/member-lists';
import { type OrgMember, subscribeOrgMembers } from '../../../../global/organizations/org-members';
import { PageReads } from '../../../../global/pages/page-reads';
import { translate } from '../../../../global/translations/translate';
import { whileLoading } from '../../../../global/ui/loading';
import { closeModal } from '../../../../global/ui/modals';
import { renderNoData } from '../../../shared/reports/report-card/no-data';
import { asForeseen, type Foreseen, foresee, stillForeseen } from '../people/foreseen';
import { sortPeople } from '../people/kv-sort-name-popover/name-sort';
import { renderMemberSearch } from '../people/people-parts';
import { type MembersView, membersInView } from './group-members';

/** A modal that puts the organisation's members into a group and takes them out. Every tap is saved at once. */
@Component({
  tag: 'kv-edit-group-members-page',
  styleUrls: ['../people/people-parts.css', 'kv-edit-group-members-page.css'],
})
export class KvEditGroupMembersPage {
  @Element() el!: HTMLElement;

  @Prop() orgId!: string;

  /**
   * It is not followed while the modal is open; whether the group still exists is looked up in the
   * live groups.
   */
  @Prop() group!: Group;

  @State() activeSegment: MembersView = 'ALL_MEMBERS';
  @State() groups?: Group[];
  @State() members?: OrgMember[];
  /**
   * Keyed by uid. It is kept apart from the members, so that a new list from the live read can
   * replace them without losing a change that is still on its way.
   */
  @State() foreseen: Foreseen = {};
  @State() searchValue = '';

  private reads = new PageReads(this);

  componentWillLoad() {
    const { reads, orgId } = this;
    reads.live<Group[]>(
      'groups',
      (...ears) => listenOrgGroups(orgId, ...ears),
      (groups) => (this.groups = groups),
    );
    reads.live<OrgMember[]>(
      'members',
      (...ears) => subscribeOrgMembers(orgId, ...ears),
      (members) => {
        // Sorting once on arrival is enough, since the view and the search only filter and so keep
        // the order.
        this.members = sortPeople(members, DEFAULT_NAME_SORT);
        this.foreseen = stillForeseen(members, this.foreseen);
      },
    );
  }

  disconnectedCallback() {
    this.reads.end();
  }

  /**
   * Writes first and foresees afterwards, so a failed write leaves the row as it was. The members
   * and the foreseen changes are read after the wait, which keeps whatever arrived in the
   * meantime.
   */
  private async setMembership(uid: string, isIn: boolean) {
    const { id } = this.group;
    const write = isIn ? addUserToGroup : removeUserFromGroup;
    if ((await whileLoading(() => write(uid, id))) === 'failed') return;
    // Joining group g gives added [g] and removed []; leaving it gives the reverse. For member u
    // the foreseen entry then says that g is added to, or removed from, the list at 'groups'.
    const [added, removed] = isIn ? [[id], []] : [[], [id]];
    this.foreseen = foresee(this.members, this.foreseen, { [uid]: [{ path: ['groups'], added, removed }] });
  }

  private renderItem = (member: OrgMember) => {
    // The member already carries the foreseen changes, so the button turns from joining to
    // removing without waiting for the live read.
    const isIn = isMemberInGroup(member, this.group.id);
    return (
      <div class="kv-person-row">
        <kv-member-name class="person" member={member} />
        <ion-button
          fill="outline"
          size="small"
          color={isIn ? 'danger' : 'success'}
          onClick={() => this.setMembership(member.uid, !isIn)}
        >
          <span>
            {isIn ? translate('REMOVE') : translate('JOIN_GROUP', { name: this.group.name })}
            <span class="kv-visually-hidden"> {memberName(member, 'firstName')}</span>
          </span>
        </ion-button>
      </div>
    );
  };

  /**
   * Takes the view's members both before and after the search: the heading depends on the first
   * and the list on the second, so a search without a match keeps its heading.
   */
  private renderMembers(members: OrgMember[], found: OrgMember[]) {
    if (this.reads.hasFailed()) return <kv-load-failed onRetry={this.reads.retry} />;
    const { groups, group } = this;
    // The field is tested and not the parameter, because render passes an empty list while the
    // members are unknown, and that would look like an organisation without members.
    if (!this.members || !groups) return <kv-loading-items showLabel />;
    // A colleague has deleted it while people were being added.
    if (!groups.some(({ id }) => id === group.id)) return renderNoData('people-outline', translate('GROUP_NOT_FOUND'));
    const heading = {
      ALL_MEMBERS: undefined,
      GROUP_MEMBERS: translate('GROUP_MEMBERS', 2),
      NOT_IN_GROUP: translate('NOT_IN_GROUP'),
    }[this.activeSegment];
    // The view is the scroller's key, so changing the segment creates a new scroller and does not
    // carry the old one's position over.
    return [
      heading && members.length > 0 && (
        <h2 key="heading" class="kv-section-title">
          {heading}
        </h2>
      ),
      <kv-virtual-scroll
        key={this.activeSegment}
        items={found}
        renderItem={(member: OrgMember) => this.renderItem(member)}
      />,
    ];
  }

  render() {
    const { activeSegment, foreseen, group, groups = [], searchValue } = this;
    // The foreseen changes must be laid over the members before the view is chosen: someone just
    // added then leaves NOT_IN_GROUP and appears in GROUP_MEMBERS at once. While the groups are
    // unknown an empty list stands in, and renderMembers shows the loading rows.
    const members = membersInView(activeSegment, asForeseen(this.members ?? [], foreseen), group.id, groups);
    const found = members.filter((member) => matchesMemberSearch(member, searchValue));
    return (
      <Host>
        <ion-header>
          <ion-toolbar>
            <ion-title>{translate('ADD_MEMBERS')}</ion-title>
            <ion-buttons slot="end">
              <ion-button onClick={() => closeModal(this.el)}>{translate('DONE')}</ion-button>
            </ion-buttons>
          </ion-toolbar>
          <ion-toolbar>
            <ion-segment
              value={this.activeSegment}
              onIonChange={({ detail }) => (this.activeSegment = detail.value as MembersView)}
            >
              <ion-segment-button value="ALL_MEMBERS">{translate('ALL')}</ion-segment-button>
              <ion-segment-button value="GROUP_MEMBERS">{translate('GROUP', 1)}</ion-segment-button>
              <ion-segment-button value="NOT_IN_GROUP">{translate('NO_GROUP')}</ion-segment-button>
            </ion-segment>
          </ion-toolbar>
          <ion-toolbar hidden={!this.members}>
            {renderMemberSearch(searchValue, found.length, (term) => (this.searchValue = term))}
          </ion-toolbar>
        </ion-header>
        <ion-content>{this.renderMembers(members, found)}</ion-content>
      </Host>
    );
  }
}
