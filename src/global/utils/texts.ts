/**
 * Whatever the case, and without the blanks around the term: a phone's keyboard sets one after each word. A missing text
 * holds only the empty term, like an empty one.
 */
export const containsText = (text: string | null | undefined, term: string): boolean =>
  (text ?? '').toLowerCase().includes(term.trim().toLowerCase());
