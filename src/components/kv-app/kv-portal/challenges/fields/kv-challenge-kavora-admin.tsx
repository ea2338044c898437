/*
 * Renders a challenge's staff settings: a row that opens the tags' editor, and switches for
 * yes-or-no fields. The switches announce an edit of the current challenge. The tags are announced
 * as an edit of the challenge that their page was opened with, which may be older by then.
 */
import { Component, Element, Event, type EventEmitter, Host, h, Prop } from '@stencil/core';
import type { Challenge } from '../../../../../global/challenges/challenge';
import { pushPage } from '../../../../../global/routing/go-to';
import { translate } from '../../../../../global/translations/translate';
import { FormSection, LinkRow } from '../../../../shared/inputs/form/form';
import { announce, type ChallengeChange, renderFlag } from './field-parts';

/**
 * `as const` keeps the flag's name as a literal type, which `renderFlag` needs to accept it as one
 * of the challenge's boolean fields.
 */
const ONLY_FEATURED_WORKOUTS = {
  flag: 'countOnlyFeaturedWorkouts',
  label: 'Count Only Featured Workouts',
  note: 'Members will only receive credit for Featured Workouts in this challenge',
} as const;

/**
 * Turning this switch on or off also sets `archiveAsExampleOrder` to 0, so no earlier position
 * outlasts the change.
 */
const EXAMPLE = {
  flag: 'archiveAsExample',
  label: 'Featured Challenge',
  note: 'This challenge shows on first challenge creation page',
} as const;

/** The settings of a challenge that only staff may change. */
@Component({ tag: 'kv-challenge-kavora-admin', styleUrl: 'fields.css' })
export class KvChallengeKavoraAdmin {
  @Element() el!: HTMLElement;

  @Prop({ mutable: true }) challenge!: Challenge;

  /** Anybody else sees nothing. */
  @Prop() kavoraAdmin = false;

  /** The whole challenge, after an edit. */
  @Event() challengeChanged!: EventEmitter<Challenge>;

  private change = (fields: ChallengeChange) => announce(this, fields);

  private editTags = () => {
    // A copy of its own for each opened page: `this.challenge` can be replaced while the page is
    // open, and this one must stay what the page's edits started from.
    let { challenge } = this;
    return pushPage(this.el, 'kv-edit-challenge-intercom-tags-page', {
      challenge,
      kavoraAdmin: this.kavoraAdmin,
      callback: (intercomTags: string[]) => {
        announce(this, { intercomTags }, challenge);
        // The callback can run more than once. If tags go from none to "a" and back to none, the
        // second edit has to be compared with "a"; compared with the first state, it would look
        // like no change.
        challenge = { ...challenge, intercomTags };
      },
    });
  };

  render() {
    if (!this.kavoraAdmin) return null;
    const { challenge, change } = this;
    return (
      <Host class="kv-challenge-fields">
        <FormSection title="Kavora Admin Settings">
          <LinkRow label="Intercom Tags" onClick={this.editTags}>
            <div slot="end" class="tags">
              {challenge.intercomTags?.map((tag) => (
                <ion-badge color="medium">{tag}</ion-badge>
              ))}
            </div>
          </LinkRow>
          {renderFlag(challenge, ONLY_FEATURED_WORKOUTS, change)}
          {renderFlag(challenge, EXAMPLE, (fields) => change({ ...fields, archiveAsExampleOrder: 0 }))}
          {renderFlag(
            challenge,
            { flag: 'public', label: translate('OPEN_INVITE'), note: translate('OPEN_INVITE_DESC') },
            change,
          )}
        </FormSection>
      </Host>
    );
  }
}
