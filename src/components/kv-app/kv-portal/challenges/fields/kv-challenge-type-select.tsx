/*
 * Lets the administrator choose what a challenge counts, and shows the one further setting that a
 * type may need: a unit for distance, a list of workouts for a collection. Type and unit are
 * announced as edits of the current challenge, the workouts as an edit of the one that their page
 * was opened with.
 */
import { Component, Element, Event, type EventEmitter, Host, h, Prop } from '@stencil/core';
import type { Challenge } from '../../../../../global/challenges/challenge';
import {
  CHALLENGE_TYPES,
  type ChallengeDistanceUnit,
  type ChallengeType,
} from '../../../../../global/challenges/challenge-types';
import { pushPage } from '../../../../../global/routing/go-to';
import { translate } from '../../../../../global/translations/translate';
import { FormSection, SelectField } from '../../../../shared/inputs/form/form';
import type { ChosenWorkouts } from '../workouts/chosen-workouts';
import { announce, ChoiceRows, CountRow } from './field-parts';

/**
 * The types on offer, in the order of their rows, each with the translation key of its label.
 */
const OFFERED_TYPES: [ChallengeType, string][] = [
  ['minutes', 'WORKOUT_MINUTES'],
  ['collection', 'CHALLENGE_WORKOUTS'],
  ['steps', 'STEPS'],
  ['activeDays', 'ACTIVE_DAYS'],
  ['distance', 'DISTANCE'],
];

/** What a challenge counts, with the unit or the workouts that its type needs. */
@Component({ tag: 'kv-challenge-type-select', styleUrl: 'fields.css' })
export class KvChallengeTypeSelect {
  @Element() el!: HTMLElement;

  @Prop({ mutable: true }) challenge!: Challenge;

  /** The whole challenge, after an edit. */
  @Event() challengeChanged!: EventEmitter<Challenge>;

  /**
   * The format follows from the type, so both are announced together and can't disagree. The unit
   * and the workouts of a former type are left in place, and are there again when it is chosen
   * once more.
   */
  private chooseType = (challengeType: ChallengeType) =>
    announce(this, { challengeType, challengeFormat: CHALLENGE_TYPES[challengeType].format });

  private editWorkouts = () => {
    // Kept from the moment the page opens, as `this.challenge` may be replaced before the answer
    // comes.
    const { challenge } = this;
    return pushPage(this.el, 'kv-edit-challenge-workouts-page', {
      challenge,
      // With the older challenge as its base, the event differs from it only in what was chosen
      // here, and a colleague's edits in the meantime aren't taken for ours. Afterwards `announce`
      // adds the choice to the current challenge.
      callback: (chosen: ChosenWorkouts) => announce(this, chosen, challenge),
    });
  };

  render() {
    // Miles are only what the select shows when no unit is stored. The default isn't announced; a
    // unit enters the challenge once one is chosen.
    const { challengeType, challengeDistanceUnit = 'miles', workoutSlugs } = this.challenge;
    return (
      <Host class="kv-challenge-fields">
        <FormSection>
          <ChoiceRows
            label={translate('CHALLENGE_TYPE')}
            value={challengeType}
            choices={OFFERED_TYPES.map(([value, key]) => ({ value, label: translate(key) }))}
            onChange={this.chooseType}
          />
        </FormSection>
        {challengeType === 'distance' && (
          <FormSection>
            <SelectField<ChallengeDistanceUnit>
              label={translate('DISTANCE_UNIT')}
              value={challengeDistanceUnit}
              options={[
                ['miles', translate('MILES')],
                ['kilometers', translate('KILOMETERS')],
              ]}
              onChange={(unit) => announce(this, { challengeDistanceUnit: unit })}
            />
          </FormSection>
        )}
        {challengeType === 'collection' && (
          <FormSection>
            <CountRow
              label={translate('MANAGE_CHALLENGE_WORKOUTS')}
              count={workoutSlugs?.length ?? 0}
              onClick={this.editWorkouts}
            />
          </FormSection>
        )}
      </Host>
    );
  }
}
