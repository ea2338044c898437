/** Pixels that the picture header travels before it is gone, and the toolbar's height where a page has none. */
const TRAVEL = 236;
const DEFAULT_TOOLBAR_HEIGHT = 44;

interface HeaderMotion {
  shift: number;
  scale: number;
  opacity: number;
  /** Undefined leaves the toolbar as it is. */
  showToolbar?: boolean;
}

/** Picture and title leave at half the speed of the page and fade; pulled down, the picture grows. */
export function headerMotion(scrollTop: number, toolbarHeight: number): HeaderMotion {
  const gone = TRAVEL - toolbarHeight;
  if (scrollTop < 0) return { shift: 0, scale: 1 - scrollTop / 150, opacity: 1 };
  if (scrollTop < gone) return { shift: scrollTop / 2, scale: 1, opacity: 1 - scrollTop / gone, showToolbar: false };
  return { shift: gone / 2, scale: 1, opacity: 0, showToolbar: true };
}

/** Moves the picture header of the page that holds the element. Pages call it whenever their content scrolls. */
export function applyScrollAwayHeader(element: HTMLElement, scrollTop: number) {
  const page = element.closest('.ion-page') ?? element;
  const header = page.querySelector('kv-scroll-away-header');
  const { opacity, scale, shift, showToolbar } = headerMotion(
    scrollTop,
    header?.clientHeight ?? DEFAULT_TOOLBAR_HEIGHT,
  );
  if (header && showToolbar !== undefined && header.showToolbar !== showToolbar) header.showToolbar = showToolbar;

  const part = (name: string) => page.querySelector<HTMLElement>(`kv-scroll-away-content .${name}`)?.style;
  const center = part('center-content');
  const bottom = part('bottom');
  const image = part('background-image');
  if (center) {
    center.transform = `translate3d(0, ${shift}px, 0)`;
    center.opacity = String(opacity);
  }
  if (bottom) bottom.opacity = String(opacity);
  if (image) image.transform = `translate3d(0, ${shift}px, 0) scale(${scale})`;
}
