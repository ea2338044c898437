/** Groups of options, each on or off. */
export type FilterRecord<Group extends string> = Record<Group, Record<string, boolean>>;

/** For each group, the options that an item answers to; nothing where the group doesn't apply to the item. */
export type FilterRules<Group extends string, Item> = Record<Group, (item: Item) => unknown[] | undefined>;

export const selectedOptions = (group: Record<string, boolean>): string[] =>
  Object.keys(group).filter((option) => group[option]);

/** The options of a group are alternatives, and an item has to pass every group in which something is selected. */
export function applyFilters<Group extends string, Item>(
  items: readonly Item[],
  filters: FilterRecord<Group>,
  rules: FilterRules<Group, NoInfer<Item>>,
): readonly Item[] {
  const groups = (Object.keys(rules) as Group[]).filter((group) => selectedOptions(filters[group]).length);
  if (!groups.length) return items;
  const passes = (item: Item, group: Group) =>
    rules[group](item)?.some((option) => filters[group][String(option)] === true) ?? true;
  return items.filter((item) => groups.every((group) => passes(item, group)));
}

/** A new record with one option flipped, and the option's new value. One that its group doesn't know yet is added. */
export function withOptionToggled<Group extends string, Filters extends FilterRecord<Group>>(
  filters: Filters,
  group: Group,
  option: string,
): { filters: Filters; value: boolean } {
  const value = !filters[group][option];
  return { filters: { ...filters, [group]: { ...filters[group], [option]: value } }, value };
}
