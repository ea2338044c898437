/*
 * Checks a team name while it is typed and hands it to whoever opened the popover; nothing is
 * saved here. The input reports after a pause of 500 ms, and the message and the state of the
 * button both follow from that last reported text. Submitting reads the field afresh, so it
 * doesn't depend on the pause.
 */
import { Component, Element, h, Prop, State } from '@stencil/core';
import type { ChallengeTeam } from '../../../../../global/challenges/challenge-participants';
import { LONGEST_TEAM_NAME, teamNameProblem } from '../../../../../global/challenges/team-names';
import { translate } from '../../../../../global/translations/translate';
import { closePopover } from '../../../../../global/ui/popover';

/** A popover that asks a participant for a new team's name, and closes with `{ name }`. */
@Component({ tag: 'kv-challenge-create-team', styleUrls: ['../teams.css', 'kv-challenge-create-team.css'] })
export class KvChallengeCreateTeam {
  @Element() el!: HTMLElement;

  /** Their names are taken. */
  @Prop() challengeTeams: ChallengeTeam[] = [];

  /** What was typed when the member last paused. */
  @State() teamName = '';

  private get problem() {
    return teamNameProblem(this.teamName, this.challengeTeams);
  }

  /**
   * A name of nothing but spaces trims to nothing and is invalid here, whatever `teamNameProblem`
   * makes of it.
   */
  private get isValid() {
    return Boolean(this.teamName.trim()) && !this.problem;
  }

  /**
   * Enter can come before the pause is over: after typing "Reds" and pressing it 100 ms later,
   * `teamName` is still empty. Reading the element first checks what is really there, and storing
   * it also shows the problem if the name is refused.
   */
  private create = () => {
    this.teamName = String(this.el.querySelector('ion-input')?.value ?? '');
    if (this.isValid) void closePopover(this.el, { name: this.teamName.trim() });
  };

  /**
   * The `isComposing` test lets Enter confirm a word in an input method, as for Japanese, without
   * submitting the name.
   */
  render() {
    const { problem, isValid } = this;
    return (
      <div class="kv-team-dialog">
        <h2>{translate('CREATE_TEAM')}</h2>
        <p class="kv-quiet">{translate('CREATE_TEAM_DESC')}</p>
        <ion-input
          label={translate('TEAM_NAME')}
          labelPlacement="stacked"
          placeholder={translate('ENTER_TEAM_NAME')}
          maxlength={LONGEST_TEAM_NAME}
          counter
          debounce={500}
          enterkeyhint="done"
          onIonInput={({ detail }) => (this.teamName = detail.value ?? '')}
          onKeyDown={({ key, isComposing }) => key === 'Enter' && !isComposing && this.create()}
        />
        {problem && (
          <p class="problem" role="alert">
            <ion-icon name="information-circle" aria-hidden="true" />
            {problem}
          </p>
        )}
        <footer key="buttons">
          <ion-button fill="outline" onClick={() => closePopover(this.el)}>
            {translate('CANCEL')}
          </ion-button>
          <ion-button
            aria-label={`${translate('CREATE')} - ${isValid ? 'enabled' : 'disabled'}`}
            disabled={!isValid}
            onClick={this.create}
          >
            {translate('CREATE')}
          </ion-button>
        </footer>
      </div>
    );
  }
}
