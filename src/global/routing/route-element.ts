import { deepEqual } from '../utils/records';

const PROPERTIES = ['url', 'component', 'componentProps'] as const;

/** The router listens for it and reads all routes anew. */
const CHANGED = 'ionRouteDataChanged';

/**
 * Stands in for the UI kit's `ion-route`, which only holds these properties, but is a whole component: the table has two
 * hundred of them, most of what a start would have to set up.
 */
class RouteElement extends HTMLElement {
  private static isAnnounced = false;

  readonly values: Record<string, unknown> = { url: '' };

  connectedCallback() {
    if (RouteElement.isAnnounced) return;
    RouteElement.isAnnounced = true;
    queueMicrotask(() => {
      RouteElement.isAnnounced = false;
      window.dispatchEvent(new CustomEvent(CHANGED));
    });
  }
}

/** Comes before the UI kit defines its own. */
export function defineRouteElement(): void {
  for (const name of PROPERTIES) {
    Object.defineProperty(RouteElement.prototype, name, {
      get(this: RouteElement) {
        return this.values[name];
      },
      set(this: RouteElement, value: unknown) {
        const isNew = !deepEqual(this.values[name], value);
        this.values[name] = value;
        if (isNew && this.isConnected) this.connectedCallback();
      },
    });
  }
  customElements.define('ion-route', RouteElement);
}
