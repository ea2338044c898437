/*
 * Shows a challenge as a card and, unless told otherwise, follows the member's own progress in it.
 * The challenge comes from the caller or from a live read by id, and the membership from a second
 * live read. Both reads belong to one PageReads object, which is ended when the id changes or the
 * element is disconnected. Rendering picks from this state between a placeholder, a hidden host
 * and the full card.
 */
import { Component, Host, h, Prop, State, Watch } from '@stencil/core';
import type { Challenge } from '../../../../global/challenges/challenge';
import { challengeStatus } from '../../../../global/challenges/challenge-days';
import { listenMyChallengeMembership } from '../../../../global/challenges/challenge-members';
import { showLeaveChallengeOrUnpinOptions } from '../../../../global/challenges/challenge-options';
import type { ChallengeMember } from '../../../../global/challenges/challenge-participants';
import { getMemberChallengeStats } from '../../../../global/challenges/challenge-stats';
import { listenVisibleChallenge } from '../../../../global/challenges/read-challenge';
import { PageReads } from '../../../../global/pages/page-reads';
import { ChallengeCard, renderChallengeCardPlaceholder } from '../challenge-card/challenge-card';
import { renderChallengePacer } from '../challenge-pacer';

const TRACK_COLOR = 'color-mix(in srgb, var(--kv-text-on-dark) 30%, transparent)';

/** One challenge, with the member's progress where they take part. */
@Component({ tag: 'kv-challenge-card', styleUrls: ['kv-challenge-card.css', '../challenge-card/challenge-card.css'] })
export class KvChallengeCard {
  /** Followed by its id where it isn't given. */
  @Prop() challenge?: Challenge;

  /** Without it there is no progress. */
  @Prop() challengeId?: string | null;

  /** Where a tap leads. Without it the tap is for the card's surroundings to hear. */
  @Prop() href?: string;

  /**
   * Also keeps the membership from being read at all, not just from being shown.
   */
  @Prop() hideProgress = false;

  @Prop() hideDate = false;

  /** Lets the member leave the challenge. */
  @Prop() showEllipsis = false;

  /** Of both: undefined until read, null when there is none. */
  @State() found?: Challenge | null;
  /**
   * Starts as undefined. The read below turns a missing member into null, so that "none" can be
   * told from "not read yet".
   */
  @State() membership?: ChallengeMember | null;

  private reads = new PageReads(this);

  /**
   * A watcher doesn't run for the first value of a prop, so the first read has to be started here.
   */
  connectedCallback() {
    this.read();
  }

  disconnectedCallback() {
    this.reads.end();
  }

  @Watch('challengeId')
  read() {
    // Kept in a constant so that the callbacks below stay with the id of this run, even if the
    // prop changes before they are called.
    const id = this.challengeId;
    // Comes before the check for an id: a cleared id must stop the old listeners too, and a new
    // one must not run beside them.
    this.reads.end();
    if (!id) return;
    this.reads.forMember(() => {
      // A challenge given by the caller is not listened to here. Its updates come through the
      // prop.
      if (!this.challenge)
        this.reads.live<Challenge | null>(
          'challenge',
          (report, failed) => listenVisibleChallenge(id, report, failed),
          (found) => (this.found = found),
        );
      if (this.hideProgress) return;
      this.reads.live<ChallengeMember | null | undefined>(
        'membership',
        (report, failed) => listenMyChallengeMembership(id, report, failed),
        (member) => (this.membership = member ?? null),
      );
    });
  }

  private renderProgress(challenge: Challenge) {
    const { membership } = this;
    // Only null rules the member out. While the membership is still undefined the check passes,
    // and the pacer is rendered without stats. A given challenge without a challengeId shows no
    // progress, since no membership is read for it.
    if (this.hideProgress || !this.challengeId || membership === null || this.reads.hasFailed()) return null;
    const stats = membership && getMemberChallengeStats(challenge, membership);
    return renderChallengePacer(challenge, stats, 'var(--kv-text-on-dark)', TRACK_COLOR);
  }

  render() {
    const challenge = this.challenge ?? this.found;
    const id = challenge?.id;
    // Null means that the read found no challenge to show, so the host is hidden. Undefined means
    // that the answer is still to come, and the placeholder holds the room.
    if (!challenge) return <Host hidden={challenge === null}>{renderChallengeCardPlaceholder()}</Host>;
    return (
      <Host hidden={false}>
        <ChallengeCard
          challenge={challenge}
          href={this.href}
          status={this.hideDate ? null : challengeStatus(challenge)}
          onOptions={id && this.showEllipsis ? () => showLeaveChallengeOrUnpinOptions(id) : undefined}
        >
          {this.renderProgress(challenge)}
        </ChallengeCard>
      </Host>
    );
  }
}
