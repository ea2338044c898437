import { Component, Element, h, Prop, State, type VNode, Watch } from '@stencil/core';

/** Rows kept above the first visible one; as many follow the last. */
const MARGIN = 5;
const ROWS_BEFORE_MEASURING = 20;

/**
 * Where a run of elements changes at both ends, Stencil takes them all out and puts them in again. So the rows stand in
 * groups that are shorter than any window; the groups that were scrolled past are empty.
 */
const GROUP_SIZE = 2 * MARGIN;

/** A long list that keeps only the rows near the visible part of the page. It stands inside an `ion-content`. */
@Component({ tag: 'kv-virtual-scroll', styleUrl: 'kv-virtual-scroll.css' })
export class KvVirtualScroll {
  @Element() el!: HTMLKvVirtualScrollElement;

  /** Pixels; every row counts as this high. */
  @Prop() approxItemHeight = 50;

  /** What the rows show. */
  @Prop() items?: readonly unknown[];

  /** Draws one row. */
  // biome-ignore lint/suspicious/noExplicitAny: each page draws records of its own kind
  @Prop() renderItem!: (item: any, index: number) => VNode;

  @State() startIndex = 0;

  @State() endIndex = ROWS_BEFORE_MEASURING;

  private content?: HTMLIonContentElement | null;
  private readonly sizeObserver = new ResizeObserver(() => this.moveWindow());

  connectedCallback() {
    this.content = this.el.closest('ion-content');
    if (!this.content) return;
    this.content.scrollEvents = true;
    this.content.addEventListener('ionScroll', this.followScroll);
    this.sizeObserver.observe(this.content);
    this.sizeObserver.observe(this.el);
  }

  componentDidLoad() {
    if (!this.content) throw new Error('kv-virtual-scroll has to be inside an ion-content');
  }

  disconnectedCallback() {
    this.content?.removeEventListener('ionScroll', this.followScroll);
    this.sizeObserver.disconnect();
  }

  /** The list itself is as high as all of its rows, so it is the content area that says how many can be seen. */
  @Watch('items')
  moveWindow() {
    const view = this.content?.getBoundingClientRect();
    // A page that another one has replaced has no size; it keeps its rows for the way back.
    if (!view?.height) return;
    const count = this.items?.length ?? 0;
    const visibleItems = Math.ceil(view.height / this.approxItemHeight);
    const scrolledPast = Math.floor((view.top - this.el.getBoundingClientRect().top) / this.approxItemHeight);
    // A new, shorter list may end above the place that was scrolled to.
    this.startIndex = Math.max(Math.min(scrolledPast, count - visibleItems) - MARGIN, 0);
    this.endIndex = Math.min(this.startIndex + visibleItems + 2 * MARGIN, count);
  }

  private followScroll = () => this.moveWindow();

  /** With its key a row keeps its elements, and the keyboard's focus, while the window moves on. */
  private renderGroup(items: readonly unknown[], group: number) {
    const from = Math.max(group * GROUP_SIZE, this.startIndex);
    const to = Math.min((group + 1) * GROUP_SIZE, this.endIndex);
    return (
      <div>
        {items.slice(from, to).map((item, row) => (
          <div key={from + row}>{this.renderItem(item, from + row)}</div>
        ))}
      </div>
    );
  }

  render() {
    const { approxItemHeight, endIndex, items, startIndex } = this;
    if (!items?.length) return;
    return (
      <div style={{ height: `${items.length * approxItemHeight}px` }}>
        <div style={{ paddingTop: `${startIndex * approxItemHeight}px` }}>
          {Array.from({ length: Math.ceil(endIndex / GROUP_SIZE) }, (_, group) => this.renderGroup(items, group))}
        </div>
      </div>
    );
  }
}
