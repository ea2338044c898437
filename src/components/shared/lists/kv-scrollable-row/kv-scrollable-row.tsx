import { Component, Element, Host, h, Method, Prop } from '@stencil/core';

/**
 * Lays its content out in one line that scrolls sideways.
 *
 * @slot end - Beside the heading; shown only with one.
 */
@Component({ tag: 'kv-scrollable-row', styleUrl: 'kv-scrollable-row.css' })
export class KvScrollableRow {
  @Element() el!: HTMLKvScrollableRowElement;

  /** Heading of the row. */
  @Prop() label?: string;

  /** Brings one of the elements that match the selector to the middle of the row. */
  @Method()
  async scrollToSelectorIndex(selector: string, index: number): Promise<void> {
    const row = this.el.querySelector('.scroll') as HTMLElement;
    const item = this.el.querySelectorAll<HTMLElement>(selector)[index];
    if (!item) return;
    const offset = item.getBoundingClientRect().left - row.getBoundingClientRect().left + row.scrollLeft;
    row.scrollTo({ left: offset - (row.clientWidth - item.clientWidth) / 2, top: 0 });
  }

  render() {
    return (
      <Host>
        <div class="heading" hidden={!this.label}>
          {this.label && <h2>{this.label}</h2>}
          <slot name="end" />
        </div>
        <div class="scroll">
          <slot />
        </div>
      </Host>
    );
  }
}
