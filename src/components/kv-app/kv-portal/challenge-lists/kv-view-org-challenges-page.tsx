/*
 * Lists one organisation's challenges for a segment and a scope. The segment lives in the shared
 * `challengeSegmentState`, the scope in this page's `filter`, and `getPageData` reads both to
 * start a live read. It runs when the portal has the organisation, when the window event for the
 * segment arrives and when a scope is chosen. Tapping an entry opens the actions for that
 * challenge.
 */
import { Component, h, Listen, State } from '@stencil/core';
import { showOrgChallengeActions } from '../../../../global/challenges/admin-sheets';
import { newChallenge } from '../../../../global/challenges/admin-steps';
import type { StoredChallenge } from '../../../../global/challenges/challenge';
import { CHALLENGE_SCOPES, type ChallengeScope, listenChallenges } from '../../../../global/challenges/challenge-lists';
import type { LoadedOrganization } from '../../../../global/organizations/organization';
import { translate } from '../../../../global/translations/translate';
import { type ChallengeSegment, challengeSegmentState } from '../../../../stores/challenge-segment';
import { Select } from '../../../shared/inputs/select';
import { PortalPage } from '../portal-page/portal-page';

/**
 * The order of the keys is the order of the segment buttons. The values are translation keys:
 * `label` for the button, `empty` for the message when the list has nothing.
 */
const SEGMENTS: Record<ChallengeSegment, { label: string; empty: string }> = {
  draft: { label: 'DRAFT', empty: 'NO_DRAFTS' },
  published: { label: 'ACTIVE', empty: 'NO_ACTIVE_CHALLENGES' },
  ended: { label: 'PAST', empty: 'NO_PAST_CHALLENGES' },
};

/** An organisation's drafts, active and past challenges, and the public ones. */
@Component({
  tag: 'kv-view-org-challenges-page',
  styleUrl: 'kv-view-org-challenges-page.css',
})
export class KvViewOrgChallengesPage {
  @State() challenges?: StoredChallenge[];
  @State() filter: ChallengeScope = 'ORGANIZATION_CHALLENGES';

  private portal = new PortalPage(this);

  connectedCallback() {
    this.portal.open(() => this.getPageData());
  }

  disconnectedCallback() {
    this.portal.close();
  }

  /**
   * Can be called at any time and as often as needed. An event that comes before the organisation
   * is known does nothing, since `portal.open` calls this again once it is there.
   */
  @Listen('activeChallengeSegment', { target: 'window' })
  getPageData() {
    const { org } = this.portal;
    if (!org) return;
    // Cleared first, so that the old list doesn't stand under the newly chosen segment or scope
    // while the new one loads.
    this.challenges = undefined;
    this.portal.live<StoredChallenge[]>(
      'challenges',
      (report, failed) => listenChallenges(challengeSegmentState.activeSegment, org.id, this.filter, report, failed),
      (challenges) => (this.challenges = challenges),
    );
  }

  /**
   * The filter must be set before the call, because the read takes its scope from `this.filter`.
   */
  private scopeChosen = (scope: ChallengeScope) => {
    this.filter = scope;
    this.getPageData();
  };

  /**
   * Choosing a segment here just writes the shared state; the reload comes through the window
   * event that `getPageData` listens for.
   */
  private renderSegments() {
    return (
      <ion-toolbar>
        <ion-segment
          value={challengeSegmentState.activeSegment}
          onIonChange={({ detail }) => (challengeSegmentState.activeSegment = detail.value as ChallengeSegment)}
        >
          {Object.entries(SEGMENTS).map(([segment, { label }]) => (
            <ion-segment-button value={segment}>
              <ion-label>{translate(label, 2)}</ion-label>
            </ion-segment-button>
          ))}
        </ion-segment>
      </ion-toolbar>
    );
  }

  private renderScope() {
    return (
      <div class="filters">
        <Select
          aria-label={translate('CHALLENGE', 2)}
          toggleIcon="filter"
          expandedIcon="filter"
          value={this.filter}
          options={CHALLENGE_SCOPES.map((scope) => [scope, translate(scope)] as const)}
          onChange={this.scopeChosen}
        />
      </div>
    );
  }

  /**
   * The message for an empty list names the scope as well, since the same segment may have entries
   * under another one.
   */
  private renderList(org: LoadedOrganization, challenges: StoredChallenge[]) {
    if (!challenges.length) {
      return (
        <kv-zero-state
          labelText={translate(SEGMENTS[challengeSegmentState.activeSegment].empty)}
          labelSubtext={`(${translate(this.filter)})`}
        >
          <ion-icon slot="icon" name="albums" aria-hidden="true" />
        </kv-zero-state>
      );
    }
    return (
      <div class="kv-portal-cards">
        {challenges.map((challenge) => {
          // Both kinds of entry take the same props, so a tap leads to the same actions. Public
          // challenges get the row with the participant count, the others a card without progress.
          const props = { key: challenge.id, challenge, onClick: () => showOrgChallengeActions(org, challenge) };
          return challenge.public ? (
            <kv-challenge-stats-item {...props} />
          ) : (
            <kv-challenge-card {...props} hideProgress />
          );
        })}
      </div>
    );
  }

  render() {
    const { org } = this.portal;
    // Without an organisation this is undefined, so no button is offered yet.
    const add = org && (
      <ion-button
        fill="solid"
        color="primary"
        class="add"
        aria-label={translate('CREATE_A_CHALLENGE')}
        onClick={() => newChallenge()}
      >
        <ion-icon slot="start" name="add" aria-hidden="true" />
        <span>{translate('CREATE_A_CHALLENGE')}</span>
      </ion-button>
    );
    // The scope picker is part of the content even when `challenges` is undefined; just the list
    // depends on it.
    return this.portal.render(
      { title: translate('CHALLENGE', 2), buttons: add, toolbars: this.renderSegments(), isLoading: !this.challenges },
      (org) => [this.renderScope(), this.challenges && this.renderList(org, this.challenges)],
    );
  }
}
