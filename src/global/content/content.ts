import { getRenderingRef } from '@stencil/core';
import { createStore } from '@stencil/store';
import type { ContentDataType, ContentRecords, ContentTypeEntry } from '../../packages/kv-api';
import { kvApi } from './content-client';

// What the screens ask of the content. A component that asks in `render` is drawn again when content arrives.

const arrivals = createStore({ count: 0 });
const noteArrival = () => void arrivals.set('count', arrivals.get('count') + 1);

function entryOf<Type extends ContentDataType>(dataType: Type) {
  if (getRenderingRef()) {
    // The same listener again is none.
    window.addEventListener('kvApiDataRefresh', noteArrival);
    arrivals.get('count');
  }
  return kvApi?.[dataType] as ContentTypeEntry<ContentRecords[Type]> | undefined;
}

/** All items of a type. Nothing while the first are on their way, and none when they couldn't be had. */
export const contentOf = <Type extends ContentDataType>(dataType: Type): readonly ContentRecords[Type][] | undefined =>
  entryOf(dataType)?.get();

/** The type's item with a slug. Nothing while it may be on its way, and null when there is none. */
export function findContent<Type extends ContentDataType>(dataType: Type, slug: string) {
  const entry = entryOf(dataType);
  return entry && (entry.get(slug) ?? null);
}
