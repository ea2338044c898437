import { Component, Host, h, State } from '@stencil/core';
import {
  englishTitle,
  recentChallengeOptions,
  viewCreateChallengeOptions,
} from '../../../../global/challenges/admin-sheets';
import type { StoredChallenge } from '../../../../global/challenges/challenge';
import { listenRecentChallenges } from '../../../../global/challenges/challenge-lists';
import { parseDayStart } from '../../../../global/clock/days';
import { PageReads } from '../../../../global/pages/page-reads';
import { formatDate } from '../../../../global/translations/dates';
import { translate } from '../../../../global/translations/translate';
import { renderBackButton } from '../../../shared/page-frames/back-header/back-header';
import { renderAddButton } from './challenge-choice';

/** For staff: the latest challenges of all organisations. */
@Component({ tag: 'kv-view-challenges-page' })
export class KvViewChallengesPage {
  @State() challenges?: StoredChallenge[];

  private reads = new PageReads(this);

  connectedCallback() {
    this.reads.forMember(() =>
      this.reads.live<StoredChallenge[]>('challenges', listenRecentChallenges, (found) => (this.challenges = found)),
    );
  }

  disconnectedCallback() {
    this.reads.end();
  }

  private renderList() {
    if (this.reads.hasFailed()) return <kv-load-failed onRetry={this.reads.retry} />;
    if (!this.challenges) return <kv-loading />;
    return <ion-list>{this.challenges.map(renderRow)}</ion-list>;
  }

  render() {
    return (
      <Host>
        <ion-header>
          <ion-toolbar>
            <ion-buttons slot="start">{renderBackButton('/settings')}</ion-buttons>
            <ion-title>{translate('CHALLENGES')}</ion-title>
          </ion-toolbar>
        </ion-header>
        <ion-content>
          {this.renderList()}
          {renderAddButton(() => viewCreateChallengeOptions())}
        </ion-content>
      </Host>
    );
  }
}

const renderRow = (challenge: StoredChallenge) => (
  <ion-item key={challenge.id} button onClick={() => recentChallengeOptions(challenge)}>
    <ion-label>
      <h2>{englishTitle(challenge)}</h2>
      <p>Starts on {formatDate(parseDayStart(challenge.challengeStartDate), 'MMM d, yyyy')}</p>
    </ion-label>
    <ion-badge slot="end" color={challenge.state === 'published' ? 'primary' : 'medium'}>
      {challenge.state}
    </ion-badge>
  </ion-item>
);
