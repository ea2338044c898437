import { Component, Element, Host, h, Prop, State } from '@stencil/core';
import { today } from '../../../../global/clock/clock';
import { type Change, changesSince, isOvertaken } from '../../../../global/cloud/changes';
import {
  type AssignmentMember,
  type EditedAssignment,
  listenAssignmentMembers,
  type StudentChanges,
  saveAssignment,
} from '../../../../global/organizations/assignments';
import type { Group } from '../../../../global/organizations/groups';
import { memberName } from '../../../../global/organizations/member-lists';
import { getOrgMembers, type OrgMember } from '../../../../global/organizations/org-members';
import { PageReads } from '../../../../global/pages/page-reads';
import { formatDate } from '../../../../global/translations/dates';
import { translate } from '../../../../global/translations/translate';
import { confirmAction, showAlert } from '../../../../global/ui/alert';
import { askBeforeDiscarding } from '../../../../global/ui/ask-before-discarding';
import { whileLoading } from '../../../../global/ui/loading';
import { closeModal, presentModal } from '../../../../global/ui/modals';
import { deepEqual } from '../../../../global/utils/records';
import { appStore } from '../../../../stores/app-store';
import { DateField } from '../../../shared/inputs/date-field/date-field';
import { finishTyping } from '../../../shared/inputs/form/finish-typing';
import { FormSection, LinkRow, NumberField, submitting, TextField } from '../../../shared/inputs/form/form';
import { renderRemoveButton } from '../../../shared/lists/reorder-list/reorder-list';
import { renderWithInfo } from '../portal-page/info-heading';
import { assignWarnings, progressColor, type Student, studentsAfter, withChosen } from './assignment-rules';
import { AssignmentWorkouts } from './assignment-workouts';

const NO_CHANGES: StudentChanges = { added: [], removed: [] };

/**
 * A teacher's editor of one assignment, the root of a modal's stack. Nothing changes before it is saved. Closes with the
 * status that was saved.
 */
@Component({ tag: 'assignment-modal', styleUrls: ['../../../shared/inputs/form/form.css', 'assignment-modal.css'] })
export class AssignmentModal {
  @Element() el!: HTMLElement;

  @Prop() assignment!: EditedAssignment;

  /** The class. */
  @Prop() group!: Group;

  @State() editAssignment!: EditedAssignment;

  /** Those whom the assignment has, also by a colleague's doing. Undefined until they are read. */
  @State() storedStudents?: Student[];
  @State() studentChanges = NO_CHANGES;
  @State() orgMembers?: OrgMember[];

  /** What the teacher's changes are told by. */
  private opened!: EditedAssignment;
  private reads = new PageReads(this);

  componentWillLoad() {
    const { assignmentId, assignDate } = this.assignment;
    this.opened = { ...this.assignment, assignDate: assignDate || today().toISOString() };
    this.editAssignment = this.opened;
    void this.reads.once(
      'members',
      () => getOrgMembers(this.group.orgId),
      (members) => (this.orgMembers = members),
    );
    if (!assignmentId) this.storedStudents = [];
    else
      this.reads.live<AssignmentMember[]>(
        'students',
        (...ears) => listenAssignmentMembers(assignmentId, ...ears),
        (students) => (this.storedStudents = students),
      );
    askBeforeDiscarding(
      this.el,
      () => !deepEqual(this.editAssignment, this.opened) || this.studentChanges !== NO_CHANGES,
    );
  }

  disconnectedCallback() {
    this.reads.end();
  }

  private edit(fields: Partial<EditedAssignment>) {
    this.editAssignment = { ...this.editAssignment, ...fields };
  }

  private get students() {
    return this.storedStudents && studentsAfter(this.storedStudents, this.studentChanges);
  }

  private chooseStudents(shown: Student[], chosen: Student[]) {
    this.studentChanges = withChosen(this.studentChanges, shown, chosen);
  }

  private async saveAs(status: 'draft' | 'published') {
    const { students, studentChanges } = this;
    if (!students || !finishTyping(this.el)) return;
    const edited = { ...this.editAssignment, status };
    const warnings = status === 'published' ? assignWarnings(edited, students) : [];
    for (const warning of warnings) await showAlert(translate('ASSIGNMENT_WARNING'), warning);
    if (warnings.length) return;

    const changes = changesSince(this.opened, edited);
    if (!(await this.mayReplaceWorkouts(changes))) return;
    // Counted anew whenever it may have changed: a colleague may have added others.
    const assignedCount = students.length;
    if (studentChanges !== NO_CHANGES) changes.push({ path: ['assignedCount'], value: assignedCount });
    const save = () => saveAssignment({ ...edited, assignedCount }, changes, studentChanges);
    if ((await whileLoading(save)) !== 'failed') await closeModal(this.el, status);
  }

  /** Their order is the teacher's, so the list is stored whole. Who keeps a colleague's goes on with that one. */
  private async mayReplaceWorkouts(changes: Change[]): Promise<boolean> {
    const { assignmentId } = this.assignment;
    const stored = appStore.getState()?.portal.assignments.find((other) => other.assignmentId === assignmentId);
    if (!assignmentId || !stored || !changes.some((change) => isOvertaken(change, stored))) return true;
    const { workouts } = stored;
    const isWanted = await confirmAction({
      header: translate('WORKOUTS_CHANGED_MEANWHILE'),
      message: translate('WORKOUTS_CHANGED_MEANWHILE_DESC'),
      confirm: translate('REPLACE'),
      cancel: translate('KEEP_THEIRS'),
      isDestructive: true,
    });
    // It is asked once.
    this.opened = { ...this.opened, workouts };
    if (!isWanted) this.edit({ workouts });
    return isWanted;
  }

  private saveDraft = submitting(() => this.saveAs('draft'));
  private assign = submitting(() => this.saveAs('published'));

  private editMembers = async () => {
    const { orgMembers = [], students = [], group } = this;
    const uids = new Set(students.map(({ uid }) => uid));
    const selectedMembers = orgMembers.filter(({ uid }) => uids.has(uid));
    const picked = await presentModal<{ selectedMembers: OrgMember[] }>(
      'kv-select-members-page',
      {
        selectGroupAllowed: false,
        headerTitle: translate('ADD_EDIT_MEMBERS'),
        orgMembers,
        orgId: group.orgId,
        selectedMembers,
        filterGroupId: group.id,
      },
      { cssClass: 'kv-large-modal' },
    );
    // Who has left the school isn't offered there, and stays.
    if (picked) this.chooseStudents(selectedMembers, picked.selectedMembers);
  };

  private renderSaveButtons() {
    const { status } = this.editAssignment;
    if (status === 'ended') return undefined;
    const isPublished = status === 'published';
    return [
      !isPublished && (
        <ion-button disabled={!this.students} onClick={this.saveDraft}>
          {translate('SAVE_DRAFT')}
        </ion-button>
      ),
      <ion-button color="primary" disabled={!this.students} onClick={this.assign}>
        {isPublished ? translate('UPDATE') : translate('ASSIGN')}
      </ion-button>,
    ];
  }

  private renderDetails({ title, description, assignDate, dueDate, requiredMinutes }: EditedAssignment) {
    return (
      <FormSection title={translate('DETAILS')}>
        <TextField
          label={translate('TITLE')}
          placeholder={translate('ENTER_TITLE')}
          value={title}
          onInput={(title) => this.edit({ title })}
        />
        <TextField
          label={translate('ASSIGNMENT_INSTRUCTIONS')}
          value={description}
          onInput={(description) => this.edit({ description })}
        />
        <DateField
          label={translate('EARLIEST_START_DATE')}
          value={formatDate(assignDate, 'yyyy-MM-dd')}
          onChange={(assignDate) => this.edit({ assignDate })}
        />
        <DateField
          label={translate('DUE_DATE')}
          value={dueDate || null}
          onChange={(dueDate) => this.edit({ dueDate })}
        />
        <NumberField
          label={translate('MINIMUM_REQUIRED_MINUTES')}
          value={requiredMinutes}
          onInput={(minutes = -1) => this.edit({ requiredMinutes: minutes >= 0 ? minutes : null })}
        >
          <ion-note slot="end">{translate('MINUTES')}</ion-note>
        </NumberField>
      </FormSection>
    );
  }

  private renderStudent = (student: Student) => {
    const name = memberName(student);
    const color = progressColor(this.editAssignment, student);
    return (
      <ion-item key={student.uid}>
        {renderRemoveButton(name, () => this.chooseStudents([student], []))}
        <ion-label>{name}</ion-label>
        {color && (
          <ion-chip slot="end" color={color}>
            {`${student.progressMinutes} / ${this.editAssignment.requiredMinutes ?? 0}`}
          </ion-chip>
        )}
      </ion-item>
    );
  };

  render() {
    const { editAssignment, students } = this;
    return (
      <Host>
        <ion-header>
          <ion-toolbar>
            <ion-buttons slot="start">
              <ion-button onClick={() => closeModal(this.el)}>{translate('CANCEL')}</ion-button>
            </ion-buttons>
            <ion-title class="kv-editor-title">
              <div>{translate('ASSIGNMENT_S', 1)}</div>
            </ion-title>
            <ion-buttons slot="end">{this.renderSaveButtons()}</ion-buttons>
          </ion-toolbar>
        </ion-header>
        <ion-content>
          <div class="kv-form">
            {this.renderDetails(editAssignment)}
            <AssignmentWorkouts
              editor={this.el}
              workouts={editAssignment.workouts}
              onChange={(workouts) => this.edit({ workouts })}
            />
            <FormSection title={renderWithInfo(translate('ASSIGNED_STUDENTS'), [translate('ASSIGNED_STUDENTS_DESC')])}>
              {this.reads.hasFailed() && <kv-load-failed key="failed" onRetry={this.reads.retry} />}
              {students?.map(this.renderStudent)}
              <LinkRow
                icon="person-add-outline"
                label={translate('SELECT_STUDENTS')}
                disabled={!students || !this.orgMembers}
                onClick={this.editMembers}
              />
            </FormSection>
          </div>
        </ion-content>
      </Host>
    );
  }
}
