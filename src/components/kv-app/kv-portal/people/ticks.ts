/** The ticked ids after some were ticked or unticked. */
export function withTicks(ticked: ReadonlySet<string>, ids: string[], isTicked: boolean): ReadonlySet<string> {
  const next = new Set(ticked);
  for (const id of ids) isTicked ? next.add(id) : next.delete(id);
  return next;
}
