import { registerPlugin } from '@capacitor/core';

/** Pixels at each side that belong to the device: notch, bars, rounded corners. */
type SafeAreaInsets = Record<'top' | 'right' | 'bottom' | 'left', number>;

interface SafeAreaPlugin {
  getSafeAreaInsets(): Promise<{ insets: SafeAreaInsets }>;
  addListener(event: 'safeAreaChanged', listener: (change: { insets: SafeAreaInsets }) => void): Promise<unknown>;
  removeAllListeners(): Promise<void>;
}

export const SafeArea = registerPlugin<SafeAreaPlugin>('SafeArea');

/** Android's web view knows nothing of the insets, so the UI kit is told them here. */
export async function setupSafeAreaInsets(): Promise<void> {
  updateSafeAreaInsets((await SafeArea.getSafeAreaInsets()).insets);
  await SafeArea.addListener('safeAreaChanged', ({ insets }) => updateSafeAreaInsets(insets));
}

export function updateSafeAreaInsets(insets: Partial<SafeAreaInsets>) {
  for (const [side, pixels] of Object.entries(insets)) {
    document.documentElement.style.setProperty(`--ion-safe-area-${side}`, `${pixels}px`);
  }
}
