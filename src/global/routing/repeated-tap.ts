import { goTo } from './go-to';

/** Keeps a tap on a link to the page that is open from the router, which would make a step of it for the back button. */
export function ignoreRepeatedTap(tap: Event, path?: string) {
  if (path !== window.location.pathname) return;
  tap.preventDefault();
  tap.stopPropagation();
}

/** The same for a button that opens a page: its second tap comes while that page is sliding in. */
export async function goToOnce(path: string): Promise<void> {
  if (path !== window.location.pathname) await goTo(path);
}
