import type { ContentDocBase } from './content-doc';
import { type CustomerFilter, ENV_FLAG_BY_ENV, type EnvironmentFilter } from './environments';

type Hits = readonly ContentDocBase[];

/** Every document of a list is looked up in the same hits, and there may be thousands of both. */
const keysOfHits = new WeakMap<Hits, { slugs: Set<unknown>; ids: Set<unknown> }>();

function isHit({ slug, id }: ContentDocBase, hits: Hits): boolean {
  const keys = keysOfHits.get(hits) ?? {
    slugs: new Set(hits.map((hit) => hit.slug).filter(Boolean)),
    ids: new Set(hits.map((hit) => hit.id).filter(Boolean)),
  };
  keysOfHits.set(hits, keys);
  return keys.slugs.has(slug) || keys.ids.has(id);
}

/** Whether a staff list shows the document. A new search brings a new list of hits, never the old one changed. */
export const matchesAdminListFilter = (
  item: ContentDocBase,
  searchHits: Hits,
  environment: EnvironmentFilter,
  customer: CustomerFilter,
): boolean =>
  (environment === 'all' || Boolean(item[ENV_FLAG_BY_ENV[environment]])) &&
  (customer === 'all' || Boolean(item.customKeys?.includes(customer))) &&
  isHit(item, searchHits);
