/*
 * Lets an administrator choose who takes part and shows the details that belong to the choice.
 * Live listeners fill members and teams, while the type is read from the challenge itself.
 * Choosing a type announces it and, for the whole organization, also writes all its members to the
 * challenge. If there is no id yet, that write waits until followChallenge sees one arrive. The
 * state in addingAll follows the write and takes precedence over the other details.
 */
import { Component, Event, type EventEmitter, getElement, Host, h, Prop, State, Watch } from '@stencil/core';
import type { Challenge, ParticipantManagementType } from '../../../../../global/challenges/challenge';
import { listenChallengeMembers } from '../../../../../global/challenges/challenge-members';
import type { ChallengeMember, ChallengeTeam } from '../../../../../global/challenges/challenge-participants';
import { listenChallengeTeams, mayHaveTeams } from '../../../../../global/challenges/challenge-teams';
import { hidesMembers } from '../../../../../global/challenges/edit-challenge-members';
import { addChallengeMembers } from '../../../../../global/challenges/manage-participants';
import { getOrgMembers } from '../../../../../global/organizations/org-members';
import { PageReads } from '../../../../../global/pages/page-reads';
import { showErrorToast } from '../../../../../global/toast/toast';
import { translate } from '../../../../../global/translations/translate';
import { confirmAction } from '../../../../../global/ui/alert';
import { whileLoading } from '../../../../../global/ui/loading';
import type { PortalState } from '../../../../../reducers/portal';
import { appStore } from '../../../../../stores/app-store';
import { FormSection } from '../../../../shared/inputs/form/form';
import { announce, ChoiceRows } from '../fields/field-parts';

/**
 * The notes depend on the organization and on the write. Where members are hidden, the first two
 * types both say that people join by themselves, and a pending write is not mentioned.
 */
const participantTypes = (hidesMembers: boolean, isAddingLater: boolean) => [
  {
    value: 'ORGANIZATION' as const,
    label: `${translate('ALL_MEMBERS')} (${translate('ORGANIZATION_TARGET')})`,
    note: hidesMembers
      ? translate('MEMBERS_JOIN_BY_THEMSELVES')
      : translate(isAddingLater ? 'ALL_MEMBERS_PENDING' : 'ALL_MEMBERS_DESC'),
  },
  {
    value: 'INDIVIDUAL' as const,
    label: translate('SELECTED_INDIVIDUALS'),
    note: translate(hidesMembers ? 'MEMBERS_JOIN_BY_THEMSELVES' : 'SELECT_INDIVIDUALS_DESC'),
  },
  { value: 'TEAM_VS_TEAM' as const, label: translate('TEAM_VS_TEAM'), note: translate('CREATE_TEAMS_DESC') },
];

/**
 * Resolves to whether the user agreed, and chooseType goes on only then.
 */
const confirmLeavingTeams = () =>
  confirmAction({
    subHeader: translate('ADD_ALL_MEMBERS_WARNING'),
    confirm: translate('ADD_ALL_MEMBERS'),
    isDestructive: true,
  });

/** Who takes part in a challenge. Its settings are announced like any field's; members are written at once. */
@Component({ tag: 'kv-challenge-participant-management', styleUrl: '../fields/fields.css' })
export class KvChallengeParticipantManagement {
  @Prop({ mutable: true }) challenge!: Challenge;

  @State() portal!: PortalState;
  /**
   * Undefined until the first report, which is different from an empty list: the first shows a
   * progress bar, the second a count of zero.
   */
  @State() members?: ChallengeMember[];
  @State() teams?: ChallengeTeam[];
  /**
   * Undefined when there is nothing to tell. 'running' shows a progress bar, 'pending' changes the
   * note of the first choice, and 'failed' shows the alert with a button to try again.
   */
  @State() addingAll?: 'running' | 'pending' | 'failed';

  /** The whole challenge, after an edit. */
  @Event() challengeChanged!: EventEmitter<Challenge>;

  /** How many take part, whenever that changes. */
  @Event() membersCounted!: EventEmitter<number>;

  private reads = new PageReads(this);
  private unbind?: () => void;

  /**
   * The empty list set here for a new challenge also matters later: when the id arrives, the
   * members are not undefined, so no progress bar replaces the section below, which may be waiting
   * for that very id in whenStored.
   */
  connectedCallback() {
    this.unbind = appStore.mapStateToProps(this, ({ portal }) => ({ portal }));
    // Without a document there is nobody to wait for.
    if (!this.challenge.id) this.members = [];
    this.listen();
  }

  /**
   * Ends both what connectedCallback opened: the binding to the store and the live reads.
   */
  disconnectedCallback() {
    this.unbind?.();
    this.reads.end();
  }

  /** A new challenge gets its id while this is shown, and those who were chosen for it before can be added now. */
  @Watch('challenge')
  followChallenge(challenge: Challenge, before?: Challenge) {
    // The listeners were given the old challenge, so they are started again when its id or its
    // public flag changes. Other edits, such as a new team size, leave them running.
    if (challenge.id !== before?.id || challenge.public !== before?.public) this.listen();
    // Adds everybody when the id goes from null to 'spring', but not on later edits, since before
    // then has an id. Edits made while there is still no id get here too, and addEverybody returns
    // at once for them.
    if (!before?.id && this.type === 'ORGANIZATION') void this.addEverybody();
  }

  private listen() {
    const { challenge } = this;
    // Members and teams are both read by the challenge's id, so there is nothing to listen to yet.
    // followChallenge calls this again once there is an id.
    if (!challenge.id) return;
    this.reads.live<ChallengeMember[]>(
      'members',
      (report, failed) => listenChallengeMembers(challenge, challenge.orgId, report, failed),
      (members) => {
        this.members = members;
        // Sent with each report, so a parent can show the number without a listener of its own.
        this.membersCounted.emit(members.length);
      },
    );
    this.reads.live<ChallengeTeam[]>(
      'teams',
      (report, failed) => listenChallengeTeams(challenge.id, report, failed),
      (teams) => (this.teams = teams),
    );
  }

  private get type(): ParticipantManagementType {
    // A challenge that has no type yet counts as one with individually picked members.
    return this.challenge.participantManagementType ?? 'INDIVIDUAL';
  }

  private get hidesMembers(): boolean {
    return hidesMembers(this.challenge.orgId, this.portal);
  }

  /**
   * Asks first, then announces, then writes. The question comes up only if everybody would be
   * added, the challenge is stored and it may have teams; the conditions stand in that order so
   * that a new challenge or another type needs no lookup.
   */
  private chooseType = async (type: ParticipantManagementType, group: HTMLIonRadioGroupElement) => {
    const { id } = this.challenge;
    const addsAll = type === 'ORGANIZATION' && !this.hidesMembers;
    // An arrow key is enough to choose it, and nothing puts the members back into their teams.
    if (addsAll && id && (await whileLoading(() => mayHaveTeams(id))) && !(await confirmLeavingTeams())) {
      // The radio group has already moved to the new choice by itself. Nothing was announced, so
      // no redraw would move it back, and it is set by hand to the type still in force.
      group.value = this.type;
      return;
    }
    // Clears what an earlier attempt left, so that a failure does not hide the details of the
    // newly chosen type.
    this.addingAll = undefined;
    announce(this, { participantManagementType: type });
    // Does nothing for a challenge without an id; followChallenge makes up for it.
    if (addsAll) await this.addEverybody();
  };

  /** Also those who left, and nobody stays in a team. */
  private async addEverybody() {
    const { id, orgId } = this.challenge;
    // The callers rely on these checks: without an id or an organization there is nowhere to write
    // or nobody to read, and where members are hidden they join by themselves.
    if (!id || !orgId || this.hidesMembers) return;
    this.addingAll = 'running';
    try {
      const outcome = await addChallengeMembers(await getOrgMembers(orgId), id, orgId, null, {
        // It is said in the section, also when it comes late. Whoever has left that hears it all the same.
        onRefused: () => {
          // Can run after this method has returned, when a pending write is refused. If the
          // component is no longer on the page, its alert cannot be seen, so a toast tells it
          // instead.
          this.addingAll = 'failed';
          if (!getElement(this).isConnected) void showErrorToast(translate('ADD_ALL_MEMBERS_FAILED'));
        },
        // Takes the pending note away when the confirmation comes late.
        onWritten: () => (this.addingAll = undefined),
      });
      // 'written' needs no message and becomes undefined. Another outcome, such as 'pending', is
      // kept as the state to show.
      this.addingAll = outcome === 'written' ? undefined : outcome;
    } catch (error) {
      console.error('members not added', error);
      // Reached also when reading the organization's members fails, before anything was written.
      this.addingAll = 'failed';
    }
  }

  private renderDetails() {
    const { challenge, members = [], teams = [] } = this;
    // First, since without a network both fail, and reading again would add nobody.
    if (this.addingAll === 'failed') return this.renderFailure();
    // One failed read is enough to replace the details, and the retry goes to the same reads
    // object that started them.
    if (this.reads.hasFailed()) return <kv-load-failed onRetry={this.reads.retry} />;
    // A challenge without an id is left out, since no listener runs for it and the bar would never
    // go away.
    if (this.addingAll === 'running' || (challenge.id && !this.members)) {
      return <ion-progress-bar type="indeterminate" aria-label={translate('LOADING')} />;
    }
    if (this.type === 'TEAM_VS_TEAM') {
      return <kv-challenge-participant-management-teams challenge={challenge} challengeGroups={teams} />;
    }
    if (this.type === 'INDIVIDUAL' && !this.hidesMembers) {
      return <kv-challenge-participant-management-individuals challenge={challenge} challengeMembers={members} />;
    }
    // The whole organization needs no details, nor do individuals where members are hidden: the
    // note of the choice says it all.
    return null;
  }

  /**
   * Trying again calls addEverybody directly, without the question about teams, as that was
   * settled when the type was chosen.
   */
  private renderFailure() {
    return (
      <FormSection>
        <ion-item color="danger" role="alert">
          <ion-icon slot="start" name="alert-circle" aria-hidden="true" />
          <ion-label class="ion-text-wrap">{translate('ADD_ALL_MEMBERS_FAILED')}</ion-label>
          <ion-button slot="end" color="light" onClick={() => this.addEverybody()}>
            {translate('TRY_AGAIN')}
          </ion-button>
        </ion-item>
      </FormSection>
    );
  }

  /**
   * The choice stays visible in each state, so another type can be chosen while the details show a
   * bar or a failure.
   */
  render() {
    return (
      <Host class="kv-challenge-fields">
        <FormSection>
          <ChoiceRows<ParticipantManagementType>
            label={translate('WHO_IN_CHALLENGE')}
            value={this.type}
            choices={participantTypes(this.hidesMembers, this.addingAll === 'pending')}
            onChange={this.chooseType}
          />
        </FormSection>
        {this.renderDetails()}
      </Host>
    );
  }
}
