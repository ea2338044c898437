import { Component, Event, type EventEmitter, Host, h, Prop } from '@stencil/core';
import type { Challenge } from '../../../../../global/challenges/challenge';
import {
  challengePerMemberKey,
  challengeTotalKey,
  type GoalField,
  getChallengeGoalField,
  getPerMemberGoalField,
} from '../../../../../global/challenges/challenge-types';
import { translate } from '../../../../../global/translations/translate';
import { FormSection, NumberField } from '../../../../shared/inputs/form/form';
import { announce } from './field-parts';

interface Goal {
  field?: GoalField | null;
  title: string;
  label: string;
  note: string;
  unitKey?: string;
}

/** The goals of the challenge's type: for each member, and for all together. */
@Component({ tag: 'kv-challenge-goals', styleUrl: 'fields.css' })
export class KvChallengeGoals {
  @Prop({ mutable: true }) challenge!: Challenge;

  /** Only the goal per member. */
  @Prop() simpleView = false;

  /** The whole challenge, after an edit. */
  @Event() challengeChanged!: EventEmitter<Challenge>;

  private renderGoal({ field, title, label, note, unitKey }: Goal) {
    if (!field) return null;
    const report = (goal = 0) => announce(this, { [field]: goal });
    // Members who have done 20 minutes would be congratulated on the "2" of a "200".
    const isLive = this.challenge.state === 'published';
    return (
      // Steps that are being typed don't become minutes when a colleague changes the type.
      <div key={field}>
        <FormSection title={title}>
          <NumberField
            label={label}
            placeholder="0"
            value={this.challenge[field] || null}
            onInput={isLive ? undefined : report}
            onFinish={isLive ? report : undefined}
          >
            <ion-note slot="end">{translate(unitKey, 2)}</ion-note>
          </NumberField>
          <p class="field-note">{note}</p>
        </FormSection>
      </div>
    );
  }

  render() {
    const { challenge } = this;
    return (
      <Host class="kv-challenge-fields">
        {this.renderGoal({
          field: getPerMemberGoalField(challenge),
          title: translate('INDIVIDUAL_GOALS'),
          label: translate('PER_MEMBER_GOAL'),
          note: translate('PER_MEMBER_DESC'),
          unitKey: challengePerMemberKey(challenge),
        })}
        {!this.simpleView &&
          this.renderGoal({
            field: getChallengeGoalField(challenge),
            title: `${translate('ORGANIZATION_GOAL')} | ${translate('ALL_MEMBERS')}`,
            label: translate('CHALLENGE_GOALS', 1),
            note: translate('CHALLENGE_GOAL_DESC'),
            unitKey: challengeTotalKey(challenge),
          })}
      </Host>
    );
  }
}
