import type { LibraryState } from '../../../reducers/library-filters';
import { isOtherSearch } from './search-list';

/** How far a library was scrolled when the member opened a row. It outlives the page, which the router makes anew. */
export class ListPlace {
  private left?: { search: LibraryState<unknown>; top: number };

  async remember(content: HTMLIonContentElement | undefined, search: LibraryState<unknown>) {
    const scroller = await content?.getScrollElement();
    this.left = scroller && { search, top: scroller.scrollTop };
  }

  /** Once, and only in the same list. */
  async restore(content: HTMLIonContentElement | undefined, search: LibraryState<unknown>) {
    const { left } = this;
    this.left = undefined;
    if (left && !isOtherSearch(search, left.search)) await content?.scrollToPoint(0, left.top);
  }
}
