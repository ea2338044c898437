/*
 * Puts the fields of a challenge on one page and leaves the run itself to `BuilderPage`: beginning
 * or taking over an edit, saving, publishing and leaving. The field components get the current
 * challenge and report changes through `take`, which saves them after a pause; each change to the
 * run redraws the page with the new challenge. `open` and `close` must match the element's
 * attaching and detaching, because `close` also saves what is still pending.
 */
import { Component, h, Prop } from '@stencil/core';
import { type Challenge, isChallengeOpen } from '../../../../../global/challenges/challenge';
import type { ChallengeEdit } from '../../../../../global/challenges/challenge-edit';
import { UnknownOffline } from '../../../../../global/cloud/listen-to';
import { translate } from '../../../../../global/translations/translate';
import { showAlert } from '../../../../../global/ui/alert';
import { FormSection } from '../../../../shared/inputs/form/form';
import { renderFinishFooter } from '../builder-footer';
import { BuilderPage } from '../builder-page';
import { renderFlag } from '../fields/field-parts';
import { showPublishedSheet } from './published-sheet';

/**
 * Longer than the 300 ms that the builder uses when no pause is given.
 */
const AUTOSAVE_PAUSE_MS = 1000;

/** Offline the editor goes on with what it was given. */
function tellLost(error: unknown) {
  // Other failures are shown, with their message if they are real `Error` objects; anything else
  // gets the heading alone.
  if (error instanceof UnknownOffline) return;
  void showAlert(translate('THERE_WAS_AN_ERROR'), error instanceof Error ? error.message : undefined);
}

const renderSection = (heading: string, ...fields: unknown[]) => (
  <section class="part">
    <h2>{heading}</h2>
    {fields}
  </section>
);

/** The advanced editor: all of a challenge on one page, saved by itself. Cancelling keeps the changes too. */
@Component({ tag: 'kv-edit-challenge-modal', styleUrl: 'kv-edit-challenge-modal.css' })
export class KvEditChallengeModal {
  /** The run of the page before. */
  @Prop() edit?: ChallengeEdit;

  /** Without a run, what a new one begins with. */
  @Prop() challenge?: Partial<Challenge>;

  /** The challenge comes from an example, for which the goal per member will do. */
  @Prop() exampleChallenge = false;

  /**
   * The constructor merely keeps a reference to this component. `edit` and `challenge` are read in
   * `open`, when the props have been set.
   */
  private builder: BuilderPage = new BuilderPage(this, { pauseMs: AUTOSAVE_PAUSE_MS, onLost: tellLost });

  connectedCallback() {
    this.builder.open();
  }

  disconnectedCallback() {
    this.builder.close();
  }

  /**
   * The callback takes the place of the builder's usual way out. `finish` calls it after a safe
   * outcome, so a cancelled or failed publish leaves the editor open.
   */
  private publish = () =>
    this.builder.finish('publish', async (challenge, outcome) => {
      // Awaited, so that the editor has been left before the sheet opens.
      await this.builder.leaveRun();
      // Until it is sent, and once it is over, nobody can join by the link.
      if (outcome === 'saved' && isChallengeOpen(challenge)) void showPublishedSheet(challenge);
    });

  private renderSections(challenge: Challenge) {
    // `take` and `change` are arrow fields of the builder, so they keep their `this` when taken
    // out of it.
    const { take, change, portal } = this.builder;
    // Shared by the field components, which report by event. The invite flag is no component of
    // that kind and calls `change` directly.
    const field = { challenge, onChallengeChanged: take };
    const invite = { label: translate('DISPLAY_CHALLENGE_INVITE'), note: translate('DISPLAY_CHALLENGE_INVITE_DESC') };
    return [
      renderSection(translate('CHALLENGE_DETAILS'), <kv-challenge-details-select {...field} />),
      renderSection(translate('CHALLENGE_DATES'), <kv-challenge-date-select {...field} />),
      renderSection(
        translate('CHALLENGE_TYPE'),
        <kv-challenge-type-select {...field} />,
        <kv-challenge-goals {...field} simpleView={this.exampleChallenge} />,
      ),
      renderSection(translate('PRIVACY_SETTINGS'), <kv-challenge-privacy-select {...field} />),
      renderSection(
        translate('INVITE_SETTINGS'),
        <FormSection>{renderFlag(challenge, { flag: 'showInvite', ...invite }, change)}</FormSection>,
      ),
      renderSection(
        `${translate('PARTICIPANTS')} | ${translate('WHO_IN_CHALLENGE')}`,
        <kv-challenge-participant-management {...field} />,
      ),
      portal.isStaff && <kv-challenge-kavora-admin {...field} kavoraAdmin />,
    ];
  }

  render() {
    const { builder } = this;
    // The callback runs once a run has begun, so the fields and the footer can rely on a challenge
    // being there. Until then the builder shows the portal's waiting page.
    return builder.render((challenge) => [
      <ion-header>
        <ion-toolbar>
          <ion-buttons slot="start">
            <ion-button onClick={builder.dismiss}>{translate('CANCEL')}</ion-button>
          </ion-buttons>
          <ion-title class="kv-editor-title">
            <div>{translate('EDIT_CHALLENGE')}</div>
          </ion-title>
        </ion-toolbar>
      </ion-header>,
      <ion-content>
        <div class="kv-form">{this.renderSections(challenge)}</div>
      </ion-content>,
      renderFinishFooter(challenge, builder, this.publish),
    ]);
  }
}
