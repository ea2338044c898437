import { Component, h, Prop } from '@stencil/core';
import type { Challenge } from '../../../../../global/challenges/challenge';
import type { ChallengeEdit } from '../../../../../global/challenges/challenge-edit';
import { translate } from '../../../../../global/translations/translate';
import { BuilderPage } from '../builder-page';
import { renderNextFooter, renderStep } from './wizard-step';

/** The wizard's second step: when the challenge runs. */
@Component({ tag: 'kv-edit-challenge-dates-page', styleUrl: '../builder.css' })
export class KvEditChallengeDatesPage {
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

  render() {
    const { builder } = this;
    return renderStep(builder, (challenge) => ({
      step: 2,
      title: translate('WHEN_CHALLENGE_START'),
      fields: <kv-challenge-date-select challenge={challenge} onChallengeChanged={builder.take} />,
      footer: renderNextFooter(() => builder.saveAndPush('kv-edit-challenge-details-page')),
    }));
  }
}
