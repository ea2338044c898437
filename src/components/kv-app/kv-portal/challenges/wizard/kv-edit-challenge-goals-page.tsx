/*
 * Holds goal edits in a draft of its own and hands them to the builder only on the way to the next
 * step. Each change event from the goals field is reduced to the fields that differ and merged
 * into `goals`, which is laid over the builder's challenge for display. `next` then passes the
 * draft on and has the builder save and push the settings page.
 */
import { Component, h, Prop, State } from '@stencil/core';
import type { Challenge } from '../../../../../global/challenges/challenge';
import { getDaysInChallenge } from '../../../../../global/challenges/challenge-days';
import type { ChallengeEdit } from '../../../../../global/challenges/challenge-edit';
import { translate } from '../../../../../global/translations/translate';
import { BuilderPage } from '../builder-page';
import { type ChallengeChange, madeFrom } from '../fields/field-parts';
import { renderNextFooter, renderStep } from './wizard-step';

/** The wizard's fifth step: the goals. They are kept by going on, and dropped by going back. */
@Component({ tag: 'kv-edit-challenge-goals-page', styleUrl: '../builder.css' })
export class KvEditChallengeGoalsPage {
  /** The run of the page before. */
  @Prop() edit?: ChallengeEdit;

  /** Without a run, what a new one begins with. */
  @Prop() challenge?: Partial<Challenge>;

  @State() goals: ChallengeChange = {};

  private builder: BuilderPage = new BuilderPage(this, { keepsByButton: true });

  connectedCallback() {
    this.builder.open();
  }

  disconnectedCallback() {
    this.builder.close();
  }

  /**
   * The event carries a whole challenge, so only fields that differ from `madeFrom(event)` are
   * taken. Keeping the rest would let untouched values cover the builder's own in `render`, where
   * the draft wins.
   */
  private keep = (event: CustomEvent<Challenge>) => {
    const before = madeFrom(event);
    const typed = Object.entries(event.detail).filter(([field, value]) => value !== before[field as keyof Challenge]);
    this.goals = { ...this.goals, ...Object.fromEntries(typed) };
  };

  /**
   * Stops with the draft intact if `finishTyping` refuses. The draft is handed over before it is
   * emptied, or the goals would be lost.
   */
  private next = async () => {
    if (!this.builder.finishTyping()) return;
    this.builder.change(this.goals);
    this.goals = {};
    await this.builder.saveAndPush('kv-edit-challenge-settings-page');
  };

  render() {
    return renderStep(this.builder, (challenge) => {
      const days = getDaysInChallenge(challenge);
      return {
        step: 5,
        title: translate('CHALLENGE_GOALS', 2),
        fields: [
          days > 0 && <h2>{translate('DAYS_IN_CHALLENGE', days)}</h2>,
          <kv-challenge-goals challenge={{ ...challenge, ...this.goals }} onChallengeChanged={this.keep} />,
        ],
        footer: renderNextFooter(this.next),
      };
    });
  }
}
