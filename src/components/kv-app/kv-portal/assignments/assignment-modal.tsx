/*
 * Edits one assignment and its students in a modal and writes both when the teacher saves. The
 * fields go through a document edit, whose record is copied into state for rendering; the students
 * are kept as stored entries plus a separate set of unsaved changes. Live reads may update either
 * side while the modal is open without wiping the teacher's changes. Saving writes the document
 * first, then the students one by one, then corrects the count if some were refused, and closes.
 * An assignment that is over uses the same view with its edit handlers left out.
 */
import { Component, Element, Host, h, Prop, State } from '@stencil/core';
import { today } from '../../../../global/clock/clock';
import { DocumentEdit } from '../../../../global/cloud/document-edit';
import {
  type AssignmentMember,
  createAssignmentDoc,
  type EditedAssignment,
  listenAssignmentMembers,
  removeAssignmentMember,
  type StudentChanges,
  saveAssignmentMember,
  toAssignment,
} from '../../../../global/organizations/assignments';
import type { Group } from '../../../../global/organizations/groups';
import { DEFAULT_NAME_SORT, memberName } from '../../../../global/organizations/member-lists';
import { getOrgMembers, type OrgMember } from '../../../../global/organizations/org-members';
import type { Assignment } from '../../../../global/organizations/organization';
import { PageReads } from '../../../../global/pages/page-reads';
import { formatDate } from '../../../../global/translations/dates';
import { translate } from '../../../../global/translations/translate';
import { showAlert } from '../../../../global/ui/alert';
import { askBeforeDiscarding } from '../../../../global/ui/ask-before-discarding';
import { whileLoading } from '../../../../global/ui/loading';
import { closeModal, presentModal } from '../../../../global/ui/modals';
import { deepEqual } from '../../../../global/utils/records';
import { DateField } from '../../../shared/inputs/date-field/date-field';
import { finishTyping } from '../../../shared/inputs/form/finish-typing';
import { FormSection, LinkRow, NumberField, submitting, TextField } from '../../../shared/inputs/form/form';
import { renderRemoveButton } from '../../../shared/lists/reorder-list/reorder-list';
import { sortPeople } from '../people/kv-sort-name-popover/name-sort';
import { writeEach } from '../people/write-each';
import { renderWithInfo } from '../portal-page/info-heading';
import {
  assignWarnings,
  newAssignment,
  progressColor,
  type Student,
  studentsAfter,
  withChosen,
} from './assignment-rules';
import { AssignmentWorkouts } from './assignment-workouts';

/**
 * Compared by identity to tell whether students were touched, so it must be neither mutated nor
 * copied as a starting value.
 */
const NO_CHANGES: StudentChanges = { added: [], removed: [] };

/**
 * A teacher's editor of one assignment, the root of a modal's stack. Nothing changes before it is saved. Closes with the
 * status that was saved.
 */
@Component({ tag: 'assignment-modal', styleUrls: ['../../../shared/inputs/form/form.css', 'assignment-modal.css'] })
export class AssignmentModal {
  @Element() el!: HTMLElement;

  /** Without one the teacher begins a new one. */
  @Prop() assignment?: Assignment;

  /** The class. */
  @Prop() group!: Group;

  /** As it is stored, with the teacher's unsaved changes. */
  @State() editAssignment!: EditedAssignment;

  /** Those whom the assignment has, also by a colleague's doing. Undefined until they are read. */
  @State() storedStudents?: Student[];
  /**
   * Relative to `storedStudents`, never merged into it, so a new reading of the stored ones keeps
   * what the teacher has picked.
   */
  @State() studentChanges = NO_CHANGES;
  @State() orgMembers?: OrgMember[];

  private work!: DocumentEdit<EditedAssignment>;
  private reads = new PageReads(this);

  componentWillLoad() {
    // The status comes from the assignment as it was passed in. 'ended' is worked out and not
    // stored, so `shown` has to lay it over each record, or `isOver` would turn false with the
    // next reading.
    const { assignmentId, status } = this.assignment ?? {};
    const { orgId, id } = this.group;
    // Taken once, so that each pass through `shown` fills an empty start date with the same
    // moment. A fresh one each time would make an untouched record look edited.
    const assignDate = today().toISOString();
    /** With what is shown where nothing is stored. One that is over stays so while it is open. */
    const shown = (assignment: EditedAssignment): EditedAssignment => ({
      ...newAssignment(orgId, id),
      ...toAssignment(assignment),
      assignDate: assignment.assignDate || assignDate,
      ...(status === 'ended' && { status }),
    });
    // Rendering depends on state, and a change inside `work` is not seen by Stencil. This is the
    // one place where `editAssignment` is set.
    const changed = () => (this.editAssignment = this.work.record);
    this.work = new DocumentEdit(this.assignment ?? newAssignment(orgId, id), {
      collection: 'assignments',
      idField: 'assignmentId',
      shown,
      create: (made, options) => createAssignmentDoc(made as Assignment, options),
      changed,
    });
    // Needed before the first render, which reads the record's fields without checking that it is
    // there.
    changed();

    // Not awaited, so the modal opens at once. Until the members are there, the link for selecting
    // students stays disabled and names come from the students' entries.
    void this.reads.once(
      'members',
      () => getOrgMembers(orgId),
      (members) => (this.orgMembers = members),
    );
    // Only an assignment with an id has something to listen to. A new one gets an empty list of
    // students instead; left undefined, it would keep the save buttons disabled for good.
    if (assignmentId) {
      // The empty handler is intended: what `work` hears reaches the view through `changed`.
      this.reads.live<unknown>(
        'assignment',
        (...ears) => this.work.listen(...ears),
        () => {},
      );
      // Each reading replaces the stored students as a whole; the unsaved changes are laid over
      // them again on the next access to `students`.
      this.reads.live<AssignmentMember[]>(
        'students',
        (...ears) => listenAssignmentMembers(assignmentId, ...ears),
        (students) => (this.storedStudents = students),
      );
    } else this.storedStudents = [];
    // Stands in for the stored record as long as there is none, so that a new assignment nobody
    // has touched closes without a question.
    const opened = this.work.record;
    askBeforeDiscarding(
      this.el,
      () => !deepEqual(this.work.record, this.work.stored ?? opened) || this.studentChanges !== NO_CHANGES,
    );
  }

  disconnectedCallback() {
    // Ends the live reads along with the modal.
    this.reads.end();
  }

  /** Nothing of it can be saved any more. */
  private get isOver() {
    return this.editAssignment.status === 'ended';
  }

  /** What a field does with its new value. Without it, the field is only to be read. */
  private edit<Field extends keyof EditedAssignment>(field: Field) {
    // Returning undefined is what makes a field read-only, and it also switches the workouts'
    // section to its plain list. Callers that wrap the handler must pass the undefined on.
    return this.isOver ? undefined : (value: EditedAssignment[Field]) => void this.work.change({ [field]: value });
  }

  private get students() {
    // Undefined until the stored students are read, which is different from an empty list: the
    // buttons and `saveAs` wait for it.
    return this.storedStudents && studentsAfter(this.storedStudents, this.studentChanges);
  }

  private chooseStudents(shown: Student[], chosen: Student[]) {
    // `shown` is what the teacher had in view and `chosen` what is left of it. Students outside
    // `shown` are not touched, so removing one person passes just that person and an empty list.
    this.studentChanges = withChosen(this.studentChanges, shown, chosen);
  }

  /**
   * Order matters here: typing is finished before the record is checked, the document is saved
   * before the students, and the modal closes last. Each early return leaves it open with the
   * edits in place.
   */
  private async saveAs(status: 'draft' | 'published') {
    const { students, work } = this;
    // Without the stored students the count below would be wrong, so nothing is saved before they
    // are read.
    if (!students || !finishTyping(this.el)) return;
    // A draft may be incomplete; the conditions apply to publishing, and again to each update of
    // what is published.
    const warnings = status === 'published' ? assignWarnings(work.record, students) : [];
    // One alert after the other: each is awaited before the next opens.
    for (const warning of warnings) await showAlert(translate('ASSIGNMENT_WARNING'), warning);
    if (warnings.length) return;

    // Holds just what differs from the stored record. With a stored draft of 2 students,
    // publishing it with 3 gives both fields; publishing again with the same 3 gives none. When
    // nothing is stored yet, both are written.
    const step = (): Partial<EditedAssignment> => ({
      ...(status !== work.stored?.status && { status }),
      // Two teachers who add students in the same moment each count their own; the next save sees them all.
      ...(students.length !== work.stored?.assignedCount && { assignedCount: students.length }),
    });
    if ((await whileLoading(() => work.save({ step }))) === 'failed') return;
    // The students' entries are written under the id of the document, so that has to be saved by
    // now.
    await this.saveStudents();
    await closeModal(this.el, status);
  }

  /** Each for themselves: one who has just left the school holds up none of the others, and isn't counted. */
  private async saveStudents() {
    const { added, removed } = this.studentChanges;
    // Removals go before additions, and the students who could not be written come back as the
    // result.
    const refused = await writeEach(
      [...removed, ...added],
      (batch, student) => {
        // Looks the student up by reference, which works because the batch is made from these same
        // objects.
        const write = removed.includes(student) ? removeAssignmentMember : saveAssignmentMember;
        write(batch, student, this.work.id ?? '');
      },
      { nameOf: memberName, isChecked: true },
    );
    if (!refused.length) return;
    const isWritten = (student: Student) => !refused.includes(student);
    // Takes the refused ones out of the changes, so that `students` describes what was really
    // written. With 5 stored, 2 added and 1 of those refused, the document was saved with 7 and is
    // now corrected to 6. A refused removal raises the count again in the same way.
    this.studentChanges = { added: added.filter(isWritten), removed: removed.filter(isWritten) };
    // The count is read inside the function, after the changes above, and not from the list that
    // `saveAs` took earlier.
    await this.work.save({ step: () => ({ assignedCount: this.students?.length }) });
  }

  private saveDraft = submitting(() => this.saveAs('draft'));
  private assign = submitting(() => this.saveAs('published'));

  private editMembers = async () => {
    // The defaults cover lists that are not read yet; the link that leads here is disabled until
    // both are.
    const { orgMembers = [], students = [], group } = this;
    const uids = new Set(students.map(({ uid }) => uid));
    // The picker works with the school's members, so the students are matched to them by uid. With
    // students a, b and z, where z has left, it starts with a and b. If b and c are picked, c is
    // added, a is removed and z is untouched, because z was never in `shown`.
    const selectedMembers = orgMembers.filter(({ uid }) => uids.has(uid));
    // A picker closed without a result leaves the changes as they are. An empty selection is a
    // result and removes those who were selected.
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
    if (this.isOver) return undefined;
    // What is published can't be saved as a draft again. Its one button runs the same `assign`, so
    // the warnings apply to updates too.
    const isPublished = this.editAssignment.status === 'published';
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
    // Undefined when the assignment is over, and then the field gets no handler. Otherwise an
    // emptied field arrives as undefined, becomes -1 and is stored as null, meaning no minimum was
    // given; 0 stays 0 and 45 stays 45.
    const editMinutes = this.edit('requiredMinutes');
    return (
      <FormSection title={translate('DETAILS')}>
        <TextField
          label={translate('TITLE')}
          placeholder={translate('ENTER_TITLE')}
          value={title}
          onInput={this.edit('title')}
        />
        <TextField
          label={translate('ASSIGNMENT_INSTRUCTIONS')}
          value={description}
          onInput={this.edit('description')}
        />
        <DateField
          label={translate('EARLIEST_START_DATE')}
          value={formatDate(assignDate, 'yyyy-MM-dd')}
          onChange={this.edit('assignDate')}
        />
        <DateField label={translate('DUE_DATE')} value={dueDate || null} onChange={this.edit('dueDate')} />
        <NumberField
          label={translate('MINIMUM_REQUIRED_MINUTES')}
          value={requiredMinutes}
          onInput={editMinutes && ((minutes = -1) => editMinutes(minutes >= 0 ? minutes : null))}
        >
          <ion-note slot="end">{translate('MINUTES')}</ion-note>
        </NumberField>
      </FormSection>
    );
  }

  /** Their entries keep the names from the day of assigning; of who has left the school they are the only ones. */
  private renderStudents(students: Student[] = []) {
    // Empty until the members are read. In the merge below the member's current fields win over
    // those of the entry, while fields that only the entry has, such as the minutes, are kept.
    const rows = new Map(this.orgMembers?.map((member) => [member.uid, member]));
    return sortPeople(
      students.map((student) => ({ ...student, ...rows.get(student.uid) })),
      DEFAULT_NAME_SORT,
    ).map(this.renderStudent);
  }

  /**
   * An arrow function in a field, because it is handed to `map` by itself and still needs `this`.
   */
  private renderStudent = (student: Student) => {
    const name = memberName(student);
    // Undefined for a draft and for a student just picked, who has no minutes yet; then no chip is
    // shown. In a published assignment, 29 of 30 minutes show as '29 / 30' in the warning colour.
    const color = progressColor(this.editAssignment, student);
    return (
      <ion-item key={student.uid}>
        {!this.isOver && renderRemoveButton(name, () => this.chooseStudents([student], []))}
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
    // The getter builds a new list on each access, so it is read once for the whole render.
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
            <AssignmentWorkouts editor={this.el} workouts={editAssignment.workouts} onChange={this.edit('workouts')} />
            <FormSection title={renderWithInfo(translate('ASSIGNED_STUDENTS'), [translate('ASSIGNED_STUDENTS_DESC')])}>
              {this.reads.hasFailed() && <kv-load-failed key="failed" onRetry={this.reads.retry} />}
              {this.renderStudents(students)}
              {!this.isOver && (
                <LinkRow
                  icon="person-add-outline"
                  label={translate('SELECT_STUDENTS')}
                  disabled={!students || !this.orgMembers}
                  onClick={this.editMembers}
                />
              )}
            </FormSection>
          </div>
        </ion-content>
      </Host>
    );
  }
}
