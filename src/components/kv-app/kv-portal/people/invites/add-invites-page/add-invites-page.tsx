/*
 * Edits a list of invites as a table and sends them together. Rows come from the add button or
 * from an imported file, which replaces the whole table once any new groups have been offered and
 * made. The groups fetched for the page serve the table's choices, and an import fetches them
 * again before it matches names to ids. After a send only the refused invites stay in the table,
 * and the modal closes with true once none are left.
 */
import { Component, Element, Host, h, Prop, State } from '@stencil/core';
import { downloadTemplate } from '../../../../../../global/csv/csv';
import { readTextFile } from '../../../../../../global/csv/read-text-file';
import { createGroup, type Group, getOrgGroups } from '../../../../../../global/organizations/groups';
import { compareByName } from '../../../../../../global/organizations/member-lists';
import type { EditedInvite } from '../../../../../../global/organizations/org-invites';
import { PageReads } from '../../../../../../global/pages/page-reads';
import type { Component as DrawnComponent } from '../../../../../../global/routing/component-code';
import { translate } from '../../../../../../global/translations/translate';
import { confirmAction, presentAlert } from '../../../../../../global/ui/alert';
import { askBeforeDiscarding } from '../../../../../../global/ui/ask-before-discarding';
import { whileLoading } from '../../../../../../global/ui/loading';
import { closeModal } from '../../../../../../global/ui/modals';
import { withItemChanged, withoutItemAt } from '../../../../../../global/utils/lists';
import { renderCsvImport, showFailure } from '../../../../../shared/inputs/csv-import';
import { FormError, submitting } from '../../../../../shared/inputs/form/form';
import { renderCancelToolbar } from '../../people-parts';
import { blankInvite } from '../invite-drafts';
import { sendInvites } from '../send-invites';
import { invitesFromFile, inviteTemplate, newGroupNames, parseInviteFile } from './invite-file';
import { incompleteRowHint, isTableComplete, renderInviteTable } from './invite-table';

/** Invites many people at once, from a table that is typed or imported. Closes with whether all were sent. */
@Component({
  tag: 'add-invites-page',
  styleUrls: [
    '../../../../../shared/inputs/form/form.css',
    '../../people-parts.css',
    '../../../../../shared/tables/sheet.css',
    'add-invites-page.css',
  ],
})
export class AddInvitesPage {
  @Element() el!: HTMLElement;

  /** The inviting organisation. */
  @Prop() orgId!: string;

  /** Staff may make accounts at once, with passwords. */
  @Prop() kavoraAdmin = false;

  @State() invites: EditedInvite[] = [];
  @State() groups: Group[] = [];
  /**
   * Set after a send that left invites over, and cleared by the next successful import.
   */
  @State() complaint?: string;

  private reads = new PageReads(this);
  /**
   * A plain field rather than state: addRow sets it and componentDidRender clears it, and clearing
   * it must not cause another render.
   */
  private isRowNew = false;

  componentWillLoad() {
    // The function reads the table when it is called, so it answers for the rows present then, not
    // for the empty table at load.
    askBeforeDiscarding(this.el, () => this.invites.length > 0);
  }

  connectedCallback() {
    void this.reads.once(
      'groups',
      () => getOrgGroups(this.orgId),
      (groups) => (this.groups = groups),
    );
  }

  disconnectedCallback() {
    this.reads.end();
  }

  /** It stands before the button, where no Tab would lead. */
  private addRow = () => {
    // The new array is what makes the table render, and componentDidRender then finds the flag set
    // on the next line.
    this.invites = [...this.invites, blankInvite(this.orgId)];
    this.isRowNew = true;
  };

  async componentDidRender() {
    // This hook runs after every render, also after each edit of a cell. Without the flag, the
    // focus would jump to the last row while somebody types further up.
    if (!this.isRowNew) return;
    // Cleared before the wait below, so that a render in the meantime doesn't move the focus a
    // second time.
    this.isRowNew = false;
    const row = this.el.querySelector<DrawnComponent>('kv-sheet-row:last-child');
    // The row is a component of its own, and its input may not exist until it has loaded.
    await row?.componentOnReady?.();
    row?.querySelector('input')?.focus();
  }

  /**
   * An empty table has nothing to lose, so the answer is yes without a question.
   */
  private mayReplaceTable = async () =>
    !this.invites.length ||
    confirmAction({
      header: translate('REPLACE_TABLE'),
      message: translate('REPLACE_TABLE_DESC'),
      confirm: translate('YES_IMPORT'),
    });

  private async importFile(file: File) {
    try {
      // With an old or missing list, groups would be made a second time.
      const [text, groups] = await whileLoading(() => Promise.all([readTextFile(file), getOrgGroups(this.orgId)]));
      // Kept even if the import stops later, since the fresher list serves the table as well.
      this.groups = groups;
      const rows = parseInviteFile(text);
      // Groups must exist before the rows are turned into invites, because an invite holds group
      // ids and the file only names. Stopping here leaves the table as it was.
      if (!(await this.offerGroups(newGroupNames(rows, groups)))) return;
      // Takes this.groups and not the local list: offerGroups may just have added groups to it,
      // and their rows would otherwise end up without one.
      this.invites = invitesFromFile(rows, this.groups, blankInvite(this.orgId), this.kavoraAdmin);
      this.complaint = undefined;
    } catch (error) {
      // Gets unreadable files, the errors thrown by parseInviteFile and failed requests alike. The
      // table is assigned only after all of these steps, so it keeps its rows.
      await showFailure(error);
    }
  }

  /** Resolves to whether the import goes on. */
  private async offerGroups(names: string[]): Promise<boolean> {
    if (!names.length) return true;
    // Every name starts ticked. A name that is unticked is not made, and its rows are imported
    // without a group: with Yard and Quay offered and only Yard ticked, the people of Quay get an
    // empty list.
    const { role, values: ticked = [] } = await presentAlert<string[]>({
      header: translate('CREATE_GROUPS'),
      message: translate('CREATE_GROUPS_DESC'),
      inputs: names.map((name) => ({ type: 'checkbox', label: name, value: name, checked: true })),
      buttons: [
        { text: translate('CANCEL'), role: 'cancel' },
        { text: translate('CREATE_GROUPS'), role: 'confirm' },
      ],
    });
    // Anything but the confirm button stops the whole import, not just the making of groups.
    if (role !== 'confirm') return false;
    // With nothing ticked the import goes on at once; otherwise it goes on only if every ticked
    // group was made.
    return (
      !ticked.length ||
      whileLoading(() => this.createGroups(ticked), { message: translate('CREATING_GROUPS', ticked.length) })
    );
  }

  private async createGroups(names: string[]): Promise<boolean> {
    const created = await Promise.all(names.map((name) => createGroup(this.orgId, name)));
    // Groups that were made are kept even when others came back undefined, so the table can offer
    // them although the import stops.
    this.groups = [...this.groups, ...created.filter((group) => group !== undefined)].sort(compareByName);
    return created.every(Boolean);
  }

  private send = submitting(async () => {
    const unsent = await sendInvites(this.invites);
    if (!unsent.length) return closeModal(this.el, true);
    // Those already sent leave the table, so pressing the button again doesn't invite them twice.
    // Of five invites with two refused, two rows remain.
    this.invites = unsent;
    this.complaint = translate('INVITES_NOT_SENT', unsent.length);
  });

  render() {
    const { invites, groups, kavoraAdmin: isStaff } = this;
    // Worked out from the same rows as the button's disabled state below, so the hint can say
    // which row is holding the button back.
    const incompleteHint = incompleteRowHint(invites);
    return (
      <Host>
        <ion-header>{renderCancelToolbar(translate('INVITE_MEMBER', 2), () => closeModal(this.el, false))}</ion-header>
        <ion-content>
          {this.reads.hasFailed() && <kv-load-failed onRetry={this.reads.retry} />}
          {renderInviteTable({
            invites,
            groups,
            isStaff,
            change: (row, fields) => (this.invites = withItemChanged(this.invites, row, fields)),
            remove: (row) => (this.invites = withoutItemAt(this.invites, row)),
          })}
          <ion-button class="add-row" fill="clear" onClick={this.addRow}>
            <ion-icon slot="start" name="add-circle-outline" aria-hidden="true" />
            {translate('ADD_INVITE')}
          </ion-button>
          {renderCsvImport({
            mayChoose: this.mayReplaceTable,
            onFile: (file) => this.importFile(file),
            onTemplate: () => downloadTemplate(inviteTemplate(isStaff), 'kavora-members.csv'),
          })}
        </ion-content>
        <ion-footer>
          <ion-toolbar>
            <div class="kv-people-footer">
              <FormError text={this.complaint} />
              {/* Always there: screen readers speak what changes in it. */}
              <p role="status">{incompleteHint}</p>
              <p class="kv-quiet">{translate('EMAIL_DELIVERABILITY')}</p>
              <ion-button expand="block" disabled={!isTableComplete(invites)} onClick={this.send}>
                {translate('SEND_INVITE', 2)}
              </ion-button>
            </div>
          </ion-toolbar>
        </ion-footer>
      </Host>
    );
  }
}
