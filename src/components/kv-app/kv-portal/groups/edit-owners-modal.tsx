/*
 * Lists an organisation's administrators as rows to tick and stores the group's owners at each
 * tick. Loading starts two reads: a live one that keeps replacing the group, and a single one for
 * the administrators. The ticks are drawn from the group's own list and not from a local copy, so
 * a change shows when the live read brings it back.
 */
import { Component, Element, Host, h, Prop, State } from '@stencil/core';
import { type Group, listenGroup, setGroupOwners } from '../../../../global/organizations/groups';
import { getOrgAdminMembers, type OrgMember } from '../../../../global/organizations/org-members';
import type { LoadedOrganization } from '../../../../global/organizations/organization';
import { PageReads } from '../../../../global/pages/page-reads';
import { translate } from '../../../../global/translations/translate';
import { closeModal } from '../../../../global/ui/modals';
import { renderPickRow } from '../people/people-parts';
import { withId } from './group-members';

/** A modal for ticking the administrators who own a group. Every tick is saved at once. */
@Component({ tag: 'edit-owners-modal', styleUrl: '../people/people-parts.css' })
export class EditOwnersModal {
  @Element() el!: HTMLElement;

  /** Follows what others store. */
  @Prop({ mutable: true }) group!: Group;

  @Prop() org!: LoadedOrganization;

  @State() candidates?: OrgMember[];

  private reads = new PageReads(this);

  componentWillLoad() {
    // An undefined answer leaves the last known group in place, because rendering needs one.
    this.reads.live<Group | undefined>(
      'group',
      (...ears) => listenGroup(this.group.id, ...ears),
      (group) => (this.group = group ?? this.group),
    );
    void this.reads.once(
      'administrators',
      () => getOrgAdminMembers(this.org),
      (administrators) => (this.candidates = administrators),
    );
  }

  disconnectedCallback() {
    this.reads.end();
  }

  private renderCandidates() {
    // This comes first: after a failed read the candidates can stay undefined, and the loading
    // rows would hide the retry.
    if (this.reads.hasFailed()) return <kv-load-failed onRetry={this.reads.retry} />;
    if (!this.candidates) return <kv-loading-items showLabel />;
    const { group, candidates } = this;
    const ownerUids = group.ownerUids ?? [];
    return candidates.map((candidate) => {
      const isPicked = ownerUids.includes(candidate.uid);
      // The whole list is handed over, not just the change: with owners a and b, unticking b
      // passes [a] and ticking c passes [a, b, c]. Owners who are not among the candidates stay in
      // it.
      const toggle = () => setGroupOwners(group, withId(ownerUids, candidate.uid, !isPicked));
      return renderPickRow({ isPicked, toggle }, <kv-member-name class="person" member={candidate} />);
    });
  }

  render() {
    return (
      <Host>
        <ion-header>
          <ion-toolbar>
            <ion-title>{translate('EDIT_OWNERS')}</ion-title>
            <ion-buttons slot="end">
              <ion-button onClick={() => closeModal(this.el)}>{translate('DONE')}</ion-button>
            </ion-buttons>
          </ion-toolbar>
        </ion-header>
        <ion-content>{this.renderCandidates()}</ion-content>
      </Host>
    );
  }
}
