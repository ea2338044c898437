import { createStore } from '@stencil/store';

interface UiPreferences {
  /** The selected segment of the progress hub. */
  activeSegment: 'workouts' | 'steps' | 'assessments';
  /** The dark colours are in use. */
  prefersDark: boolean;
}

/** What screens remember while the page lives. */
export const uiPreferencesStore = createStore<UiPreferences>({
  activeSegment: 'workouts',
  prefersDark: typeof matchMedia === 'function' && matchMedia('(prefers-color-scheme: dark)').matches,
}).state;
