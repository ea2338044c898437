import { Capacitor } from '@capacitor/core';
import { type Animation, createAnimation, type TransitionOptions } from '@ionic/core';
import { currentEntry } from './history-entries';
import type { Outlet, PageStack } from './page-stack';
import {
  findBackQuestion,
  hasMenuButton,
  notePageWillChange,
  noteSwipeBrokenOff,
  noteTransition,
  shownPage,
} from './shown-page';

/** What the UI kit's outlet asks and tells while a finger moves from the screen's edge. */
export interface SwipeHandler {
  canStart(): boolean;
  onStart(): Promise<unknown>;
  onEnd(isDone: boolean): void;
}

/** Safari and what it puts on the home screen swipe back by themselves; both would go back twice. */
const doesBrowserSwipe = () => 'standalone' in navigator && !Capacitor.isNativePlatform();

/** Lets a swipe from the edge uncover the page before, as on an iPhone. The way back in the history follows it. */
export function followBackSwipe(outlet: Outlet, stack: PageStack) {
  let leaving: HTMLElement | undefined;
  let entering: HTMLElement | undefined;

  const pageBelow = () => {
    const { position, isFirstPage } = currentEntry();
    return isFirstPage ? undefined : stack.elementBefore(position);
  };
  const swipeHandler: SwipeHandler = {
    canStart: () => {
      const page = shownPage();
      return page !== undefined && !hasMenuButton(page) && !findBackQuestion() && pageBelow() !== undefined;
    },
    onStart: async () => {
      leaving = stack.topElement;
      entering = pageBelow();
      if (!leaving || !entering) return;
      entering.style.removeProperty('display');
      entering.classList.add('ion-page-invisible');
      await outlet.commit(entering, leaving, { direction: 'back', progressAnimation: true });
    },
    onEnd: (isDone) => {
      if (!leaving || !entering) return;
      // A link may have been followed while the finger was down.
      if (isDone && leaving === stack.topElement && entering === pageBelow()) {
        notePageWillChange();
        stack.uncover(entering);
        noteTransition(entering, leaving);
        leaving.classList.add('ion-page-hidden');
        history.back();
      } else {
        entering.classList.add('ion-page-hidden');
        noteSwipeBrokenOff(entering, leaving);
      }
      leaving = entering = undefined;
    },
  };
  const animation = document.documentElement.getAttribute('mode') === 'ios' ? slidePages : undefined;
  Object.assign(outlet, { swipeHandler: doesBrowserSwipe() ? undefined : swipeHandler, animation });
}

const MOTION_MS = 540;

/**
 * The way of an iPhone's pages: whole, with their bars. The kit's own motion moves only headers that lie directly in the
 * page, and leaves the tab bar and the bars over a picture standing where they are.
 */
function slidePages(
  _outlet: HTMLElement,
  { direction, duration, enteringEl, leavingEl }: TransitionOptions,
): Animation {
  const isBack = direction === 'back';
  const isRtl = document.dir === 'rtl';
  const beside = `translateX(${isRtl ? -100 : 100}%)`;
  const below = `translateX(${isRtl ? 33 : -33}%)`;
  const slide = (page: HTMLElement, from: string, to: string): Animation =>
    createAnimation()
      .addElement(page)
      .beforeRemoveClass('ion-page-invisible')
      .beforeStyles({ 'box-shadow': 'var(--kv-shadow)' })
      .fromTo('transform', from, to)
      .afterClearStyles(['transform', 'box-shadow']);

  const motion = createAnimation()
    .duration(duration || MOTION_MS)
    .easing('cubic-bezier(0.32, 0.72, 0, 1)')
    .addAnimation(slide(enteringEl, isBack ? below : beside, 'none'));
  return leavingEl ? motion.addAnimation(slide(leavingEl, 'none', isBack ? beside : below)) : motion;
}
