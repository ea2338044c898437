/*
 * Shows how many members were picked and opens the picker for them. Picking needs a challenge with
 * an organization, a name and an id, so pick secures these in that order before it calls
 * editChallengeMembers. The name is announced upwards, and whenStored then waits until the
 * challenge prop comes back with an id. The count itself comes from the challengeMembers prop and
 * is not changed here.
 */
import { Component, Event, type EventEmitter, Host, h, Prop, State } from '@stencil/core';
import type { Challenge } from '../../../../../global/challenges/challenge';
import type { ChallengeMember } from '../../../../../global/challenges/challenge-participants';
import { editChallengeMembers } from '../../../../../global/challenges/edit-challenge-members';
import { translate } from '../../../../../global/translations/translate';
import { showAlert } from '../../../../../global/ui/alert';
import { FormSection } from '../../../../shared/inputs/form/form';
import { requireName } from '../fields/challenge-name';
import { announce, CountRow } from '../fields/field-parts';
import { whenStored } from './when-stored';

/** The members that an administrator picks one by one. */
@Component({ tag: 'kv-challenge-participant-management-individuals', styleUrl: '../fields/fields.css' })
export class KvChallengeParticipantManagementIndividuals {
  @Prop({ mutable: true }) challenge!: Challenge;

  /** Those who take part now. */
  @Prop() challengeMembers: ChallengeMember[] = [];

  /**
   * Set for the whole of pick, including the wait for the id. It keeps a second tap from starting
   * another run and turns the row's note into the loading text.
   */
  @State() isBusy = false;

  /** The whole challenge, once it was given a name. */
  @Event() challengeChanged!: EventEmitter<Challenge>;

  private pick = async () => {
    if (this.isBusy) return;
    // Checked before the name is asked for, so nobody types a name only to learn that an
    // organization is needed.
    if (!this.challenge.orgId)
      return showAlert(translate('THERE_WAS_AN_ERROR'), translate('ORGANIZATION_NEEDED_FOR_MEMBERS'));
    this.isBusy = true;
    try {
      // When no name is given, this ends without an alert. The finally block still runs on this
      // return and frees the row.
      if (!(await requireName(this.challenge, (named) => announce(this, named)))) return;
      // Looks at this component's challenge every 100 ms, for about 15 seconds at most. It can
      // come back without an id, so the result has to be checked.
      const challenge = await whenStored(this);
      // Thrown so that a challenge without an id ends in the same alert as a failed edit.
      if (!challenge.id) throw new Error('the challenge is not stored');
      await editChallengeMembers(this.challengeMembers, { id: challenge.orgId }, challenge);
    } catch (error) {
      console.error('members not picked', error);
      void showAlert(translate('THERE_WAS_AN_ERROR'), translate('MEMBER_SELECTION_FAILED'));
    } finally {
      this.isBusy = false;
    }
  };

  render() {
    const count = this.challengeMembers.length;
    const selection = count ? translate('SELECTED_MEMBER', count) : translate('NO_MEMBERS_SELECTED');
    return (
      <Host class="kv-challenge-fields">
        <FormSection title={translate('SELECT_MEMBERS_TO_INCLUDE_IN_CHALLENGE')}>
          <CountRow
            label={translate('ADD_MEMBERS')}
            note={this.isBusy ? translate('LOADING') : selection}
            count={count}
            onClick={this.pick}
          />
        </FormSection>
      </Host>
    );
  }
}
