/** What we keep in each entry of the browser's history. It outlives a reload. */
export interface HistoryEntry {
  /** Counts from the entry that opened the application. */
  position: number;
  /** No other page of ours lies before this one. */
  isFirstPage: boolean;
}

const isEntry = (state: unknown): state is HistoryEntry => typeof (state as HistoryEntry | null)?.position === 'number';

let current: HistoryEntry = { position: 0, isFirstPage: true };

export const currentEntry = () => current;

export const currentAddress = () => addressOf(location);

/** An address of ours, however carelessly written, in the form in which the browser shows it. */
export const asCurrentAddress = (address: string) =>
  addressOf(new URL(`/${address.replace(/^[/\\\s]+/, '')}`, location.origin));

/** With two slashes in front the browser would take it for another site. */
const addressOf = ({ pathname, search, hash }: URL | Location) => pathname.replace(/^\/+/, '/') + search + hash;

/**
 * Numbers the history's entries from now on. `onTravel` hears of the browser's back and forward buttons in place of the
 * UI kit's router, which often mistakes which of them it was.
 */
export function followHistory(onTravel: (from: HistoryEntry, to: HistoryEntry) => void) {
  if (isEntry(history.state)) current = history.state;
  // The router would write a counter of its own over the position.
  const replaceState = history.replaceState.bind(history);
  history.replaceState = (_state, title, address) => replaceState(current, title, address);
  replaceAddress(currentAddress());

  const travelled = (event: PopStateEvent) => {
    event.stopImmediatePropagation();
    const from = current;
    // A link to a fragment adds an entry without us.
    current = isEntry(event.state) ? event.state : { position: from.position + 1, isFirstPage: false };
    replaceAddress(currentAddress());
    onTravel(from, current);
  };
  window.addEventListener('popstate', travelled);
}

export function addEntry(address: string, isFirstPage = false) {
  current = { position: current.position + 1, isFirstPage };
  history.pushState(current, '', address);
}

export function replaceAddress(address: string) {
  history.replaceState(history.state, '', address);
}
