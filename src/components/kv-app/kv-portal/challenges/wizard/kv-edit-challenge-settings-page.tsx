/*
 * Offers the privacy choices and the finishing footer that end the wizard. Both fields report to
 * the builder through `take`, so this page keeps no state of its own. The builder also supplies
 * the portal, which decides whether the staff field appears.
 */
import { Component, h, Prop } from '@stencil/core';
import type { Challenge } from '../../../../../global/challenges/challenge';
import type { ChallengeEdit } from '../../../../../global/challenges/challenge-edit';
import { translate } from '../../../../../global/translations/translate';
import { renderFinishFooter } from '../builder-footer';
import { BuilderPage } from '../builder-page';
import { renderStep } from './wizard-step';

/** The wizard's last step: what members see, and publishing. */
@Component({ tag: 'kv-edit-challenge-settings-page', styleUrl: '../builder.css' })
export class KvEditChallengeSettingsPage {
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
   * The bar stands at 6 / 7 here, as the seventh part is the finished challenge. For those who
   * aren't staff the second field is false, which renders nothing.
   */
  render() {
    const { builder } = this;
    return renderStep(builder, (challenge) => ({
      step: 6,
      title: translate('PRIVACY_SETTINGS'),
      fields: [
        <kv-challenge-privacy-select challenge={challenge} onChallengeChanged={builder.take} />,
        builder.portal.isStaff && (
          <kv-challenge-kavora-admin challenge={challenge} kavoraAdmin onChallengeChanged={builder.take} />
        ),
      ],
      footer: renderFinishFooter(challenge, builder),
    }));
  }
}
