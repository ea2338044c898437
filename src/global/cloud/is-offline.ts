/** The browser itself knows of no network. A database may be silent all the same. */
export const isOffline = (): boolean => globalThis.navigator?.onLine === false;
