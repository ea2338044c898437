import { Component, Host, h, Prop } from '@stencil/core';

/** The text of a tooltip. The popover's class "kv-tooltip", or "kv-tooltip kv-tooltip-light", colours it. */
@Component({ tag: 'kv-tooltip', styleUrl: 'kv-tooltip.css' })
export class KvTooltip {
  @Prop() text?: string;

  render() {
    return <Host>{this.text}</Host>;
  }
}
