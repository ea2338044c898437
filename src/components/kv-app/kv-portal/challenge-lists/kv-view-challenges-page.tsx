/*
 * Shows recent challenges as plain rows with title, start day and state. A live read fills
 * `challenges`, and `renderPlainList` receives both the rows and the reads, so this page draws no
 * loading or failure state of its own. Tapping a row or the add button opens a sheet of options.
 */
import { Component, h, State } from '@stencil/core';
import {
  englishTitle,
  recentChallengeOptions,
  viewCreateChallengeOptions,
} from '../../../../global/challenges/admin-sheets';
import type { StoredChallenge } from '../../../../global/challenges/challenge';
import { listenRecentChallenges } from '../../../../global/challenges/challenge-lists';
import { PageReads } from '../../../../global/pages/page-reads';
import { translate } from '../../../../global/translations/translate';
import { renderBackToolbar } from '../../../shared/page-frames/back-header/back-header';
import { renderPlainList, writeListDay } from '../../content-admin/kit/plain-list';

/** For staff: the latest challenges of all organisations. */
@Component({ tag: 'kv-view-challenges-page', styleUrl: '../../content-admin/kit/plain-list.css' })
export class KvViewChallengesPage {
  /**
   * Stays undefined until the first delivery, which sets it apart from an empty result.
   */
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

  render() {
    return [
      <ion-header>{renderBackToolbar(translate('CHALLENGES'), '/settings')}</ion-header>,
      renderPlainList({
        rows: this.challenges,
        reads: this.reads,
        renderRow,
        addLabel: translate('CREATE_A_CHALLENGE'),
        // The wrapper keeps whatever the list passes to `onAdd` from reaching the function as an
        // argument.
        onAdd: () => viewCreateChallengeOptions(),
      }),
    ];
  }
}

/**
 * Declared below the class that uses it, which works because `render` runs after the whole module
 * has been evaluated. A published challenge gets the primary colour, and a draft, like other
 * states, the medium one.
 */
const renderRow = (challenge: StoredChallenge) => (
  <ion-item key={challenge.id} button onClick={() => recentChallengeOptions(challenge)}>
    <ion-label>
      <div class="name">{englishTitle(challenge)}</div>
      <div class="kv-quiet">Starts on {writeListDay(challenge.challengeStartDate)}</div>
    </ion-label>
    <ion-badge slot="end" color={challenge.state === 'published' ? 'primary' : 'medium'}>
      {challenge.state}
    </ion-badge>
  </ion-item>
);
