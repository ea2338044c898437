import { Component, h } from '@stencil/core';

/** Brings the styles of the marketing panels to the page that draws one. Its class says which it is. */
@Component({ tag: 'kv-marketing-panel', styleUrl: 'kv-marketing-panel.css' })
export class KvMarketingPanel {
  render() {
    return <slot />;
  }
}
