import { Component, h, Prop, State } from '@stencil/core';
import type { UserProfile } from '../../../../global/user-doc/user-doc';
import { whenMemberKnown } from '../../../../stores/member';

/** Holds the place of a member's answers until their record has come. */
@Component({ tag: 'kv-answers' })
export class KvAnswers {
  /** Draws them from the profile as it was when it came. */
  @Prop() renderAnswers!: (stored: UserProfile) => unknown;

  @State() stored?: UserProfile;

  private stopWaiting?: () => void;

  connectedCallback() {
    this.stopWaiting = whenMemberKnown(({ profile }) => (this.stored = profile));
  }

  disconnectedCallback() {
    this.stopWaiting?.();
  }

  render() {
    return this.stored ? this.renderAnswers(this.stored) : <kv-loading-items />;
  }
}
