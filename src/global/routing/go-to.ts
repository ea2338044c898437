type Direction = 'forward' | 'back' | 'root';

interface Router extends HTMLElement {
  push(path: string, direction?: Direction): Promise<boolean>;
}

/** Opens an address of the application. Prefer a link where the address is known while rendering. */
export async function goTo(path: string, direction: Direction = 'forward'): Promise<void> {
  await document.querySelector<Router>('ion-router')?.push(path, direction);
}
