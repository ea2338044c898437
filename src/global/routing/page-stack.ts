import type { RouterDirection } from '@ionic/core';
import { type Component, codeArrives } from './component-code';
import { FAILED_PAGE, makeFailedPage } from './failed-page';
import { hasEntered, notePageWillChange, noteTransition } from './shown-page';

/** More pages than anybody goes back through; each of them keeps its pictures and listeners. */
const DEPTH = 6;

export type PageProps = Record<string, unknown>;

/** What tells two pages apart. */
export interface PageId {
  tag: string;
  params?: PageProps;
}

interface Page extends PageId {
  element: Component;
}

/** A page on its way in, of which the member sees nothing yet. */
interface Entrance {
  element: HTMLElement;
  reveal(): Promise<void>;
  /** In place of `reveal`: leaves the outlet as it was. */
  giveUp(): void;
}

/** `commit` is internal to the UI kit: it plays the transition and sends both pages their view events. */
export interface Outlet extends HTMLElement {
  commit(entering: HTMLElement, leaving: HTMLElement | undefined, options: object): Promise<boolean>;
}

const isSamePage = ({ tag, params = {} }: PageId, other: PageId) =>
  tag === other.tag && Object.keys({ ...params, ...other.params }).every((key) => params[key] === other.params?.[key]);

/** A frame holds an outlet of its own: the menu, the tabs, the portal. One of each serves all history entries. */
const isFrame = ({ element }: Page) => element.querySelector('ion-router-outlet') !== null;

/** A player holds the sound, the screen's wake lock and much memory. */
const mayWait = ({ tag }: Page) => !tag.endsWith('-player-page');

/** Takes away all that keeps a page from being seen, but for the class with which the UI kit lets it in. */
function makeShowable(element: HTMLElement) {
  element.classList.add('ion-page', 'ion-page-invisible');
  element.classList.remove('ion-page-hidden');
  // The kit's way back leaves it on the page that slid out, which it expects to be thrown away.
  element.style.removeProperty('display');
}

/**
 * The pages of one outlet, each under the position of its history entry. Those that a member came through wait hidden,
 * and going back finds them as they were: scrolled, searched, with their pill chosen.
 */
export class PageStack {
  private byPosition = new Map<number, Page>();
  private pages = new Set<Page>();
  private top?: Page;
  private coming?: Page;

  constructor(private outlet: Outlet) {}

  get topElement(): HTMLElement | undefined {
    return this.top?.element;
  }

  /** The page that a swipe from the edge uncovers: the one of the entry before, if this outlet shows it. */
  elementBefore(position: number): HTMLElement | undefined {
    const page = this.byPosition.get(position - 1);
    return page === this.top ? undefined : page?.element;
  }

  /** The entry was added without a move, and shows the same page as the one before it. */
  stay(position: number) {
    if (this.top) this.keep(position, this.top);
  }

  /** Such a swipe has shown it; the move that follows finds it on top. */
  uncover(element: HTMLElement) {
    this.top = [...this.pages].find((page) => page.element === element);
  }

  isOnTop(id: PageId) {
    return this.top !== undefined && isSamePage(this.top, id);
  }

  /**
   * Gets the page ready, so that a frame can be filled before `reveal` lets it in. A page that is made anew also gets
   * `props`. Once `signal` says that nobody waits any more, only `giveUp` makes sense.
   */
  async open(
    position: number,
    id: PageId,
    direction: RouterDirection,
    signal: AbortSignal,
    props?: PageProps,
  ): Promise<Entrance> {
    const leaving = this.top;
    const known = this.find(position, id);
    if (known && known === leaving) {
      return { element: known.element, reveal: async () => this.settle(position, known), giveUp: () => {} };
    }

    notePageWillChange();
    let page = this.prepare(known ?? { ...id, element: document.createElement(id.tag) }, props);
    if (!(await codeArrives(page.element, signal)) && !signal.aborted) {
      this.remove(page);
      const isInTabs = this.outlet.closest('ion-tab') !== null;
      page = this.prepare({ tag: FAILED_PAGE, element: makeFailedPage(isInTabs) });
    }
    return {
      element: page.element,
      reveal: async () => {
        await this.transition(page.element, leaving?.element, direction);
        this.settle(position, page);
      },
      giveUp: () => {
        page.element.classList.add('ion-page-hidden');
        this.coming = undefined;
        this.removeUnneeded();
      },
    };
  }

  /** Only the page on top stays, and only until it is left. */
  forget() {
    this.byPosition.clear();
    this.removeUnneeded();
  }

  private prepare(page: Page, props?: PageProps): Page {
    const { element, params } = page;
    makeShowable(element);
    this.coming = page;
    if (this.pages.has(page)) return page;
    this.pages.add(page);
    // In front, since a side menu finds its content by an id that a waiting frame may use too.
    this.outlet.prepend(Object.assign(element, params, props));
    return page;
  }

  private async transition(entering: HTMLElement, leaving: HTMLElement | undefined, direction: RouterDirection) {
    // A page whose frame was covered has heard of its leaving already.
    const inSight = leaving && hasEntered(leaving) ? leaving : undefined;
    const isDone = await this.outlet.commit(entering, inSight, direction === 'root' ? { duration: 0 } : { direction });
    // The code of the motion didn't arrive.
    if (!isDone) await this.outlet.commit(entering, inSight, { duration: 0 });
    noteTransition(entering, inSight);
    leaving?.classList.add('ion-page-hidden');
  }

  private settle(position: number, page: Page) {
    this.keep(position, page);
    this.top = page;
    this.coming = undefined;
    this.removeUnneeded();
  }

  private find(position: number, id: PageId): Page | undefined {
    // An entry that no move made, such as the spare one of a modal, shows the page of the entry before it.
    const [, latest] = [...this.byPosition].findLast(([other]) => other <= position) ?? [];
    const candidates = [latest, this.top, ...[...this.pages].filter(isFrame)];
    return candidates.find((page) => page && this.pages.has(page) && isSamePage(page, id));
  }

  /** The map stays in the order of the positions, since those ahead are dropped. */
  private keep(position: number, page: Page) {
    for (const other of this.byPosition.keys()) if (other >= position) this.byPosition.delete(other);
    this.byPosition.set(position, page);
  }

  private removeUnneeded() {
    const newestFirst = [...new Set([...this.byPosition.values()].reverse())];
    const waiting = newestFirst.filter((page, depth) => mayWait(page) && (depth < DEPTH || isFrame(page)));
    for (const page of this.pages) {
      if (page !== this.top && page !== this.coming && !waiting.includes(page)) this.remove(page);
    }
    for (const [position, page] of this.byPosition) if (!this.pages.has(page)) this.byPosition.delete(position);
  }

  private remove(page: Page) {
    page.element.remove();
    this.pages.delete(page);
  }
}
