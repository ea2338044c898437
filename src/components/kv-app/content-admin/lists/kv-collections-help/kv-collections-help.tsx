import { Component } from '@stencil/core';
import { renderCollectionsHelp } from '../../collections/collections-help';

/** The help of the collection lists, as the body of a popover. */
@Component({ tag: 'kv-collections-help', styleUrl: 'kv-collections-help.css' })
export class KvCollectionsHelp {
  render() {
    return renderCollectionsHelp();
  }
}
