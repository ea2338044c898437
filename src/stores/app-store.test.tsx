/*
 * Mounts a small component and takes it through the whole circle: state is mapped into a field, a
 * click dispatches a thunk, and the changed state comes back as a new render. The text also reads
 * a Stencil store directly, so both sources of renders are covered.
 */
import { Component, h, State } from '@stencil/core';
import { describe, expect, it, render } from '@stencil/vitest';
import { setVolume } from '../actions/local-settings';
import { ActionType } from '../reducers/action-types';
import { appStore, type Dispatched } from './app-store';
import { configureAppStore } from './configure-app-store';
import { uiPreferencesStore } from './ui-preferences';

/**
 * Counts across all instances, so only the difference between two readings means something.
 */
let renders = 0;

// biome-ignore lint/suspicious/noExportsInTest: the component compiler wants an exported class.
@Component({ tag: 'volume-display' })
export class VolumeDisplay {
  @State() volume = 0;

  setVolume!: Dispatched<typeof setVolume>;

  private release?: () => void;

  connectedCallback() {
    // The mapper runs once during this call, so the first render already shows the stored volume.
    this.release = appStore.mapStateToProps(this, ({ localSettings }) => ({ volume: localSettings.volume }));
    appStore.mapDispatchToProps(this, { setVolume });
  }

  disconnectedCallback() {
    this.release?.();
  }

  render() {
    renders++;
    return (
      <button type="button" onClick={() => this.setVolume(this.volume - 10)}>
        {this.volume} {uiPreferencesStore.activeSegment}
      </button>
    );
  }
}

describe('a component bound to the store', () => {
  it('shows the state, changes it, and renders again only for what it reads', async () => {
    const store = await configureAppStore();
    appStore.setStore(store);
    const { root, waitForChanges } = await render(<volume-display />);
    expect(root.textContent).toBe('100 workouts');

    root.querySelector('button')?.click();
    await waitForChanges();
    expect(root.textContent).toBe('90 workouts');
    expect(store.getState().localSettings.volume).toBe(90);

    uiPreferencesStore.activeSegment = 'steps';
    await waitForChanges();
    expect(root.textContent).toBe('90 steps');

    // Muting runs the mapper too, but the volume is still 90, so the field is not assigned and
    // nothing renders.
    const before = renders;
    store.dispatch({ type: ActionType.SET_MUTE, muted: true });
    await waitForChanges();
    expect(renders).toBe(before);
  });
});
