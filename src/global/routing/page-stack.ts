import type { AnimationBuilder, FrameworkDelegate, RouterDirection } from '@ionic/core';

/** More pages than anybody goes back through; each of them keeps its pictures and listeners. */
const DEPTH = 6;

type Params = Record<string, unknown> | undefined;

interface Outlet extends HTMLElement {
  delegate?: FrameworkDelegate;
  setRouteId(tag: string, params: Params, direction: RouterDirection, animation?: AnimationBuilder): Promise<unknown>;
}

interface StackedPage {
  /** Equal for the same page with the same parameters. */
  key: string;
  element: HTMLElement;
}

const keyOf = (tag: string, params: Params) => JSON.stringify([tag, Object.entries(params ?? {}).sort()]);

const stacks = new WeakMap<Element, PageStack>();

let isTravelling = false;

/** The browser's back or forward button was used. The kit's router often mistakes which, so this must come first. */
export function noteHistoryTravel() {
  isTravelling = true;
}

/**
 * The UI kit's outlet throws a page away when it is left. With this, the pages that a member came through wait hidden
 * under the one that is shown, and going back finds them as they were: scrolled, searched, with their pill chosen.
 */
export class PageStack implements FrameworkDelegate {
  private pages: StackedPage[] = [];
  private direction: RouterDirection = 'root';
  private isLeaving = false;

  constructor(outlet: Outlet) {
    stacks.set(outlet, this);
    outlet.delegate = this;
    // The outlet doesn't tell its delegate in which direction it goes.
    const { setRouteId } = outlet;
    const route: Outlet['setRouteId'] = (tag, params, direction, animation) => {
      const isWaiting = this.indexOf(keyOf(tag, params)) >= 0;
      this.direction = isTravelling ? 'back' : direction;
      const shownDirection = isTravelling && isWaiting ? 'back' : direction;
      isTravelling = false;
      this.isLeaving = false;
      return setRouteId.call(outlet, tag, params, shownDirection, animation);
    };
    Object.defineProperty(outlet, 'setRouteId', { value: route });
  }

  /** Goes to the page before; false when there is none, as after opening a link. */
  back(): boolean {
    if (this.pages.length < 2) return false;
    // A double tap goes back once.
    if (!this.isLeaving) window.history.back();
    this.isLeaving = true;
    return true;
  }

  async attachViewToDom(outlet: HTMLElement, tag: string, params: Params, classes: string[] = []) {
    const key = keyOf(tag, params);
    const waiting = this.direction === 'back' ? this.pages[this.indexOf(key)] : undefined;
    const page = waiting ?? { key, element: Object.assign(document.createElement(tag), params) };
    const before = this.pages;
    this.pages = [...this.pagesUnder(key), page].slice(-DEPTH);
    // The page that is shown stays until it has slid away.
    for (const other of before.slice(0, -1)) if (!this.pages.includes(other)) other.element.remove();

    const element: HTMLElement & { componentOnReady?(): Promise<unknown> } = page.element;
    element.classList.add(...classes);
    if (!waiting) outlet.append(element);
    await element.componentOnReady?.();
    return element;
  }

  async removeViewFromDom(_outlet: HTMLElement, element: HTMLElement) {
    // The kit shows the page again when it enters.
    if (this.pages.some((page) => page.element === element)) element.classList.add('ion-page-hidden');
    else element.remove();
  }

  private pagesUnder(key: string): StackedPage[] {
    if (this.direction === 'forward') return this.pages.filter((page) => page.key !== key);
    // Back to a page that doesn't wait here, nothing is known about what lies before it.
    return this.direction === 'back' ? this.pages.slice(0, Math.max(0, this.indexOf(key))) : [];
  }

  private indexOf(key: string) {
    return this.pages.findIndex((page) => page.key === key);
  }
}

/** Goes back from the routed page that holds the element; false when no page waits under it. */
export function popPage(inside: Element): boolean {
  const outlet = inside.closest('ion-router-outlet');
  return (outlet && stacks.get(outlet)?.back()) ?? false;
}

/** A page that waits under another one opens nothing by itself. */
export const isPageShown = (inside: Element): boolean => !inside.closest('.ion-page-hidden, .tab-hidden');
