/** Tells whoever listens on the window. */
export function dispatchWindowEvent(name: string, detail?: unknown) {
  if (typeof window !== 'undefined') window.dispatchEvent(new CustomEvent(name, { detail }));
}
