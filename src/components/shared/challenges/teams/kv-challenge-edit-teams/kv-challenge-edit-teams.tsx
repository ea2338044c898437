/*
 * Lists a challenge's teams from live reads and sends each edit through one shared path, `write`,
 * which clears the old error, marks the editor busy and decides where a refusal is shown. The
 * methods don't change the lists themselves; the rows follow what the reads report. A tap on a row
 * opens a sheet of actions, while the add button asks for a name and goes on to the members of the
 * new team. Members are read as well as teams, because filling and deleting a team both start from
 * who is in it now.
 */
import { Component, Element, h, Prop, State } from '@stencil/core';
import type { Challenge } from '../../../../../global/challenges/challenge';
import { teamLink } from '../../../../../global/challenges/challenge-links';
import { listenChallengeMembers } from '../../../../../global/challenges/challenge-members';
import type { ChallengeMember, ChallengeTeam } from '../../../../../global/challenges/challenge-participants';
import {
  deleteChallengeTeam,
  listenChallengeTeams,
  saveChallengeTeam,
} from '../../../../../global/challenges/challenge-teams';
import {
  editChallengeMembers,
  hidesMembers,
  updateChallengeMembers,
} from '../../../../../global/challenges/edit-challenge-members';
import { teamNameContains } from '../../../../../global/challenges/team-names';
import type { WriteOptions } from '../../../../../global/cloud/settle-write';
import { PageReads } from '../../../../../global/pages/page-reads';
import { copyToClipboard } from '../../../../../global/share/copy-to-clipboard';
import { showErrorToast } from '../../../../../global/toast/toast';
import { translate } from '../../../../../global/translations/translate';
import { presentActionSheet } from '../../../../../global/ui/action-sheet';
import { askForText } from '../../../../../global/ui/ask-for-text';
import { whileLoading } from '../../../../../global/ui/loading';
import { closeModal } from '../../../../../global/ui/modals';
import { appStore } from '../../../../../stores/app-store';
import { renderEditorHeader } from '../../../inputs/form/form';
import { renderAddFab } from '../../../lists/add-fab';
import { renderWaiting } from '../../waiting';
import { renderNoTeams, renderTeamLabel, renderTeamSearch, TeamRows } from '../team-list';

/**
 * Four teams are shown without a search field, five with one.
 */
const SEARCH_FROM_TEAMS = 5;

/** A modal in which an administrator makes, names, fills and deletes teams. Every change is written at once. */
@Component({ tag: 'kv-challenge-edit-teams', styleUrls: ['../../../inputs/form/form.css', '../teams.css'] })
export class KvChallengeEditTeams {
  @Element() el!: HTMLElement;

  @Prop() challenge!: Challenge;

  @State() teams?: ChallengeTeam[];
  /**
   * Undefined means not read yet, which is not the same as an empty challenge. The rows wait for
   * it, so the actions on a row never start from an unread list.
   */
  @State() members?: ChallengeMember[];
  @State() search = '';
  /**
   * True while a write runs. It disables the rows and keeps the header's buttons from closing the
   * editor.
   */
  @State() isBusy = false;
  @State() error?: string;

  private reads = new PageReads(this);

  /**
   * Both reads need the challenge's id and an organisation. If either is missing none is started,
   * and `renderTeams` has to handle that case before it looks at the lists.
   */
  connectedCallback() {
    const { challenge, orgId } = this;
    if (!this.mayCreate) return;
    this.reads.live<ChallengeTeam[]>(
      'teams',
      (report, failed) => listenChallengeTeams(challenge.id, report, failed),
      (teams) => (this.teams = teams),
    );
    this.reads.live<ChallengeMember[]>(
      'members',
      (report, failed) => listenChallengeMembers(challenge, orgId, report, failed),
      (members) => (this.members = members),
    );
  }

  disconnectedCallback() {
    this.reads.end();
  }

  /** Staff edit any challenge, while the portal may still hold the organisation that they visited last. */
  private get orgId() {
    return this.challenge.orgId ?? appStore.getState()?.portal.org.id;
  }

  /**
   * Tells whether the editor can work at all, not whether this user has the right to.
   */
  private get mayCreate() {
    return Boolean(this.challenge.id && this.orgId);
  }

  private get challengeId() {
    return this.challenge.id ?? '';
  }

  /**
   * Members without a team, or with another one, are left out. The result is a new array, so the
   * state isn't shared with the callers.
   */
  private membersOf = (team: ChallengeTeam) =>
    (this.members ?? []).filter(({ challengeGroupId }) => challengeGroupId === team.id);

  /** Runs writes whose refusal shows this text. One that comes after the editor has closed gets the usual toast. */
  private async write<Result>(failure: string, work: (options: WriteOptions) => Promise<Result>): Promise<Result> {
    // A new attempt takes away the message of the last one, so an error that is shown belongs to
    // the latest write.
    this.error = undefined;
    this.isBusy = true;
    // Checks the connection when the refusal arrives, not when the write starts, because a message
    // in a removed element would be seen by nobody.
    const onRefused = () => {
      if (this.el.isConnected) this.error = failure;
      else void showErrorToast();
    };
    // `finally` frees the editor whether the promise resolves or rejects, and passes the result or
    // the rejection on to the caller.
    return work({ onRefused }).finally(() => (this.isBusy = false));
  }

  /**
   * Serves both new teams and renaming: `create` passes no id, the row's sheet passes the team's.
   * A dialog left without a name returns undefined and writes nothing. The editor isn't busy while
   * the dialog is open, only during the save.
   */
  private async saveName(suggestion: string, id?: string): Promise<ChallengeTeam | undefined> {
    const header = translate('TEAM_NAME');
    const input = {
      value: suggestion,
      placeholder: header,
      attributes: { 'aria-label': translate('ENTER_TEAM_NAME') },
    };
    const name = await askForText({ header }, input, translate('SAVE'));
    if (!name) return undefined;
    return this.write(translate('TEAM_NAME_NOT_SAVED'), (options) =>
      saveChallengeTeam(this.challengeId, { id, name }, options),
    );
  }

  private create = async () => {
    // The suggested number is one more than the teams there are: with three teams it is 4, and
    // with none it is 1.
    const team = await this.saveName(translate('TEAM_NUMBER', { number: (this.teams?.length ?? 0) + 1 }));
    // The members can only be chosen once the save has returned the team, since `membersOf` and
    // the edit itself need it. Without a team the flow ends here.
    if (team) await this.editMembers(team);
  };

  /** Who is taken out of the team leaves the challenge. */
  private editMembers(team: ChallengeTeam) {
    return this.write(translate('TEAM_MEMBERS_NOT_SAVED'), (options) =>
      editChallengeMembers(this.membersOf(team), { id: this.orgId }, this.challenge, team, options),
    );
  }

  private delete(team: ChallengeTeam) {
    // The team is emptied before it is deleted, and deleted only if the first step reports
    // success. Otherwise the team stays, so that members aren't left pointing to a team that has
    // gone.
    const dissolve = async (options: WriteOptions) => {
      const isEmpty = await updateChallengeMembers([], this.membersOf(team), this.challenge, team, options);
      if (isEmpty) await deleteChallengeTeam(this.challengeId, team.id, options);
    };
    return whileLoading(() => this.write(translate('TEAM_NOT_DELETED'), dissolve), {
      message: translate('DELETING_TEAM'),
    });
  }

  /**
   * Copying the link runs as the button's own handler. The other actions travel as functions in
   * `data` and run only after the sheet has given its answer, so a dialog they open doesn't
   * compete with it.
   */
  private async showOptions(team: ChallengeTeam) {
    const copyLink = () => void copyToClipboard({ text: teamLink(team.id) });
    const addMembers = { text: translate('ADD_MEMBERS'), icon: 'add-circle', data: () => this.editMembers(team) };
    const step = await presentActionSheet<() => Promise<unknown>>({
      header: team.name,
      cssClass: 'left-align',
      buttons: [
        { text: translate('COPY_JOIN_TEAM_LINK'), icon: 'link', handler: copyLink },
        ...(hidesMembers(this.orgId) ? [] : [addMembers]),
        { text: translate('EDIT_TEAM_NAME'), icon: 'text', data: () => this.saveName(team.name, team.id) },
        { text: translate('DELETE'), icon: 'trash', role: 'destructive', data: () => this.delete(team) },
        { text: translate('CANCEL'), icon: 'close', role: 'cancel' },
      ],
    });
    // Cancelling leaves no function to call, hence the optional call.
    await step?.();
  }

  private renderTeam = (team: ChallengeTeam) => (
    <ion-item key={team.id} button detail={false} disabled={this.isBusy} onClick={() => this.showOptions(team)}>
      <ion-icon slot="start" name="create-outline" aria-hidden="true" />
      {renderTeamLabel(this.challenge, team)}
      <ion-badge slot="end" aria-hidden="true">
        {team.memberCount ?? 0}
      </ion-badge>
    </ion-item>
  );

  /**
   * The order of the checks matters. Where no reads were started the lists would stay undefined
   * and the waiting state would never end, so that case goes first. The empty list comes after
   * waiting, so that "no teams" isn't claimed too early.
   */
  private renderTeams() {
    const { teams, search } = this;
    if (!this.mayCreate) return renderNoTeams();
    if (!teams || !this.members) return renderWaiting(this.reads);
    if (!teams.length) return renderNoTeams(this.create);
    // Filtered before drawing because the heading counts the rows that are found: two matches
    // among six teams give a count of 2.
    const found = teams.filter((team) => teamNameContains(team, search));
    return [
      (search || teams.length >= SEARCH_FROM_TEAMS) && renderTeamSearch((text) => (this.search = text)),
      <TeamRows count={found.length} search={search} note={translate('NO_TEAMS_CREATED_DESC')}>
        {found.map(this.renderTeam)}
      </TeamRows>,
    ];
  }

  render() {
    // Both buttons of the header get this function, and it does nothing while a write runs.
    const close = () => this.isBusy || closeModal(this.el);
    return [
      renderEditorHeader(translate('ADD_EDIT_TEAMS'), close, close),
      <ion-content>
        {this.isBusy && <ion-progress-bar type="indeterminate" aria-label={translate('LOADING')} />}
        {this.error && (
          <ion-item color="danger" role="alert">
            <ion-icon slot="start" name="alert-circle" aria-hidden="true" />
            <ion-label class="ion-text-wrap">{this.error}</ion-label>
            <ion-button slot="end" color="light" onClick={() => (this.error = undefined)}>
              {translate('RETRY')}
            </ion-button>
          </ion-item>
        )}
        <div key="teams" class="kv-team-list">
          {this.renderTeams()}
        </div>
        {renderAddFab(translate('CREATE_TEAM'), this.create, this.isBusy || !this.teams)}
      </ion-content>,
    ];
  }
}
