import { fetchAhead } from '../routing/component-code';

/** For players, once they stand: the network may be gone by the time at which their end page is due. */
export function fetchEndPage(): void {
  // The first shares its file with the end pages, see stencil.config.ts. They themselves do something when they are made.
  for (const tag of ['kv-weekly-goal', 'kv-favorite-button', 'ion-footer', 'ion-toast']) fetchAhead(tag);
}
