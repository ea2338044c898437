import { Component, Host, h, Prop } from '@stencil/core';

/**
 * What a list shows when there is nothing in it.
 *
 * @slot icon - Above the text.
 * @slot button - A way on, below it.
 */
@Component({ tag: 'kv-zero-state', styleUrl: 'kv-zero-state.css' })
export class KvZeroState {
  @Prop() labelText?: string;

  @Prop() labelSubtext?: string;

  /** The page has nothing else to say, and is called by it. */
  @Prop() namesPage = false;

  render() {
    const Text = this.namesPage ? 'h1' : 'p';
    return (
      <Host>
        <slot name="icon" />
        <Text class="text">{this.labelText}</Text>
        {this.labelSubtext && <ion-note>{this.labelSubtext}</ion-note>}
        <slot name="button" />
      </Host>
    );
  }
}
