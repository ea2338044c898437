import { Component, Element, Listen } from '@stencil/core';

/** The scrolling frame that `renderTable` and `renderSheet` draw into. It brings the styles along, so that no page has to list them. */
@Component({ tag: 'kv-table', styleUrl: 'kv-table.css' })
export class KvTable {
  @Element() el!: HTMLKvTableElement;

  /** Tab scrolls to what it focuses, which would come to lie under the names that stay in view. */
  @Listen('keydown')
  scrollPastNames() {
    const names = this.el.querySelector<HTMLElement>('th.name');
    this.el.style.scrollPaddingInlineStart = `${names?.offsetWidth ?? 0}px`;
  }
}
