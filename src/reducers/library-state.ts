/** What the member typed and chose in one of the two libraries. */
export interface LibraryState<Filters> {
  filterCount: number;
  filters: Filters;
  /** The search key. */
  searchTerm: string | null;
  /** The text that the key was made of: every search bar shows what its list is searched for. */
  searchDisplayValue?: string;
}

/** The number beside the filter button is how many options are on. */
export function withFilters<Filters extends object>(
  state: LibraryState<Filters>,
  filters: Filters,
): LibraryState<Filters> {
  const options = Object.values(filters).flatMap((group) => Object.values(group));
  return { ...state, filters: { ...state.filters, ...filters }, filterCount: options.filter(Boolean).length };
}
