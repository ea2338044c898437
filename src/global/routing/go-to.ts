type Direction = 'forward' | 'back' | 'root';

interface Router extends HTMLElement {
  push(path: string, direction?: Direction): Promise<boolean>;
  navChanged(direction: Direction): Promise<boolean>;
}

interface Outlet extends HTMLElement {
  setRouteId(tag: string, props: Record<string, unknown>, direction: Direction): Promise<unknown>;
}

/** Opens an address of the application. Prefer a link where the address is known while rendering. */
export async function goTo(path: string, direction: Direction = 'forward'): Promise<void> {
  await document.querySelector<Router>('ion-router')?.push(path, direction);
}

/** Opens a page over the whole screen with properties that no address could hold, such as a log. */
export async function goToPage(tag: string, props: Record<string, unknown>): Promise<void> {
  await document.querySelector<Outlet>('ion-router-outlet')?.setRouteId(tag, props, 'forward');
  // The address follows. Otherwise leaving the page would count as leaving the one before it.
  await document.querySelector<Router>('ion-router')?.navChanged('root');
}

/** For the click on a plain link: opens its address without loading the page, unless a key asks for another tab. */
export function followLink(click: MouseEvent) {
  if (click.ctrlKey || click.metaKey || click.shiftKey || click.altKey) return;
  click.preventDefault();
  void goTo((click.currentTarget as HTMLAnchorElement).getAttribute('href') ?? '/');
}
