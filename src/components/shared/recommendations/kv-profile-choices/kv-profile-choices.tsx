import { Component, Event, type EventEmitter, getElement, Prop, State } from '@stencil/core';
import { saveAnswer } from '../../../../global/onboarding/save-answer';
import type { UserProfile } from '../../../../global/user-doc/user-doc';
import { appStore } from '../../../../stores/app-store';
import { renderChoices } from '../answer-buttons/answer-buttons';

/** The answers to a `kv-question` about one field of the profile. The stored one is selected, and a tap saves. */
@Component({ tag: 'kv-profile-choices' })
export class KvProfileChoices {
  @Prop() field!: 'activityLevel' | 'gender' | 'goal' | 'help';

  /** Labels by the key that the profile keeps. */
  @Prop() options: Record<string, string> = {};

  @State() profile!: UserProfile;

  /** An answer was tapped and is being saved. */
  @Event() answered!: EventEmitter<string>;

  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ user }) => ({ profile: user.profile }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  private choose = (answer: string) => {
    saveAnswer(getElement(this).closest('kv-question')?.question ?? '', { [this.field]: answer });
    this.answered.emit(answer);
  };

  render() {
    return renderChoices(this.options, this.choose, this.profile[this.field]);
  }
}
