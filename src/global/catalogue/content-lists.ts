import type { ContentDataType } from '../../packages/kv-api';
import { contentOf } from '../content/content';

/** In the order of the character codes: capitals first, whatever the language. */
export const byName = (a: { name: string }, b: { name: string }) => Number(a.name > b.name) - Number(a.name < b.name);

/** Keeps a list that is made of some data types until a new version, language or environment replaces one of them. */
export function oncePerContentLoad<Item>(dataTypes: ContentDataType[], make: () => Item[]): () => readonly Item[] {
  let kept: { sources: unknown[]; items: Item[] } | undefined;
  return () => {
    const sources = dataTypes.map((dataType) => contentOf(dataType));
    if (!kept?.sources.every((source, position) => source === sources[position])) kept = { sources, items: make() };
    return kept.items;
  };
}
