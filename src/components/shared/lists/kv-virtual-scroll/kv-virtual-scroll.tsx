import { Component, Element, forceUpdate, h, Prop, State, type VNode, Watch } from '@stencil/core';
import { findControls, takeFocus } from '../../../../global/ui/take-focus';
import { sumOf } from '../../../../global/utils/numbers';

/** Rows kept above the first visible one; as many follow the last. */
const MARGIN = 5;
const ROWS_BEFORE_MEASURING = 20;

/** Pixels. Until its content has come a row is lower, and the page would seem to hold hundreds. */
const LOWEST_ROW = 24;

/**
 * A long list that keeps only the rows near the visible part of the page. It measures its rows, which may differ in
 * height and grow with the member's text. It stands inside an `ion-content`.
 */
@Component({ tag: 'kv-virtual-scroll', styleUrl: 'kv-virtual-scroll.css' })
export class KvVirtualScroll {
  @Element() el!: HTMLKvVirtualScrollElement;

  /** Pixels: what a row counts as until some have been measured. */
  @Prop() approxItemHeight = 50;

  /** What the rows show. */
  @Prop() items?: readonly unknown[];

  /** Draws one row. */
  // biome-ignore lint/suspicious/noExplicitAny: each page draws records of its own kind
  @Prop() renderItem!: (item: any, index: number) => VNode;

  @State() startIndex = 0;

  @State() endIndex = ROWS_BEFORE_MEASURING;

  /** The measured rows by their place. The others count as the usual height. */
  private heights: number[] = [];
  private usualHeight?: number;
  private width?: number;
  private drawnFrom = 0;
  private drawnTo = 0;
  /** Those between it and the first row were scrolled past, and are empty. */
  private firstPlace = 0;
  private isScrolling = false;
  private content?: HTMLIonContentElement | null;
  private drawn?: HTMLElement;
  private readonly sizeObserver = new ResizeObserver(() => this.moveWindow());

  connectedCallback() {
    this.content = this.el.closest('ion-content');
    if (!this.content) return;
    this.content.scrollEvents = true;
    this.content.addEventListener('ionScroll', this.followScroll);
    this.content.addEventListener('ionScrollEnd', this.comeToRest);
    this.sizeObserver.observe(this.content);
    this.sizeObserver.observe(this.el);
    if (this.drawn) this.sizeObserver.observe(this.drawn);
  }

  componentDidLoad() {
    if (!this.content) throw new Error('kv-virtual-scroll has to be inside an ion-content');
  }

  /** A focus that went with its row would leave the list: the next key would scroll nothing. */
  componentWillRender() {
    const focused = this.drawnFrom + this.rows().findIndex((row) => row.contains(document.activeElement));
    if (focused >= this.drawnFrom && (focused < this.startIndex || focused >= this.endIndex)) focusUnseen(this.drawn);
    // Where both ends change, Stencil takes out and puts in again what stays, which loses the focus.
    const isSameEnd = this.endIndex === this.drawnTo;
    this.firstPlace = isSameEnd ? this.startIndex : Math.min(this.firstPlace, this.startIndex);
    this.drawnFrom = this.startIndex;
    this.drawnTo = this.endIndex;
  }

  componentDidRender() {
    if (!this.isScrolling && this.drawn?.contains(document.activeElement)) this.keepFocusInSight();
  }

  disconnectedCallback() {
    this.content?.removeEventListener('ionScroll', this.followScroll);
    this.content?.removeEventListener('ionScrollEnd', this.comeToRest);
    this.sizeObserver.disconnect();
  }

  /** The list itself is as high as all of its rows, so it is the content area that says how many can be seen. */
  @Watch('items')
  moveWindow() {
    const view = this.content?.getBoundingClientRect();
    // A page that another one has replaced has no size; it keeps its rows for the way back.
    if (!view?.height) return;
    const list = this.el.getBoundingClientRect();
    this.measure(list.width, view.top - list.top);

    const count = this.items?.length ?? 0;
    // A new, shorter list may end above the place that was scrolled to.
    const top = Math.max(Math.min(view.top - list.top, this.heightOf(count) - view.height), 0);
    const first = this.rowAt(top, 0);
    const visibleRows = this.rowAt(top + view.height, first) - first;
    this.startIndex = Math.max(first - MARGIN, 0);
    this.endIndex = Math.min(this.startIndex + visibleRows + 2 * MARGIN, count);
  }

  private followScroll = () => {
    this.isScrolling = true;
    this.moveWindow();
  };

  private comeToRest = () => {
    this.isScrolling = false;
    forceUpdate(this);
  };

  /** So that Enter and Tab go on with what is there now. */
  private keepFocusInSight() {
    const view = this.content?.getBoundingClientRect();
    if (!view) return;
    const edges = (row: Element) => row.getBoundingClientRect();
    const inSight = this.rows().filter((row) => edges(row).bottom > view.top && edges(row).top < view.bottom);
    if (inSight.some((row) => row.contains(document.activeElement))) return;
    const row = inSight.find((whole) => edges(whole).top > view.top - 1) ?? inSight[0];
    const [control] = row ? findControls(row) : [];
    if (!control || !takeFocus(control)) focusUnseen(row);
  }

  private rows = () => ([...(this.drawn?.children ?? [])] as HTMLElement[]).slice(this.drawnFrom - this.firstPlace);

  private rowHeight = (row: number) => this.heights[row] ?? this.usualHeight ?? this.approxItemHeight;

  private heightOf(rows: number): number {
    let height = 0;
    for (let row = 0; row < rows; row++) height += this.rowHeight(row);
    return height;
  }

  /** The row that stands so many pixels below the top of the list; `from` is known to begin above that. */
  private rowAt(top: number, from: number): number {
    const count = this.items?.length ?? 0;
    let row = from;
    for (let bottom = this.heightOf(from + 1); row < count && bottom <= top; bottom += this.rowHeight(row)) row++;
    return row;
  }

  /** Takes the heights of the rows that stand there, of which those above `scrolledPast` can't be seen. */
  private measure(width: number, scrolledPast: number) {
    // Lines break elsewhere now.
    if (width !== this.width) this.heights = [];
    this.width = width;
    let bottom = this.heightOf(this.drawnFrom);
    let shift = 0;
    let isOther = false;
    for (const [place, element] of this.rows().entries()) {
      const row = this.drawnFrom + place;
      const counted = this.rowHeight(row);
      bottom += counted;
      const { height } = element.getBoundingClientRect();
      if (height < LOWEST_ROW || height === this.heights[row]) continue;
      if (bottom <= scrolledPast) shift += height - counted;
      this.heights[row] = height;
      isOther ||= height !== counted;
    }
    if (!isOther) return;
    forceUpdate(this);
    // While others lie above, they count as before: what is in sight stays where it is.
    if (!this.drawnFrom || !this.usualHeight) {
      const known = Object.values(this.heights);
      this.usualHeight = sumOf(known, (height) => height) / known.length;
    }
    if (Math.abs(shift) >= 1) void this.content?.scrollByPoint(0, shift, 0);
  }

  render() {
    const { endIndex, firstPlace, items, startIndex } = this;
    if (!items?.length) return;
    return (
      <div style={{ height: `${this.heightOf(items.length)}px` }}>
        <div ref={this.watchRows} style={{ paddingTop: `${this.heightOf(startIndex)}px` }}>
          {items.slice(firstPlace, endIndex).map((item, place) => {
            const row = firstPlace + place;
            // With its key a row keeps its elements, and the keyboard's focus, while the window moves on.
            return <div key={row}>{row >= startIndex && this.renderItem(item, row)}</div>;
          })}
        </div>
      </div>
    );
  }

  private watchRows = (drawn?: HTMLElement) => {
    this.drawn = drawn;
    if (drawn) this.sizeObserver.observe(drawn);
  };
}

function focusUnseen(element?: HTMLElement) {
  if (!element) return;
  element.tabIndex = -1;
  element.style.outline = 'none';
  element.focus({ preventScroll: true });
}
