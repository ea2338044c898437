import { Component, h, Prop } from '@stencil/core';
import type { Challenge } from '../../../../../global/challenges/challenge';
import type { ChallengeEdit } from '../../../../../global/challenges/challenge-edit';
import { translate } from '../../../../../global/translations/translate';
import { BuilderPage } from '../builder-page';
import { renderNextFooter, renderStep } from './wizard-step';

/** The wizard's third step: name, description and picture. With its name the challenge is stored. */
@Component({ tag: 'kv-edit-challenge-details-page', styleUrl: '../builder.css' })
export class KvEditChallengeDetailsPage {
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

  private next = async () => {
    if (await this.builder.requireName()) await this.builder.push('kv-edit-challenge-members-page');
  };

  render() {
    const { builder } = this;
    return renderStep(builder, (challenge) => ({
      step: 3,
      title: translate('CHALLENGE_DETAILS'),
      fields: <kv-challenge-details-select challenge={challenge} onChallengeChanged={builder.take} />,
      footer: renderNextFooter(this.next),
    }));
  }
}
