/*
 * Lists the parts of a challenge as numbered rows that each open a page, with a last row that
 * shows the challenge itself. It gives the frame no step, so there is no progress bar and the
 * default way back leads to the challenges. Publishing goes through the builder's `finish`, which
 * hands back the challenge whose id makes the next address.
 */
import { Component, h, Prop } from '@stencil/core';
import { type Challenge, challengeTitle } from '../../../../../global/challenges/challenge';
import type { ChallengeEdit } from '../../../../../global/challenges/challenge-edit';
import { goTo } from '../../../../../global/routing/go-to';
import { translate } from '../../../../../global/translations/translate';
import { FormSection, LinkRow, type LinkRowProps } from '../../../../shared/inputs/form/form';
import { renderFinishFooter } from '../builder-footer';
import { BuilderPage } from '../builder-page';
import { renderStep } from './wizard-step';

/** The builder's overview: the wizard's steps, to be taken in any order. */
@Component({ tag: 'kv-edit-challenge-page', styleUrl: '../builder.css' })
export class KvEditChallengePage {
  /** The run of the page before. */
  @Prop() edit?: ChallengeEdit;

  /** Without a run, what a new one begins with. */
  @Prop() challenge?: Partial<Challenge>;

  private builder: BuilderPage = new BuilderPage(this);

  connectedCallback() {
    this.builder.open();
  }

  disconnectedCallback() {
    this.builder.close();
  }

  /**
   * The address needs an id, so the challenge is stored first. If `store` yields nothing, the page
   * stays where it is.
   */
  private view = async () => {
    const stored = await this.builder.store();
    if (stored) await goTo(this.builder.path(`/challenges/${stored.id}`));
  };

  private publish = () => this.builder.finish('publish', ({ id }) => goTo(`/challenges/${id}`, 'root'));

  private renderRows({ challengeStartDate }: Challenge) {
    // Returns a handler instead of pushing at once, which would open the pages while rendering.
    // `open('goals')` gives one for `kv-edit-challenge-goals-page`.
    const open = (step: string) => () => this.builder.push(`kv-edit-challenge-${step}-page`);
    const rows: LinkRowProps[] = [
      { label: translate('CHALLENGE_TYPE'), onClick: open('type') },
      { label: translate('START_DATE'), note: challengeStartDate, onClick: open('dates') },
      { label: translate('CHALLENGE_DETAILS'), onClick: open('details') },
      { label: translate('CHALLENGE_MEMBERS'), onClick: open('members') },
      { label: translate('CHALLENGE_GOALS', 2), onClick: open('goals') },
      { label: translate('PRIVACY_SETTINGS'), onClick: open('settings') },
      { label: translate('VIEW_CHALLENGE'), onClick: this.view },
    ];
    // The number comes from the place in the list, so the rows must keep the order of the pages'
    // own `step` values: goals is the fifth row and its page says 5.
    return rows.map((row, index) => (
      <LinkRow {...row}>
        <span slot="start" class="step-number">
          {index + 1}
        </span>
      </LinkRow>
    ));
  }

  render() {
    const { builder } = this;
    return renderStep(builder, (challenge) => ({
      title: challengeTitle(challenge) || translate('CHALLENGE_BUILDER'),
      button: <ion-button onClick={builder.leaveRun}>{translate('DONE')}</ion-button>,
      fields: <FormSection>{this.renderRows(challenge)}</FormSection>,
      footer: renderFinishFooter(challenge, builder, this.publish),
    }));
  }
}
