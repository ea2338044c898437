/*
 * Lets the administrator tick people from other organisations and makes them admins of this one.
 * Candidates are read once the element is connected, while the organisation itself follows the
 * store, so seats and editors stay current as the page is open. Ticks are kept apart from the
 * editors, and chosenUids combines the two: the footer, the question before discarding and the
 * saving all rely on it. Saving checks the seats first and closes the page unless the request
 * failed.
 */
import { Component, Element, Host, h, Prop, State } from '@stencil/core';
import { hasSeatsForExternalAdmins, showLimitAlert } from '../../../../../global/organizations/admin-seats';
import { matchesMemberSearch } from '../../../../../global/organizations/member-lists';
import { getMembersByUid } from '../../../../../global/organizations/org-members';
import type { LoadedOrganization } from '../../../../../global/organizations/organization';
import {
  addOrgEditors,
  getMyOrganizations,
  getOrganizationsOfAdmins,
} from '../../../../../global/organizations/organizations';
import { PageReads } from '../../../../../global/pages/page-reads';
import { translate } from '../../../../../global/translations/translate';
import { askBeforeDiscarding } from '../../../../../global/ui/ask-before-discarding';
import { whileLoading } from '../../../../../global/ui/loading';
import { closeModal } from '../../../../../global/ui/modals';
import { THEME_COLOR_NAMES } from '../../../../../global/ui/theme-colors';
import { appStore } from '../../../../../stores/app-store';
import { renderCancelToolbar, renderMemberSearch, renderNobody, renderPickRow } from '../people-parts';
import { withTicks } from '../ticks';
import { type Candidate, listCandidates } from './admin-candidates';

/** Makes admins of people from the organisations that the administrator also manages. */
@Component({ tag: 'add-org-admins-page', styleUrls: ['../people-parts.css', 'add-org-admins-page.css'] })
export class AddOrgAdminsPage {
  @Element() el!: HTMLElement;

  /** The organisation that gets the admins. It follows the portal's: a colleague may take the seats meanwhile. */
  @Prop({ mutable: true }) org!: LoadedOrganization;

  /** Staff choose from the organisations that this one's admins manage. */
  @Prop() kavoraAdmin = false;

  /**
   * The organisations are kept beside the candidates because each row needs them for the name and
   * colour of its badge. Undefined means not read yet.
   */
  @State() found?: { orgs: LoadedOrganization[]; candidates: Candidate[] };
  /**
   * Never changed in place: Stencil renders again only when the field gets a new set, which is why
   * withTicks returns one to assign.
   */
  @State() ticked: ReadonlySet<string> = new Set();
  @State() searchValue = '';

  private reads = new PageReads(this);
  private releaseStore?: () => void;

  componentWillLoad() {
    // The function is asked at the time of closing, so ticking someone and unticking them again
    // leaves nothing to ask about.
    askBeforeDiscarding(this.el, () => this.chosenUids.length > 0);
  }

  connectedCallback() {
    // The portal's organisation is taken over only if it is the same one. Should the portal move
    // to another, this page keeps its own and does not add the admins there. The org prop must be
    // set before the element is connected, as its id is read here.
    this.releaseStore = appStore.mapStateToProps(this, ({ portal }) => ({
      org: portal.org.id === this.org.id ? (portal.org as LoadedOrganization) : this.org,
    }));
    void this.reads.once('candidates', this.readCandidates, (found) => (this.found = found));
  }

  /**
   * Undoes both halves of connectedCallback. A reconnected element subscribes and asks for the
   * candidates again.
   */
  disconnectedCallback() {
    this.releaseStore?.();
    this.reads.end();
  }

  private readCandidates = async () => {
    // Staff start from this organisation's editors, others from the organisations they manage
    // themselves.
    const orgs = await (this.kavoraAdmin ? getOrganizationsOfAdmins(this.org.editors) : getMyOrganizations());
    // The members can be read only after the organisations, whose ids they are asked for by.
    const membersByUid = await getMembersByUid(orgs.map(({ id }) => id));
    return { orgs, candidates: listCandidates(this.org, orgs, membersByUid) };
  };

  /** Whom a colleague has made an admin meanwhile takes no further seat. */
  private get chosenUids() {
    // The ticks themselves stay untouched. With A and B ticked and A made an editor by a
    // colleague, this yields only B, so one seat is needed instead of two.
    return [...this.ticked].filter((uid) => !this.org.editors?.includes(uid));
  }

  private saveNewAdmins = async () => {
    // The getter is evaluated once here, so the number checked against the seats and the list sent
    // are the same even if the organisation changes during the request.
    const { org, chosenUids } = this;
    // Checked only now because seats may have gone since the ticks were set. The page closes
    // before the alert appears, and the ticks are given up with it.
    if (!hasSeatsForExternalAdmins(org, chosenUids.length)) {
      await closeModal(this.el);
      return showLimitAlert();
    }
    const outcome = await whileLoading(() => addOrgEditors(org.id, chosenUids));
    // After a failure the page stays with its ticks, so that the administrator can press the
    // button again.
    if (outcome !== 'failed') await closeModal(this.el);
  };

  private renderCandidate(candidate: Candidate, orgs: LoadedOrganization[]) {
    const { uid, orgId, isAdmin } = candidate;
    // An existing editor appears as picked but disabled: the row shows the state, and this page
    // cannot take the right away.
    const isEditor = this.org.editors?.includes(uid);
    // The position among the organisations picks the badge's colour and starts over when the names
    // run out: with 8 names, position 9 would take the one at index 1. A candidate whose
    // organisation is not in the list gets -1, which finds neither a name nor a colour, so the
    // badge reads as external.
    const place = orgs.findIndex(({ id }) => id === orgId);
    // The present state of the tick is looked up at the click, not when the row was drawn.
    const toggle = () => (this.ticked = withTicks(this.ticked, [uid], !this.ticked.has(uid)));
    return renderPickRow({ isPicked: isEditor || this.ticked.has(uid), disabled: isEditor, toggle }, [
      <kv-member-name class="person" member={candidate} nameSort="firstName" />,
      isAdmin && (
        <span class="star" role="img" aria-label={translate('ADMIN_ELSEWHERE')} title={translate('ADMIN_ELSEWHERE')}>
          <ion-icon name="star" aria-hidden="true" />
        </span>
      ),
      <ion-badge color={THEME_COLOR_NAMES[place % THEME_COLOR_NAMES.length]}>
        {orgs[place]?.name || translate('EXTERNAL')}
      </ion-badge>,
    ]);
  }

  /**
   * The order of the checks matters. After a failure found is still undefined, and without
   * candidates there are no rows, so each earlier state would otherwise pass for a later one.
   */
  private renderList(rows: Candidate[]) {
    const { found, searchValue } = this;
    if (this.reads.hasFailed()) return <kv-load-failed onRetry={this.reads.retry} />;
    if (!found) return <kv-loading-items />;
    if (!rows.length) {
      // A search without hits and an organisation without candidates both give no rows; only the
      // search text tells them apart.
      return renderNobody(
        searchValue ? translate('NO_MEMBERS_SEARCH', { search: searchValue }) : translate('NO_MEMBERS_IN_ORG'),
      );
    }
    return (
      <kv-virtual-scroll
        items={rows}
        renderItem={(candidate: Candidate) => this.renderCandidate(candidate, found.orgs)}
      />
    );
  }

  render() {
    const chosenCount = this.chosenUids.length;
    // The search narrows the rows but not the ticks. Someone ticked and then filtered out still
    // counts in the footer and is saved with the rest.
    const rows = (this.found?.candidates ?? []).filter((candidate) => matchesMemberSearch(candidate, this.searchValue));
    return (
      <Host>
        <ion-header>
          {renderCancelToolbar(translate('ADMIN_ACCESS_TO', { name: this.org.name }), () => closeModal(this.el))}
          <ion-toolbar hidden={!this.found}>
            {renderMemberSearch(this.searchValue, rows.length, (term) => (this.searchValue = term))}
          </ion-toolbar>
        </ion-header>
        <ion-content>{this.renderList(rows)}</ion-content>
        {chosenCount > 0 && (
          <ion-footer>
            <ion-toolbar>
              <ion-title>{translate('ADD_TICKED_ADMINS', chosenCount)}</ion-title>
              <ion-button slot="end" class="ion-margin-end" color="secondary" onClick={this.saveNewAdmins}>
                {translate('YES')}
              </ion-button>
            </ion-toolbar>
          </ion-footer>
        )}
      </Host>
    );
  }
}
