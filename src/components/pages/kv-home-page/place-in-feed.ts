import { getCurrentUid } from '../../../global/user-doc/user-doc-writes';

/** The frame drops the home page while another page is open, so where the member was is kept here. */
let place: { uid?: string; scrollTop: number } = { scrollTop: 0 };

export function rememberPlace(scrollTop: number) {
  place = { uid: getCurrentUid(), scrollTop };
}

export const isReturningToPlace = (): boolean => place.scrollTop > 0 && place.uid === getCurrentUid();

/** Waits for the page to be laid out: it loads inside a tab that is still hidden, where nothing scrolls. */
export function returnToPlace(page: HTMLElement) {
  if (!isReturningToPlace()) return;
  const { scrollTop } = place;
  const observer = new ResizeObserver(() => {
    if (!page.offsetHeight) return;
    observer.disconnect();
    page.querySelector('ion-content')?.scrollToPoint(0, scrollTop);
  });
  observer.observe(page);
}
