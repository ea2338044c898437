/*
 * Shows who takes part and, for one kind of challenge, how many they are. Changes to the challenge
 * go straight to the builder through `take`, while the count arrives by an event of its own and
 * stays in this page's state. Each new count renders the footer again.
 */
import { Component, h, Prop, State } from '@stencil/core';
import type { Challenge } from '../../../../../global/challenges/challenge';
import type { ChallengeEdit } from '../../../../../global/challenges/challenge-edit';
import { translate } from '../../../../../global/translations/translate';
import { BuilderPage } from '../builder-page';
import { renderNextFooter, renderStep } from './wizard-step';

/** The wizard's fourth step: who takes part. */
@Component({ tag: 'kv-edit-challenge-members-page', styleUrl: '../builder.css' })
export class KvEditChallengeMembersPage {
  /** The run of the page before. */
  @Prop() edit?: ChallengeEdit;

  /** Without a run, what a new one begins with. */
  @Prop() challenge?: Partial<Challenge>;

  /**
   * Stays 0 until the field reports a count. It is for display only and is never written to the
   * challenge.
   */
  @State() memberCount = 0;

  private builder: BuilderPage = new BuilderPage(this);

  connectedCallback() {
    this.builder.open();
  }

  disconnectedCallback() {
    this.builder.close();
  }

  /**
   * For types other than `ORGANIZATION` it returns null, so the footer gets nothing above its
   * button.
   */
  private renderMemberCount({ participantManagementType }: Challenge) {
    if (participantManagementType !== 'ORGANIZATION') return null;
    return (
      <p key="count" role="status">
        {translate('CHALLENGE_MEMBERS')}
        <strong>{this.memberCount}</strong>
      </p>
    );
  }

  render() {
    const { builder } = this;
    return renderStep(builder, (challenge) => ({
      step: 4,
      title: translate('WHO_IN_CHALLENGE'),
      fields: (
        <kv-challenge-participant-management
          challenge={challenge}
          onMembersCounted={({ detail }) => (this.memberCount = detail)}
          onChallengeChanged={builder.take}
        />
      ),
      footer: renderNextFooter(() => builder.push('kv-edit-challenge-goals-page'), this.renderMemberCount(challenge)),
    }));
  }
}
