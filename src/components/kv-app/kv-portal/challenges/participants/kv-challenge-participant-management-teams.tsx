/*
 * Edits the settings for teams and opens the modal in which the teams themselves are edited. Each
 * setting goes through change, which announces the edited fields for the parent to take over. One
 * field, maxTeamSize, holds both whether there is a limit and how large it is. Before the modal
 * opens, the challenge is asked for a name and given time to be stored, since teams stand below
 * its document.
 */
import { Component, Event, type EventEmitter, Host, h, Prop } from '@stencil/core';
import type { Challenge } from '../../../../../global/challenges/challenge';
import type { ChallengeTeam } from '../../../../../global/challenges/challenge-participants';
import { translate } from '../../../../../global/translations/translate';
import { whileLoading } from '../../../../../global/ui/loading';
import { presentModal } from '../../../../../global/ui/modals';
import { FormSection } from '../../../../shared/inputs/form/form';
import { renderSettingSwitch } from '../../../../shared/inputs/setting-switch/setting-switch';
import { requireName } from '../fields/challenge-name';
import { announce, type ChallengeChange, CountRow, renderFlag } from '../fields/field-parts';
import { whenStored } from './when-stored';

/**
 * What the limit starts with each time it is switched on.
 */
const DEFAULT_TEAM_SIZE = 8;

/** How the teams of a challenge come about. */
@Component({ tag: 'kv-challenge-participant-management-teams', styleUrl: '../fields/fields.css' })
export class KvChallengeParticipantManagementTeams {
  @Prop({ mutable: true }) challenge!: Challenge;

  /** The teams that there are now. */
  @Prop() challengeGroups: ChallengeTeam[] = [];

  /** The whole challenge, after an edit. */
  @Event() challengeChanged!: EventEmitter<Challenge>;

  /**
   * An arrow function, because it is passed on as a bare callback to requireName and renderFlag
   * and must keep its this.
   */
  private change = (fields: ChallengeChange) => announce(this, fields);

  private editTeams = async () => {
    await requireName(this.challenge, this.change);
    // The name has to come first: whenStored returns at once for a challenge without a title. The
    // modal gets the challenge that whenStored returns, as that is the one the id may have reached
    // during the wait.
    const challenge = await whileLoading(() => whenStored(this));
    await presentModal('kv-challenge-edit-teams', { challenge }, { cssClass: 'kv-large-modal' });
  };

  /**
   * Sizes are kept whole and at least 1: 7.9 becomes 7, and 0 or -3 becomes 1. The lower bound
   * matters because 0 is falsy, so it would count as no limit, turn the switch off and take this
   * field away.
   */
  private renderTeamSize(size: number) {
    return (
      <ion-item key="size">
        <ion-label class="ion-text-wrap">
          {translate('MAX_TEAM_SIZE')}
          <div class="kv-quiet">{translate('PARTICIPANTS_PER_TEAM')}</div>
        </ion-label>
        <kv-number-input
          slot="end"
          label={translate('MAX_TEAM_SIZE')}
          value={size}
          onKvChange={({ detail }) => this.change({ maxTeamSize: Math.max(1, Math.floor(detail.value)) })}
        />
      </ion-item>
    );
  }

  render() {
    // Null, undefined and 0 all mean that there is no limit.
    const { maxTeamSize } = this.challenge;
    const count = this.challengeGroups.length;
    return (
      <Host class="kv-challenge-fields">
        <FormSection title={translate('CREATE_TEAMS')}>
          {renderFlag(
            this.challenge,
            {
              flag: 'allowParticipantsToCreateTeams',
              label: translate('ALLOW_PARTICIPANTS_TO_ADD_TEAMS'),
              note: translate('ALLOW_PARTICIPANTS_TO_ADD_TEAMS_DESC'),
            },
            this.change,
          )}
          {renderSettingSwitch({
            label: translate('SET_TEAM_SIZE_LIMIT'),
            note: translate('SET_TEAM_SIZE_LIMIT_DESC'),
            checked: Boolean(maxTeamSize),
            // Switching off forgets the number: a limit of 5 that is switched off and on again
            // comes back as 8.
            onChange: (isOn) => this.change({ maxTeamSize: isOn ? DEFAULT_TEAM_SIZE : null }),
          })}
          {maxTeamSize ? this.renderTeamSize(maxTeamSize) : null}
          <CountRow
            label={translate('ADD_EDIT_TEAMS')}
            note={count ? translate('TEAM_COUNT', count) : translate('NO_TEAMS_CREATED')}
            count={count}
            onClick={this.editTeams}
          />
        </FormSection>
      </Host>
    );
  }
}
