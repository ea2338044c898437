/*
 * Shows the signed-in teacher the classes they own in the open organisation, with the assignments
 * of the chosen segment under each. The store supplies `userUid` and `assignments`, and a live
 * read supplies the groups. `portal.open` hands over the organisation, then starts that read and
 * the fetch that fills the store; `render` stays loading until both have answered. Tapping a row
 * opens the assignment modal, whose answer can move the page to another segment.
 */
import { Component, h, State } from '@stencil/core';
import { getOrgAssignments } from '../../../../actions/organizations';
import { type Group, groupsOwnedBy, listenOrgGroups } from '../../../../global/organizations/groups';
import type { Assignment, AssignmentStatus } from '../../../../global/organizations/organization';
import { formatDate } from '../../../../global/translations/dates';
import { translate } from '../../../../global/translations/translate';
import { presentStackModal } from '../../../../global/ui/modals';
import { appStore } from '../../../../stores/app-store';
import { PortalPage } from '../portal-page/portal-page';
import { shownStatus } from './assignment-rules';

/** A teacher's assignments, class by class. */
@Component({ tag: 'kv-assignments-page', styleUrl: 'kv-assignments-page.css' })
export class KvAssignmentsPage {
  @State() userUid!: string | null;
  /**
   * An empty list can also mean that nothing has been fetched yet, so `render` goes by
   * `isListening` instead.
   */
  @State() assignments: Assignment[] = [];
  @State() groups?: Group[];
  /** The store's assignments are this organisation's. */
  @State() isListening = false;

  /** Nothing until the teacher has chosen a segment. */
  @State() status?: AssignmentStatus;

  private portal = new PortalPage(this);
  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ auth, portal }) => ({
      userUid: auth.user.uid,
      assignments: portal.assignments,
    }));
    // Both fields are cleared before the reads start, so the page shows loading rather than what
    // an earlier run left behind.
    this.portal.open(({ id }) => {
      this.groups = undefined;
      this.isListening = false;
      this.portal.live<Group[]>(
        'classes',
        (...ears) => listenOrgGroups(id, ...ears),
        (groups) => (this.groups = groups),
      );
      // `reject` goes to the action as its second argument, so a failure reported through it
      // rejects this promise, while the end of the dispatch resolves it.
      const listening = () =>
        new Promise((resolve, reject) => appStore.getStore()?.dispatch(getOrgAssignments(id, reject)).then(resolve));
      void this.portal.once('assignments', listening, () => (this.isListening = true));
    });
  }

  disconnectedCallback() {
    this.releaseStore?.();
    this.portal.close();
  }

  private async createEditAssignment(group: Group, assignment?: Assignment) {
    const look = { cssClass: 'kv-large-modal', backdropDismiss: false };
    const saved = await presentStackModal<AssignmentStatus>('assignment-modal', { assignment, group }, look);
    // Where it stands now: the list of drafts would look as if it were lost.
    if (saved && saved !== this.shownSegment) this.status = saved;
  }

  /**
   * The default lives here and not in `status`, because `renderClass` must tell drafts shown by
   * default from drafts the teacher picked.
   */
  private get shownSegment() {
    return this.status ?? 'draft';
  }

  private renderAssignment(group: Group, assignment: Assignment) {
    const { assignmentId, title, dueDate } = assignment;
    // With no `assignedCount` and three `assignedMembers` this is 3. With neither it is undefined
    // and the line is left out, but a count of 0 is still shown.
    const assignedCount = assignment.assignedCount ?? assignment.assignedMembers?.length;
    return (
      <ion-item key={assignmentId} button detail onClick={() => this.createEditAssignment(group, assignment)}>
        <ion-label>
          {title || translate('UNTITLED_ASSIGNMENT')}
          {assignedCount !== undefined && (
            <div class="kv-quiet">{translate('ASSIGNED_TO_STUDENTS', { count: assignedCount })}</div>
          )}
        </ion-label>
        {dueDate && (
          <span slot="end" class="due">
            {translate('DUE')} &nbsp;{formatDate(dueDate, 'MMM d, yyyy')}
          </span>
        )}
      </ion-item>
    );
  }

  /**
   * An arrow field, because `render` passes it unbound to `map` and it needs `this`.
   */
  private renderClass = (group: Group) => {
    // The spread leaves the store's records as they are. The status has to be worked out before
    // the filter, which compares it with the segment, and the modal later gets this copy with the
    // worked-out status.
    const assignments = this.assignments
      .map((assignment) => ({ ...assignment, status: shownStatus(assignment, !this.status) }))
      .filter(({ groupId, status }) => groupId === group.id && status === this.shownSegment);
    return (
      <section key={group.id}>
        <h2 class="kv-section-title">{group.name}</h2>
        <ion-list class="kv-portal-list">
          {assignments.map((assignment) => this.renderAssignment(group, assignment))}
          <ion-item key="create" class="create" button detail={false} onClick={() => this.createEditAssignment(group)}>
            <ion-icon slot="start" name="add-circle" aria-hidden="true" />
            <ion-label>{translate('CREATE_ASSIGNMENT')}</ion-label>
          </ion-item>
        </ion-list>
      </section>
    );
  };

  private renderNoClass() {
    const href = this.portal.path('/groups');
    return (
      <div class="no-class">
        <kv-zero-state labelText={translate('ASSIGNMENTS_NEED_CLASS')}>
          <img slot="icon" src="/assets/img/no_assignments.png" alt="" width="240" height="180" />
        </kv-zero-state>
        <ion-button href={href}>{translate('CREATE_NEW_CLASS')}</ion-button>
        <ion-button href={href} fill="outline">
          {translate('CLAIM_EXISTING_CLASS')}
        </ion-button>
      </div>
    );
  }

  render() {
    // Groups that arrive before the assignments are held back; otherwise the classes would appear
    // with empty lists.
    const groups = this.isListening ? this.groups : undefined;
    const classes = groupsOwnedBy(groups ?? [], this.userUid);
    const toolbars = classes.length > 0 && (
      <ion-toolbar>
        <ion-segment
          value={this.shownSegment}
          onIonChange={({ detail }) => (this.status = detail.value as AssignmentStatus)}
        >
          <ion-segment-button value="draft">{translate('DRAFT', 2)}</ion-segment-button>
          <ion-segment-button value="published">{translate('ASSIGNED')}</ion-segment-button>
          <ion-segment-button value="ended">{translate('PAST')}</ion-segment-button>
        </ion-segment>
      </ion-toolbar>
    );
    // An empty array is truthy, so a teacher without a class gets `renderNoClass`, while missing
    // groups give no content at all.
    return this.portal.render(
      { title: translate('ASSIGNMENTS'), toolbars, isLoading: !groups },
      () => groups && (classes.length ? classes.map(this.renderClass) : this.renderNoClass()),
    );
  }
}
