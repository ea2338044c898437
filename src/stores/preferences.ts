import { Preferences } from '@capacitor/preferences';

/** A text kept on the device, or undefined. */
export async function getPreference(key: string): Promise<string | undefined> {
  const { value } = await Preferences.get({ key });
  return value ?? undefined;
}

export const setPreference = (key: string, value: string): Promise<void> => Preferences.set({ key, value });

export const removePreference = (key: string): Promise<void> => Preferences.remove({ key });

export const clearPreferences = (): Promise<void> => Preferences.clear();
