import type { RouterDirection } from '@ionic/core';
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
  element: HTMLElement & { componentOnReady?(): Promise<unknown> };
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

  constructor(private outlet: Outlet) {}

  get topElement(): HTMLElement | undefined {
    return this.top?.element;
  }

  isOnTop(id: PageId) {
    return this.top !== undefined && isSamePage(this.top, id);
  }

  /**
   * Gets the page ready, still invisible, so that a frame can be filled before `reveal` lets it in. A page that is made
   * anew also gets `props`.
   */
  async open(position: number, id: PageId, direction: RouterDirection, props?: PageProps) {
    const leaving = this.top;
    const page: Page = this.find(position, id) ?? { ...id, element: document.createElement(id.tag) };
    this.keep(position, page);
    this.top = page;
    const { element } = page;
    if (page === leaving) return { element, reveal: async () => this.removeUnneeded() };

    notePageWillChange();
    makeShowable(element);
    if (!this.pages.has(page)) {
      this.pages.add(page);
      // In front, since a side menu finds its content by an id that a waiting frame may use too.
      this.outlet.prepend(Object.assign(element, id.params, props));
    }
    await element.componentOnReady?.();

    const reveal = async () => {
      const motion = direction === 'root' ? { duration: 0 } : { direction };
      // A page whose frame was covered has heard of its leaving already.
      const inSight = leaving && hasEntered(leaving.element) ? leaving.element : undefined;
      await this.outlet.commit(element, inSight, motion);
      noteTransition(element, inSight);
      leaving?.element.classList.add('ion-page-hidden');
      this.removeUnneeded();
    };
    return { element, reveal };
  }

  /** Only the page on top stays, and only until it is left. */
  forget() {
    this.byPosition.clear();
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
      if (page === this.top || waiting.includes(page)) continue;
      page.element.remove();
      this.pages.delete(page);
    }
    for (const [position, page] of this.byPosition) if (!this.pages.has(page)) this.byPosition.delete(position);
  }
}
