/*
 * Lets the type of the challenge be chosen and leads on either to the dates or to the advanced
 * editor. Both ways push through the same builder, which also takes each change as it is made. The
 * page holds nothing itself.
 */
import { Component, h, Prop } from '@stencil/core';
import type { Challenge } from '../../../../../global/challenges/challenge';
import type { ChallengeEdit } from '../../../../../global/challenges/challenge-edit';
import { translate } from '../../../../../global/translations/translate';
import { BuilderPage } from '../builder-page';
import { renderNextFooter, renderStep } from './wizard-step';

/** The wizard's first step: what the challenge counts. */
@Component({ tag: 'kv-edit-challenge-type-page', styleUrl: '../builder.css' })
export class KvEditChallengeTypePage {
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
   * The toolbar button calls `dismiss` in both cases and only its label changes: a challenge with
   * an id reads as done, one without an id as cancelled. The progress bar starts at 1 / 7.
   */
  render() {
    const { builder } = this;
    return renderStep(builder, (challenge) => ({
      step: 1,
      title: translate('WHAT_CHALLENGE_TYPE'),
      button: <ion-button onClick={builder.dismiss}>{translate(challenge.id ? 'DONE' : 'CANCEL')}</ion-button>,
      fields: [
        <kv-challenge-type-select challenge={challenge} onChallengeChanged={builder.take} />,
        <ion-button fill="clear" onClick={() => builder.push('kv-edit-challenge-modal')}>
          {translate('SWITCH_TO_ADVANCED_EDITOR')}
        </ion-button>,
      ],
      footer: renderNextFooter(() => builder.push('kv-edit-challenge-dates-page')),
    }));
  }
}
