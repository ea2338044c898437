import { Component, Event, type EventEmitter, Host, h, Prop } from '@stencil/core';
import { type Challenge, challengeHasEnded } from '../../../../../global/challenges/challenge';
import { getDaysInChallenge } from '../../../../../global/challenges/challenge-days';
import { datesFrom, defaultDates } from '../../../../../global/challenges/planned-days';
import { translate } from '../../../../../global/translations/translate';
import { confirmAction } from '../../../../../global/ui/alert';
import { renderChallengeDatesCaption } from '../../../../shared/challenges/challenge-dates';
import { DateField } from '../../../../shared/inputs/date-field/date-field';
import { FormSection, NumberField } from '../../../../shared/inputs/form/form';
import { announce, type ChallengeChange } from './field-parts';

/** The first day of a challenge and how many it lasts. */
@Component({ tag: 'kv-challenge-date-select', styleUrl: 'fields.css' })
export class KvChallengeDateSelect {
  @Prop({ mutable: true }) challenge!: Challenge;

  /** The whole challenge, after an edit. */
  @Event() challengeChanged!: EventEmitter<Challenge>;

  /** Typed, but too grave to be saved before the field is left. */
  private heldDates?: ChallengeChange;

  componentDidLoad() {
    const dates = defaultDates(this.challenge);
    if (dates) announce(this, dates);
  }

  /** It moves the end along, and in a running challenge that may be over at once, for everybody. */
  private chooseStart = async (start: string) => {
    const dates = datesFrom(start, getDaysInChallenge(this.challenge));
    const endsIt =
      this.challenge.state === 'published' && !challengeHasEnded(this.challenge) && challengeHasEnded(dates);
    const question = { subHeader: translate('START_DATE_ENDS_CHALLENGE'), confirm: translate('END_CHALLENGE') };
    if (!endsIt || (await confirmAction({ ...question, isDestructive: true }))) announce(this, dates);
  };

  private typeDuration = (days = 0) => {
    const { state, challengeStartDate } = this.challenge;
    const dates = datesFrom(challengeStartDate, Math.trunc(days));
    // The "3" of a "30" would end a running challenge, for everybody, and until it is typed there would be no end.
    const isGrave = state !== 'draft' && (!dates.challengeEndDate || challengeHasEnded(dates));
    this.heldDates = isGrave ? dates : undefined;
    if (!isGrave) announce(this, dates);
  };

  private reportHeldDates = () => {
    if (this.heldDates) announce(this, this.heldDates);
    this.heldDates = undefined;
  };

  render() {
    const { challengeStartDate, challengeEndDate } = this.challenge;
    const days = getDaysInChallenge(this.challenge);
    return (
      <Host class="kv-challenge-fields" onFocusout={this.reportHeldDates}>
        <FormSection>
          <DateField label={translate('START_DATE')} value={challengeStartDate} onChange={this.chooseStart} />
          <NumberField
            label={translate('CHALLENGE_DURATION')}
            maxlength={5}
            value={days || null}
            onInput={this.typeDuration}
          >
            <ion-note slot="end">{translate('DAY', days)}</ion-note>
          </NumberField>
        </FormSection>
        {renderChallengeDatesCaption(challengeStartDate, challengeEndDate)}
      </Host>
    );
  }
}
