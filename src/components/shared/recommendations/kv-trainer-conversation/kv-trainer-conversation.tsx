/*
 * Renders the trainer's picture, then a bubble with the message as its heading, if there is one,
 * and below it whatever the parent slots in.
 */
import { Component, Host, h, Prop } from '@stencil/core';

/** The trainer says something, or asks. */
@Component({ tag: 'kv-trainer-conversation', styleUrl: 'kv-trainer-conversation.css' })
export class KvTrainerConversation {
  @Prop() message?: string;

  render() {
    return (
      <Host>
        <img src="/assets/img/onboarding/trainer.png" alt="" width="64" height="64" />
        <div class="bubble">
          {this.message && <h2>{this.message}</h2>}
          <slot />
        </div>
      </Host>
    );
  }
}
