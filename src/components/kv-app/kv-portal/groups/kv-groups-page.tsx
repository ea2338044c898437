/*
 * Lists the organisation's groups twice, first those the current user owns and then all of them,
 * and creates new ones. The portal calls back with the organisation, which clears the list and
 * starts a live read; each answer replaces the whole list. A new group is named in a dialog,
 * stored, and then opened on its own page.
 */
import { Component, h, State } from '@stencil/core';
import { getCurrentUid } from '../../../../global/cloud/current-uid';
import { createGroup, type Group, groupsOwnedBy, listenOrgGroups } from '../../../../global/organizations/groups';
import { goTo } from '../../../../global/routing/go-to';
import { translate } from '../../../../global/translations/translate';
import { renderAddButton } from '../portal-page/add-button';
import { renderWithInfo } from '../portal-page/info-heading';
import { PortalPage } from '../portal-page/portal-page';
import { askGroupName } from './group-prompts';

/** The administrator's own groups and all of the organisation's, and the way to a new one. */
@Component({ tag: 'kv-groups-page', styleUrl: 'kv-groups-page.css' })
export class KvGroupsPage {
  @State() groups?: Group[];

  private portal = new PortalPage(this, 'hideAllMemberData');

  connectedCallback() {
    this.portal.open(({ id }) => {
      // Cleared so that the groups of an earlier organisation are not shown under the new one.
      this.groups = undefined;
      this.portal.live<Group[]>(
        'groups',
        (...ears) => listenOrgGroups(id, ...ears),
        (groups) => (this.groups = groups),
      );
    });
  }

  disconnectedCallback() {
    this.portal.close();
  }

  private addGroup = async () => {
    const { org } = this.portal;
    if (!org) return;
    const prompt = { subHeader: translate('CREATE_GROUP'), message: translate('GROUPS_DESC') };
    // When createGroup gives nothing, the dialog returns with the typed name. An undefined group
    // here therefore means that the user gave up, and the page stays where it is.
    const group = await askGroupName(prompt, (name) => createGroup(org.id, name));
    if (group) await goTo(this.portal.path(`/groups/${group.id}`));
  };

  /**
   * An arrow function, because it is passed to map by itself and still needs this for the address.
   */
  private renderGroup = ({ id, name }: Group) => (
    <ion-item key={id} detail href={this.portal.path(`/groups/${id}`)}>
      <ion-icon slot="start" name="people-outline" aria-hidden="true" />
      <ion-label>{name || '–'}</ion-label>
    </ion-item>
  );

  private renderGroups(groups: Group[]) {
    if (!groups.length) {
      return (
        <kv-zero-state labelText={translate('GROUPS_DESC')}>
          <kv-logo slot="icon" />
        </kv-zero-state>
      );
    }
    // A filtered view of the same list: an owned group appears here and again among all groups.
    const owned = groupsOwnedBy(groups, getCurrentUid() ?? null);
    return [
      <h2 class="kv-section-title">{renderWithInfo(translate('MY_GROUPS'), [translate('HOW_TO_CLAIM_GROUP')])}</h2>,
      <ion-list class="kv-portal-list mine">
        {owned.map(this.renderGroup)}
        {!owned.length && (
          <ion-item key="none">
            <ion-label class="kv-quiet">{translate('NO_ASSIGNED_GROUPS')}</ion-label>
          </ion-item>
        )}
      </ion-list>,
      <h2 class="kv-section-title">{translate('ALL_GROUPS')}</h2>,
      <ion-list class="kv-portal-list">{groups.map(this.renderGroup)}</ion-list>,
    ];
  }

  render() {
    const buttons = renderAddButton(translate('CREATE_GROUP'), this.addGroup);
    // An empty list counts as loaded, since only undefined is falsy here; an organisation without
    // groups thus gets the explanation and not an endless loading state.
    const look = { title: translate('GROUP', 2), buttons, isLoading: !this.groups };
    return this.portal.render(look, () => this.groups && this.renderGroups(this.groups));
  }
}
