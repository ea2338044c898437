/*
 * Shows a small form with one name field in a popover. The typed text lives in `challengeName`
 * until the form is submitted; then the popover closes with a new title, which whoever opened it
 * receives. Nothing is announced or changed on the given challenge.
 */
import { Component, Element, h, Prop, State } from '@stencil/core';
import { type Challenge, namesOf } from '../../../../../global/challenges/challenge';
import { translate } from '../../../../../global/translations/translate';
import { closePopover } from '../../../../../global/ui/popover';
import { FormSection, submitting, TextField } from '../../../../shared/inputs/form/form';
import { titledAs } from './challenge-name';
import { editingLanguage } from './field-parts';

/** Asks for the name without which a challenge can't be saved. Open it with `openChallengeNameInput`. */
@Component({ tag: 'kv-challenge-name-input', styleUrl: 'kv-challenge-name-input.css' })
export class KvChallengeNameInput {
  @Element() el!: HTMLElement;

  @Prop() challenge!: Pick<Challenge, 'title'>;

  @State() challengeName = '';

  /**
   * Starts with the name in the administrator's language, else the English one. `||` also skips an
   * empty text: `{ de: '', en: 'Spring' }` gives "Spring".
   */
  componentWillLoad() {
    const names = namesOf(this.challenge);
    this.challengeName = names[editingLanguage()] || names.en || '';
  }

  private save = submitting(async () => {
    const name = this.challengeName.trim();
    // A name of mere spaces leaves the popover open. `titledAs` keeps the names in other
    // languages. Cancelling closes without a title, which `requireName` takes as no name given.
    if (name) await closePopover(this.el, titledAs(this.challenge, name, editingLanguage()));
  });

  render() {
    return (
      <form class="kv-form" onSubmit={this.save}>
        <p>{translate('NO_CHALLENGE_NAME')}</p>
        <FormSection title={translate('NAME')}>
          <TextField
            label={translate('CHALLENGE_NAME')}
            placeholder={translate('ENTER_CHALLENGE_NAME')}
            value={this.challengeName}
            onInput={(name) => (this.challengeName = name)}
          />
        </FormSection>
        <div class="answers">
          <ion-button fill="outline" onClick={() => closePopover(this.el)}>
            {translate('CANCEL')}
          </ion-button>
          <ion-button type="submit" aria-label={translate('SAVE_CHALLENGE_NAME')}>
            {translate('SAVE')}
          </ion-button>
        </div>
      </form>
    );
  }
}
