/*
 * Lists a student's assignments from the store, split into current and past, each with its due
 * date and minutes done. The store mapping fills three state fields, and these choose between the
 * lists, a loading placeholder and a failure notice with a retry. Connecting does not request the
 * assignments; the retry is what dispatches that action here. A current assignment opens in a
 * modal, while a past one is there to be read.
 */
import { Component, Host, h, State } from '@stencil/core';
import { setUserAssignments } from '../../../actions/assignments';
import { isCurrentAssignment } from '../../../global/organizations/assignment-dates';
import type { Assignment } from '../../../global/organizations/organization';
import { formatDate } from '../../../global/translations/dates';
import { translate } from '../../../global/translations/translate';
import { presentStackModal } from '../../../global/ui/modals';
import { appStore } from '../../../stores/app-store';
import { FormSection } from '../../shared/inputs/form/form';
import { renderMenuHeader } from '../../shared/page-frames/menu-header/menu-header';

/** What a student's teachers have assigned, and how far the student has come. */
@Component({
  tag: 'kv-user-assignments-page',
  styleUrls: ['../../shared/inputs/form/form.css', 'kv-user-assignments-page.css'],
})
export class KvUserAssignmentsPage {
  /**
   * These three mirror the store and are not set elsewhere in the component. The defaults stand
   * for a load still under way, so the first thing to show is the placeholder.
   */
  @State() assignments: Assignment[] = [];
  @State() isLoaded = false;
  @State() hasFailed = false;

  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ userAssignments }) => ({
      assignments: userAssignments.assignments,
      isLoaded: userAssignments.isLoaded,
      hasFailed: Boolean(userAssignments.hasFailed),
    }));
  }

  disconnectedCallback() {
    // Ends the subscription made on connecting, so that a removed page no longer receives state.
    // Connecting again makes a new one.
    this.releaseStore?.();
  }

  /**
   * Called while nothing is loaded. Once isLoaded is true the lists are shown even if hasFailed is
   * true as well, so a later failure does not take them away.
   */
  private renderWaiting() {
    // The store is looked up at the moment of the tap, and without one the retry does nothing.
    const retry = () => appStore.getStore()?.dispatch(setUserAssignments());
    return this.hasFailed ? <kv-load-failed onRetry={retry} /> : <kv-loading-items />;
  }

  render() {
    const { assignments } = this;
    // Filtering keeps the store's order within both lists. The split is worked out at each render,
    // so it is not renewed by the mere passing of time.
    const current = assignments.filter(isCurrentAssignment);
    const past = assignments.filter((assignment) => !isCurrentAssignment(assignment));
    return (
      <Host>
        {renderMenuHeader(translate('MY_ASSIGNMENTS'))}
        <ion-content>
          {this.isLoaded ? (
            <div class="kv-form">
              <FormSection title={translate('CURRENT_ASSIGNMENTS')}>{renderAssignments(current, true)}</FormSection>
              <FormSection title={translate('PAST_ASSIGNMENTS')}>{renderAssignments(past, false)}</FormSection>
            </div>
          ) : (
            this.renderWaiting()
          )}
        </ion-content>
      </Host>
    );
  }
}

/**
 * A tap beside the modal does not close it, so leaving goes through the modal's own buttons.
 */
const openUserAssignmentModal = (assignment: Assignment) =>
  presentStackModal('kv-user-assignment-modal', { assignment }, { cssClass: 'kv-large-modal', backdropDismiss: false });

/**
 * An empty list gives one row that says so, which keeps the section from standing there with a
 * bare title.
 */
function renderAssignments(assignments: Assignment[], areCurrent: boolean) {
  if (assignments.length) return assignments.map((assignment) => renderAssignment(assignment, areCurrent));
  return (
    <ion-item key="none">
      <ion-label color="medium">{translate('NO_ASSIGNMENTS_HERE')}</ion-label>
    </ion-item>
  );
}

function renderAssignment(assignment: Assignment, isCurrent: boolean) {
  const { assignmentId, title, assignDate, dueDate, progressMinutes = 0 } = assignment;
  // A missing requirement counts as 0 minutes. With no progress either, the row reads 0/0 and
  // counts as fulfilled, since 0 >= 0.
  const requiredMinutes = assignment.requiredMinutes ?? 0;
  // Too few minutes are marked as a failure just for past assignments, as a current one can still
  // be finished. At 45/60 a past row is in the danger colour and a current one has no colour; at
  // 60/60 both show success.
  const unfinishedColor = isCurrent ? undefined : 'danger';
  // The handler sits on past rows too, so it checks isCurrent itself; button={false} merely takes
  // away the look and role of a button.
  return (
    <ion-item key={assignmentId} button={isCurrent} onClick={() => isCurrent && openUserAssignmentModal(assignment)}>
      <ion-label>
        <strong>{title || translate('UNTITLED_ASSIGNMENT')}</strong>
        {isCurrent && (
          <div class="kv-quiet">
            {translate('EARLIEST_START')}:&nbsp;{formatDate(assignDate, 'MMM d, yyyy')}
          </div>
        )}
        <div class="kv-quiet">
          {translate('DUE')}:&nbsp;{formatDate(dueDate, 'MMM d, yyyy')}
        </div>
      </ion-label>
      <div slot="end" class="progress">
        <strong>
          <ion-text color={progressMinutes >= requiredMinutes ? 'success' : unfinishedColor}>
            {`${progressMinutes}/${requiredMinutes}`}
          </ion-text>
        </strong>
        <span class="kv-quiet">{translate('MINUTES')}</span>
      </div>
    </ion-item>
  );
}
