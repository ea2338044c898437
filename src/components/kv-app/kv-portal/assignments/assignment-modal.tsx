import { Component, Element, Host, h, Prop, State } from '@stencil/core';
import { today } from '../../../../global/clock/clock';
import type { WriteOutcome } from '../../../../global/cloud/settle-write';
import { type EditedAssignment, getAssignmentMembers } from '../../../../global/organizations/assignments';
import type { Group } from '../../../../global/organizations/groups';
import { memberName } from '../../../../global/organizations/member-lists';
import { getOrgMembers, type OrgMember } from '../../../../global/organizations/org-members';
import { PageReads } from '../../../../global/pages/page-reads';
import { formatDate } from '../../../../global/translations/dates';
import { translate } from '../../../../global/translations/translate';
import { showAlert } from '../../../../global/ui/alert';
import { whileLoading } from '../../../../global/ui/loading';
import { closeModal, presentModal } from '../../../../global/ui/modals';
import { DateField } from '../../../shared/inputs/date-field/date-field';
import { finishTyping } from '../../../shared/inputs/form/finish-typing';
import { FormSection, LinkRow, NumberField, submitting, TextField } from '../../../shared/inputs/form/form';
import { renderRemoveButton } from '../../../shared/lists/reorder-list/reorder-list';
import { renderWithInfo } from '../portal-page/info-heading';
import { assignWarnings, progressColor, type Student, withStudents } from './assignment-rules';
import { AssignmentWorkouts } from './assignment-workouts';

/** A teacher's editor of one assignment, the root of a modal's stack. Nothing changes before it is saved. */
@Component({ tag: 'assignment-modal', styleUrls: ['../../../shared/inputs/form/form.css', 'assignment-modal.css'] })
export class AssignmentModal {
  @Element() el!: HTMLElement;

  @Prop() assignment!: EditedAssignment;

  /** The class. */
  @Prop() group!: Group;

  /** Stores the edited record. The editor stays open when that fails. */
  @Prop() save!: (edited: EditedAssignment) => Promise<WriteOutcome> | undefined;

  @State() editAssignment!: EditedAssignment;

  /** Undefined until they are read. */
  @State() students?: Student[];

  private orgMembers: OrgMember[] = [];
  private storedStudents: Student[] = [];
  private reads = new PageReads(this);

  componentWillLoad() {
    const { assignmentId, assignDate } = this.assignment;
    this.editAssignment = { ...this.assignment, assignDate: assignDate || today().toISOString() };
    void this.reads.once(
      'students',
      () => Promise.all([getOrgMembers(this.group.orgId), assignmentId ? getAssignmentMembers(assignmentId) : []]),
      ([members, students]) => {
        this.orgMembers = members;
        this.storedStudents = students;
        this.students = students;
      },
    );
  }

  disconnectedCallback() {
    this.reads.end();
  }

  private edit(fields: Partial<EditedAssignment>) {
    this.editAssignment = { ...this.editAssignment, ...fields };
  }

  private async saveAs(status: 'draft' | 'published') {
    if (!this.students || !finishTyping(this.el)) return;
    const edited = withStudents({ ...this.editAssignment, status }, this.students, this.storedStudents);
    const warnings = status === 'published' ? assignWarnings(edited) : [];
    for (const warning of warnings) await showAlert(translate('ASSIGNMENT_WARNING'), warning);
    if (!warnings.length && (await whileLoading(() => this.save(edited))) !== 'failed') await closeModal(this.el);
  }

  private saveDraft = submitting(() => this.saveAs('draft'));
  private assign = submitting(() => this.saveAs('published'));

  private editMembers = async () => {
    const { orgMembers, group } = this;
    const uids = new Set(this.students?.map(({ uid }) => uid));
    const picked = await presentModal<{ selectedMembers: OrgMember[] }>(
      'kv-select-members-page',
      {
        selectGroupAllowed: false,
        headerTitle: translate('ADD_EDIT_MEMBERS'),
        orgMembers,
        orgId: group.orgId,
        selectedMembers: orgMembers.filter(({ uid }) => uids.has(uid)),
        filterGroupId: group.id,
      },
      { cssClass: 'kv-large-modal' },
    );
    if (!picked) return;
    // Who had the assignment already keeps the minutes that are shown.
    this.students = picked.selectedMembers.map((member) => ({
      ...this.storedStudents.find(({ uid }) => uid === member.uid),
      ...member,
    }));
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
        {renderRemoveButton(name, () => (this.students = this.students?.filter(({ uid }) => uid !== student.uid)))}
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
                disabled={!students}
                onClick={this.editMembers}
              />
            </FormSection>
          </div>
        </ion-content>
      </Host>
    );
  }
}
