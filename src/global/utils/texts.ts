/** Whatever the case. A missing text holds only the empty term, like an empty one. */
export const containsText = (text: string | null | undefined, term: string): boolean =>
  (text ?? '').toLowerCase().includes(term.toLowerCase());
