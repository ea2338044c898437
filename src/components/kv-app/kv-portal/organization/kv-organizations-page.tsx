/*
 * Lists organisations in a modal, lets the user search them by name, and opens the chosen one. The
 * list is read once when the element loads, from one of two sources depending on kavoraAdmin.
 * Searching only narrows what is already held in orgs and reads nothing again. Choosing a row
 * closes the modal and then leaves the page through a full load.
 */
import { Component, Element, Host, h, Prop, State } from '@stencil/core';
import type { LoadedOrganization } from '../../../../global/organizations/organization';
import { getAllOrganizations, getMyOrganizations } from '../../../../global/organizations/organizations';
import { PageReads } from '../../../../global/pages/page-reads';
import { translate } from '../../../../global/translations/translate';
import { closeModal } from '../../../../global/ui/modals';
import { containsText } from '../../../../global/utils/texts';

/**
 * An organisation that states no number of seats left counts as unlimited and gets "primary".
 * Otherwise 0 gives "danger", 1 and 2 give "warning", and 3 or more "primary".
 */
function seatColor({ totalRedemptionsLeft = Number.POSITIVE_INFINITY }: LoadedOrganization) {
  if (totalRedemptionsLeft < 1) return 'danger';
  return totalRedemptionsLeft < 3 ? 'warning' : 'primary';
}

/** The organisations that the account may open, with their seats. */
@Component({ tag: 'kv-organizations-page', styleUrl: 'kv-organizations-page.css' })
export class KvOrganizationsPage {
  @Element() host!: HTMLElement;

  /** Staff choose among all organisations. */
  @Prop() kavoraAdmin = false;

  /**
   * Undefined until the read succeeds. An empty list is a valid answer and shows an empty list,
   * not the loading items.
   */
  @State() orgs?: LoadedOrganization[];
  @State() searchValue = '';

  private reads = new PageReads(this);

  componentWillLoad() {
    // The choice is made once, so kavoraAdmin must be set before the element loads; a later change
    // reads nothing.
    const read = this.kavoraAdmin ? getAllOrganizations : getMyOrganizations;
    // The promise is not returned, because Stencil would hold back the first render until it
    // settled. The header and the loading items appear at once instead.
    void this.reads.once('organizations', read, (orgs) => (this.orgs = orgs));
  }

  disconnectedCallback() {
    this.reads.end();
  }

  /** Loads the whole page anew, so that nothing of the former organisation stays. */
  private async selectOrg(orgId: string) {
    // The modal is closed first, as assigning the location discards the page and everything
    // waiting in it.
    await closeModal(this.host);
    window.location.assign(`/organization/${orgId}`);
  }

  render() {
    return (
      <Host>
        <ion-header>
          <ion-toolbar>
            <ion-buttons slot="start">
              <ion-button onClick={() => closeModal(this.host)}>{translate('CANCEL')}</ion-button>
            </ion-buttons>
            <ion-title>{translate('ORGANIZATIONS')}</ion-title>
          </ion-toolbar>
          <ion-toolbar>
            <kv-search-field
              placeholder={translate('SEARCH')}
              onKvSearch={({ detail }) => (this.searchValue = detail.text)}
            />
          </ion-toolbar>
        </ion-header>
        <ion-content>{this.renderList()}</ion-content>
      </Host>
    );
  }

  /**
   * The failure is checked first: after a failed read orgs is still undefined, and the second
   * check would show the loading items for good.
   */
  private renderList() {
    if (this.reads.hasFailed()) return <kv-load-failed onRetry={this.reads.retry} />;
    if (!this.orgs) return <kv-loading-items />;
    const shown = this.orgs.filter(({ name }) => containsText(name, this.searchValue));
    return <kv-virtual-scroll items={shown} renderItem={this.renderItem} />;
  }

  /**
   * An arrow function, since it is handed to the scroller as a bare function and still needs this
   * component for selectOrg. An organisation without a name shows its id.
   */
  private renderItem = (org: LoadedOrganization) => (
    <ion-item key={org.id} button detail onClick={() => this.selectOrg(org.id)}>
      <ion-label class="ion-text-nowrap">{org.name ?? org.id}</ion-label>
      <ion-chip slot="end" color={seatColor(org)}>
        {org.totalActivatedRedemptions ?? 0}/{org.totalAvailableRedemptions ?? 0}
      </ion-chip>
    </ion-item>
  );
}
