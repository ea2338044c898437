/** Keeps a tap on a link to the page that is open from the router, which would make a step of it for the back button. */
export function ignoreRepeatedTap(tap: Event, path?: string) {
  if (path !== window.location.pathname) return;
  tap.preventDefault();
  tap.stopPropagation();
}
