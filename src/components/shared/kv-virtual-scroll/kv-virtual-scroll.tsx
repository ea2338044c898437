import { Component, Element, h, Prop, State, type VNode, Watch } from '@stencil/core';

/** Rows kept above the first visible one; as many follow the last. */
const MARGIN = 5;
const ROWS_BEFORE_MEASURING = 20;

/** A long list that keeps only the rows near the visible part of the page. It stands inside an `ion-content`. */
@Component({ tag: 'kv-virtual-scroll', styleUrl: 'kv-virtual-scroll.css' })
export class KvVirtualScroll {
  @Element() el!: HTMLKvVirtualScrollElement;

  /** Pixels; every row counts as this high. */
  @Prop() approxItemHeight = 50;

  @Prop() items?: unknown[];

  /** Draws one row. */
  // biome-ignore lint/suspicious/noExplicitAny: each page draws records of its own kind
  @Prop() renderItem!: (item: any, index: number) => VNode;

  @State() startIndex = 0;

  @State() endIndex = 0;

  private visibleItems = ROWS_BEFORE_MEASURING;
  private content?: HTMLIonContentElement | null;
  private sizeObserver?: ResizeObserver;

  componentWillLoad() {
    this.endIndex = Math.min(ROWS_BEFORE_MEASURING, this.count);
  }

  componentDidLoad() {
    this.content = this.el.closest('ion-content');
    if (!this.content) throw new Error('kv-virtual-scroll has to be inside an ion-content');
    this.content.scrollEvents = true;
    this.content.addEventListener('ionScroll', this.scroll);
    this.visibleItems = this.countVisible();
    this.sizeObserver = new ResizeObserver(() => this.measure());
    this.sizeObserver.observe(this.el);
  }

  disconnectedCallback() {
    this.content?.removeEventListener('ionScroll', this.scroll);
    this.sizeObserver?.disconnect();
  }

  private get count() {
    return this.items?.length ?? 0;
  }

  private countVisible() {
    return Math.ceil((this.el.clientHeight || window.innerHeight) / this.approxItemHeight);
  }

  /** A shorter list may have ended above the rows that were shown. */
  @Watch('items')
  measure() {
    this.visibleItems = this.countVisible();
    this.startIndex = Math.min(this.startIndex, Math.max(this.count - this.visibleItems, 0));
    this.endIndex = Math.min(this.startIndex + this.visibleItems, this.count);
  }

  private scroll = (event: Event) => {
    const { scrollTop } = (event as CustomEvent<{ scrollTop: number }>).detail;
    this.startIndex = Math.max(Math.floor(scrollTop / this.approxItemHeight) - MARGIN, 0);
    this.endIndex = Math.min(this.startIndex + this.visibleItems + 2 * MARGIN, this.count);
  };

  render() {
    const { approxItemHeight, endIndex, items, startIndex } = this;
    if (!items?.length) return;
    return (
      <div style={{ height: `${items.length * approxItemHeight}px` }}>
        <div style={{ paddingTop: `${startIndex * approxItemHeight}px` }}>
          {items.slice(startIndex, endIndex).map((item, row) => this.renderItem(item, startIndex + row))}
        </div>
      </div>
    );
  }
}
